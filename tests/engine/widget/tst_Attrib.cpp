/*
 * Checks how attribute records are read from stored bytes and how they are copied. The versions
 * test writes the same values at several version numbers and expects defaults for whatever a
 * version does not store yet. The copy tests cover the options of assignCopy, a record copied onto
 * itself, and copyStruct between forms. There pens, brushes and fonts are known by keys that mean
 * something only inside their own GDIMgr, so a copy has to register the object anew and take the
 * new key.
 */
#include "ReadRecord.h"

#include "engine/widget/WidgetClasses.h"
#include "engine/widget/bases/LabelAttrib.h"
#include "engine/widget/bases/LookAttrib.h"
#include "engine/widget/formula/Token.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/graphics/ObjectPen.h"
#include "support/TestCase.h"

#include <QTest>

class tst_Attrib : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test runs this once before the other functions, so the classes are registered before a
    // record is read.
    void initTestCase() { registerWidgetClasses(); }
    void versions_data();
    void versions();
    void flags();
    void copyOptions();
    void copyFromItself();
    void copyIntoAnotherForm();
    void alignment();
};

void tst_Attrib::versions_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("opacity");
    QTest::addColumn<QString>("className");
    QTest::addColumn<int>("displayType");
    QTest::addColumn<bool>("hasBorderColour");
    QTest::addColumn<int>("borderRadius");

    // The rows stand on both sides of the versions that bring a value: 101 the display type, 130
    // the class name, 138 the opacity, 142 the border colour and radius. Below those the defaults
    // are expected: 0, an empty name, 100, no colour and 5.
    QTest::newRow("no version") << -1 << 100 << "" << 0 << false << 5;
    QTest::newRow("before display types") << 100 << 100 << "" << 0 << false << 5;
    QTest::newRow("display types") << 101 << 100 << "" << 3 << false << 5;
    QTest::newRow("before class names") << 129 << 100 << "" << 3 << false << 5;
    QTest::newRow("class names") << 130 << 100 << "Button" << 3 << false << 5;
    QTest::newRow("before opacity") << 137 << 100 << "Button" << 3 << false << 5;
    QTest::newRow("opacity") << 138 << 40 << "Button" << 3 << false << 5;
    QTest::newRow("before the reserved text") << 139 << 40 << "Button" << 3 << false << 5;
    // Version 140 changes no expected value. The row shows that the fields are still read from the
    // right places once the additional text is stored.
    QTest::newRow("reserved text") << 140 << 40 << "Button" << 3 << false << 5;
    QTest::newRow("before border colours") << 141 << 40 << "Button" << 3 << false << 5;
    QTest::newRow("border colours") << 142 << 40 << "Button" << 3 << true << 9;
}

void tst_Attrib::versions()
{
    QFETCH(int, version);
    QFETCH(int, opacity);
    QFETCH(QString, className);
    QFETCH(int, displayType);
    QFETCH(bool, hasBorderColour);
    QFETCH(int, borderRadius);

    // The values differ from the defaults, such as 40 against 100 for the opacity, so a field that
    // was not read shows up.
    sample::LabelAttrib written;
    written.opacity = 40;
    written.className = "Button";
    written.tokens = {std::make_shared<sample::Token>("PRICE", 50), std::make_shared<sample::Token>("2", 52)};
    written.displayType = 3;
    written.borderRadius = 9;
    written.title = "Total";

    LabelAttrib record;
    // A negative version leaves the class out of the version table altogether instead of storing
    // -1.
    QVERIFY(readRecord(record, written, version < 0 ? sample::Versions() : sample::Versions{{"__CAttrib", version}}));
    QCOMPARE(record.getOpacity(), opacity);
    QCOMPARE(record.className(), className);
    QCOMPARE(record.getTitle(), "Total");
    QCOMPARE(record.displayType(), displayType);
    QCOMPARE(record.getColorBorder().has_value(), hasBorderColour);
    QCOMPARE(record.borderRadius(), borderRadius);
    const auto tokens = record.getOperateObArray().all<Token>();
    QCOMPARE(tokens.size(), 2U);
    QCOMPARE(tokens[0]->getTokenString(), "PRICE");
    QCOMPARE(tokens[1]->getTokenKind(), int(Token::Number));
    // Nothing was written to the condition list, so it must stay empty beside the two formula
    // tokens.
    QVERIFY(record.getConditionOperateObArray().isEmpty());
}

void tst_Attrib::flags()
{
    sample::Attrib written;
    // Sets the lower seven bits at once; the eighth, 0x80, is the shadow and is tried alone below.
    written.flags = 0x7F;
    Attrib record;
    QVERIFY(readRecord(record, written, {}));
    QVERIFY(record.isHidden()); // the stored flag hides
    QVERIFY(record.isDisabled() && record.vanish() && record.autoDisabled() && record.properBtnExec());
    QVERIFY(!record.shadow());

    written.flags = 0x80;
    // Reads into the same record again, so flags left over from the first reading would be
    // noticed.
    QVERIFY(readRecord(record, written, {}));
    QVERIFY(record.shadow() && !record.isHidden() && !record.isDisabled());
}

void tst_Attrib::copyOptions()
{
    Attrib source, copy;
    source.setProperVar("SOURCE");
    source.setVanish(true);
    source.setOperateObArray([] {
        CObArray tokens;
        tokens.add(std::make_shared<Token>("1", Token::Number));
        return tokens;
    }());
    copy.setProperVar("COPY");

    // DesignOnly takes over vanish but neither the name nor the formula, and returns false. ForRow
    // below takes over both and returns true.
    QVERIFY(!copy.assignCopy(&source, CopyOption::DesignOnly));
    QVERIFY(copy.vanish());
    QCOMPARE(copy.getProperVar(), "COPY");
    QVERIFY(copy.getOperateObArray().isEmpty());

    QVERIFY(copy.assignCopy(&source, CopyOption::ForRow));
    QCOMPARE(copy.getProperVar(), "SOURCE");
    // Compares the tokens themselves, not their texts: the copied formula shares them with its
    // source.
    QCOMPARE(copy.getOperateObArray().at<Token>(0), source.getOperateObArray().at<Token>(0));
}

void tst_Attrib::copyFromItself()
{
    Attrib record;
    CObArray tokens;
    tokens.add(std::make_shared<Token>("1", Token::Number));
    record.setOperateObArray(tokens);
    // A copy that emptied its own list before reading the source would lose the token here.
    record.assignCopy(&record, CopyOption::Whole);
    QCOMPARE(record.getOperateObArray().getCount(), 1);
}

void tst_Attrib::copyIntoAnotherForm()
{
    GDIMgr form, otherForm;
    otherForm.getKeyFromPen(std::make_shared<ObjectPen>()); // so that equal objects get other keys there
    otherForm.getKeyFromFont(std::make_shared<ObjectFont>());

    auto pen = std::make_shared<ObjectPen>();
    pen->setColor(Color(0, 0, 255));
    auto brush = std::make_shared<ObjectBrush>();
    brush->setColor(Color(255, 0, 0));
    LookAttrib shape, shapeCopy;
    shape.setGDIManager(&form);
    shape.setGDIKeyWithKind(Attrib::PenKind, form.getKeyFromPen(pen));
    shape.setGDIKeyWithKind(Attrib::BrushKind, form.getKeyFromBrush(brush));
    // The manager has to be set before copyStruct, since the copied pen and brush are registered
    // there.
    shapeCopy.setGDIManager(&otherForm);
    shapeCopy.copyStruct(&shape);
    // The other form already holds one pen, so the copied one gets key 1. Taking over the old key
    // unchanged could point to the wrong pen.
    QCOMPARE(shapeCopy.getPenKey(), 1);
    QCOMPARE(otherForm.getPen(1)->getColor(), Color(0, 0, 255));
    QCOMPARE(otherForm.getBrush(shapeCopy.getBrushKey())->getColor(), Color(255, 0, 0));

    auto font = std::make_shared<ObjectFont>(); // without a font: both get the usual one
    LandAttrib label, labelCopy, labelOfSameForm;
    label.setGDIManager(&form);
    label.setGDIKeyWithKind(Attrib::FontKind, form.getKeyFromFont(font));
    labelCopy.setGDIManager(&otherForm);
    labelCopy.copyStruct(&label);
    QCOMPARE(font->getFont().size(), 13);
    QCOMPARE(otherForm.getFont(labelCopy.getFontKey())->getFont().size(), 13);

    // Without a manager of its own the copy adopts that of the source, and the font key stays
    // valid as it is.
    labelOfSameForm.copyStruct(&label);
    QCOMPARE(labelOfSameForm.getGDIManager(), &form);
    QCOMPARE(labelOfSameForm.getFontKey(), label.getFontKey());
}

void tst_Attrib::alignment()
{
    LabelAttrib record;
    // The nine single values form three groups of three, and the place within a group gives the
    // result: 64 is the third of its group and gives 2. Values outside them, such as 0 and 3, fall
    // back to 1.
    const QMap<int, int> expected{{1, 0},   {2, 1},   {4, 2},    {16, 0}, {32, 1}, {64, 2},
                                  {256, 0}, {512, 1}, {1024, 2}, {0, 1},  {3, 1}};
    for (auto i = expected.begin(); i != expected.end(); ++i) {
        record.setContentAlign(i.key());
        QCOMPARE(record.getAlignment(), i.value());
    }
}

static const TestCase s_case = testCase<tst_Attrib>();
#include "tst_Attrib.moc"
