/*
 * Checks how the square, oval and rounded square show, format, report and copy what their records
 * hold. A typical test fills a sample record, adds it through a TestForm, which hands back the
 * live widget, and then asks that widget or looks at pixels of the screen. Pens and brushes belong
 * to the sample form, so a test that needs them builds that form first and moves it into the
 * TestForm. Pixels and taps come after a step of the bench. The functions ending in _data supply
 * the rows that Qt Test feeds one by one to the test of the same name.
 */
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Shapes.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/shape/Oval.h"
#include "widgets/shape/RoundSquare.h"
#include "widgets/shape/ShapeClasses.h"
#include "widgets/shape/Square.h"
#include "widgets/shape/SquareAttrib.h"

#include <QTest>

// Rectangles, ellipses and rounded rectangles with a text.
class tst_Shape : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test runs this once before the first test, so the classes are registered before a form is
    // filled.
    void initTestCase() { registerShapeClasses(); }
    void displayValue_data();
    void displayValue();
    void olderRecord();
    void members_data();
    void members();
    void contents();
    void click();
    void looks();
    void cutsOffWhatHasNoRoom();
    void growsWithAnotherWidget();
    void copies_data();
    void copies();
};

void tst_Shape::displayValue_data()
{
    QTest::addColumn<QString>("title");
    QTest::addColumn<QString>("decimals");
    QTest::addColumn<bool>("comma");
    QTest::addColumn<bool>("notZero");
    QTest::addColumn<QString>("shown");
    // A half goes up: 1234.5 without decimals becomes 1,235, not the even 1234.
    QTest::newRow("rounded") << "1234.5"
                             << "0" << true << false << "1,235";
    QTest::newRow("two decimals") << "1234.5"
                                  << "2" << true << false << "1,234.50";
    QTest::newRow("one decimal") << "3.14159"
                                 << "1" << false << false << "3.1";
    // An empty string for the decimals means no rounding at all, unlike "0", so 3.14159 keeps its
    // digits.
    QTest::newRow("no format") << "3.14159"
                               << "" << false << false << "3.14159";
    QTest::newRow("hidden zero") << "0"
                                 << "" << false << true << "";
    // Hiding zero does not need an exact 0: 0.4 vanishes too, while the 5 of the next row stays.
    QTest::newRow("nearly zero") << "0.4"
                                 << "" << false << true << "";
    QTest::newRow("not zero") << "5"
                              << "" << false << true << "5";
    // A text must be a number as a whole to be formatted. All three options are on here, and it
    // still comes through unchanged although it ends in a number.
    QTest::newRow("no number") << "about 1234.5"
                               << "2" << true << true << "about 1234.5";
}

void tst_Shape::displayValue()
{
    QFETCH(QString, title);
    QFETCH(QString, decimals);
    QFETCH(bool, comma);
    QFETCH(bool, notZero);
    TestForm form;
    sample::Square written;
    written.attrib.title = title;
    written.attrib.decimals = decimals;
    written.attrib.comma = comma;
    written.attrib.notZero = notZero;
    const auto *square = form.add<Square>(written);
    QTEST(square->getDisplayValue(), "shown");
    // Formatting changes what is shown, not the content: where 1,235 is displayed, 1234.5 is still
    // read.
    QCOMPARE(square->getContentString(false), title);
}

// Records without a link end before it; what follows them must still be read.
void tst_Shape::olderRecord()
{
    sample::Form old("Test");
    // This has to be set before the move below, which hands the form over to the TestForm.
    old.versions["__CAttrib"] = 105;
    TestForm form(std::move(old));
    sample::RoundSquare written;
    written.attrib.title = "old";
    written.arcWidth = 20;
    written.arcHeight = 10;
    const auto *shape = form.add<RoundSquare>(written);
    QCOMPARE(shape->getDisplayValue(), "old");
    // Width and height differ, so reading them swapped or shifted by a field would be noticed.
    QCOMPARE(shape->getArc(), VxSize(20, 10));
}

void tst_Shape::members_data()
{
    QTest::addColumn<int>("number");         // short or the same everywhere
    QTest::addColumn<QList<int>>("answers"); // of square, oval and rounded square; -1: not served
    // Scripts do not see the stored numbers: the alignment 1 is answered as 1144, and the line
    // alignment 2 further down as 1188.
    QTest::newRow("alignment") << 323 << QList{1144, 1144, 1144};
    QTest::newRow("alignment by short number") << 2 << QList{1144, 1144, 1144};
    QTest::newRow("across") << 431 << QList{1188, 1188, 1188};
    QTest::newRow("decimals") << 316 << QList{2, 2, -1};
    QTest::newRow("commas") << 337 << QList{1, 1, -1};
    // The records leave notZero alone, so 0 is a real answer here, unlike the -1 of the rounded
    // square.
    QTest::newRow("hidden zero") << 5 << QList{0, 0, -1};
    QTest::newRow("text colour") << 272 << QList{sample::argb(0, 0, 0), -1, sample::argb(0, 0, 0)};
    QTest::newRow("vanish is only written") << 287 << QList{-1, -1, -1};
}

void tst_Shape::members()
{
    QFETCH(int, number);
    TestForm form;
    // Takes the record by value and as auto, so one body serves three record types and returns the
    // same type.
    const auto described = [](auto written) {
        written.attrib.alignment = 1;
        written.attrib.lineAlignment = 2;
        written.attrib.decimals = "2";
        written.attrib.comma = true;
        return written;
    };
    // The order has to match the answers column: square, oval, rounded square.
    const QList<CAtom *> shapes{form.add<Square>(described(sample::Square())),
                                form.add<Oval>(described(sample::Oval())),
                                form.add<RoundSquare>(described(sample::RoundSquare()))};
    QList<int> answers;
    for (CAtom *shape : shapes) {
        // A new variant for each shape, so that no answer is left over from the shape before.
        VariantX value;
        const ScriptResult result = shape->getProperty(number, CVarArrayX::arguments({0}), value);
        // A served value of -1 would look like a refusal, so it cannot be used as an expected
        // answer.
        answers << (result == ScriptResult::Done ? value.toInt() : -1);
    }
    QTEST(answers, "answers");
}

// A formula or a script can fill a rectangle. The others keep their text.
void tst_Shape::contents()
{
    TestForm form;
    auto *square = form.add<Square>();
    auto *oval = form.add<Oval>();
    square->setContentString("new", true);
    oval->setContentString("new", true);
    QCOMPARE(square->getContentString(false), "new");
    QCOMPARE(oval->getContentString(false), "");
}

void tst_Shape::click()
{
    constexpr int clicked = 53;
    TestForm form;
    sample::Square written;
    written.attrib.flags = sample::Attrib::Disabled; // it reports clicks all the same
    // The two shapes span 100 to 150 and 200 to 250 downwards, so a tap on one cannot land on the
    // other.
    written.rect = {20, 100, 200, 50};
    auto *square = form.add<Square>(written);
    sample::Oval below;
    below.rect = {20, 200, 200, 50};
    auto *oval = form.add<Oval>(below);
    form.bench.step();
    form.bench.tap(square->getAtomView());
    QCOMPARE(form.raisedCount(clicked), 1);
    form.bench.tap(oval->getAtomView());
    // The count belongs to the form, not to the shape, so the second click brings it to 2.
    QCOMPARE(form.raisedCount(clicked), 2);
}

void tst_Shape::looks()
{
    sample::Form described("Test");
    // The records refer to brush and pen by these keys, which are fetched before the form is moved
    // away.
    const int brush = described.gdi.add(sample::Brush{sample::argb(255, 200, 0)});
    const int pen = described.gdi.add(sample::Pen{sample::argb(0, 0, 255), 0, 4});
    TestForm form(std::move(described));
    const auto place = [&](auto written, int top) {
        written.attrib.title = "1234.5";
        written.attrib.comma = true;
        written.attrib.decimals = "2";
        written.attrib.alignment = 1;
        written.attrib.brushKey = brush;
        written.attrib.brushFill = true;
        written.attrib.penKey = pen;
        written.attrib.penFill = true;
        written.attrib.flags = sample::Attrib::Shadow;
        written.rect = {20, top, 200, 60};
        return written;
    };
    auto *square = form.add<Square>(place(sample::Square(), 100));
    form.add<Oval>(place(sample::Oval(), 200));
    sample::RoundSquare round = place(sample::RoundSquare(), 300);
    round.arcWidth = round.arcHeight = 20;
    form.add<RoundSquare>(round);
    form.bench.step();

    const QColor yellow(255, 200, 0), white(Qt::white);
    // x = 40 is 20 points in from the left, past the pen of 4. At half height, top + 30, the oval
    // has its full width, so the point lies inside all three shapes.
    for (int top : {100, 200, 300})
        QCOMPARE(form.bench.pixel(40, top + 30), yellow);
    QCOMPARE(form.bench.pixel(22, 102), QColor(Qt::blue)); // the corner of the rectangle alone
    QCOMPARE(form.bench.pixel(22, 202), white);
    QCOMPARE(form.bench.pixel(22, 302), white);
    // The square ends at 160, so this is 2 points below it. The shade is left open: whatever is
    // not white counts.
    QVERIFY(form.bench.pixel(120, 162) != white); // a shadow
    QCOMPARE(form.bench.pixel(120, 362), white);  // rounded rectangles have none

    square->setProperty(286, {}, true); // hidden
    form.bench.step();
    // This point was yellow above, so white means that the shape is gone.
    QCOMPARE(form.bench.pixel(40, 130), white);
}

void tst_Shape::cutsOffWhatHasNoRoom()
{
    sample::Form described("Test");
    const int pen = described.gdi.add(sample::Pen{sample::argb(0, 0, 255), 0, 20});
    TestForm form(std::move(described));
    sample::Square written;
    written.rect = {100, 100, 60, 30};
    written.attrib.title = "One\nTwo\nThree\nFour\nFive";
    form.add<Square>(written);
    written.rect = {100, 300, 200, 60};
    // A pen of 20 centred on the edge would stick out by 10, so the stroke has to be kept inside
    // the rectangle.
    written.attrib.penKey = pen;
    written.attrib.penFill = true;
    form.add<Square>(written);
    form.bench.step();
    // Proves that something was painted. On an empty screen the search for stray pixels below
    // would succeed as well.
    QCOMPARE(form.bench.pixel(105, 305), QColor(Qt::blue));
    const QImage screen = plat::Screen::picture(nullptr, {60, 60, 300, 400});
    const double scale = screen.devicePixelRatio();
    for (int y = 0; y < screen.height(); ++y) {
        for (int x = 0; x < screen.width(); ++x) {
            // The picture counts device pixels. Dividing by the ratio and adding its corner gives
            // points of the form: at a ratio of 2, pixel (80, 80) becomes (100, 100), the corner
            // of the first rectangle.
            const QPointF at = QPointF(x, y) / scale + QPointF(60, 60);
            if (!QRectF(100, 100, 60, 30).contains(at) && !QRectF(100, 300, 200, 60).contains(at))
                QCOMPARE(screen.pixelColor(x, y), QColor(Qt::white));
        }
    }
}

void tst_Shape::growsWithAnotherWidget()
{
    TestForm form;
    auto *square = form.add<Square>();
    square->setRectangleForBoundsStatus(VxRectangle(QRectF(0, 0, 200, 300)));
    square->refreshControl();
    // The inner view has to fill the new rectangle too, not just the view around it.
    QCOMPARE(square->getAtomView()->views().front()->frame(), QRectF(0, 0, 200, 300));
}

void tst_Shape::copies_data()
{
    QTest::addColumn<CopyOption>("option");
    QTest::addColumn<QString>("title");
    QTest::newRow("all") << CopyOption::Whole << "text";
    QTest::newRow("the style alone") << CopyOption::DesignOnly << "";
}

void tst_Shape::copies()
{
    QFETCH(CopyOption, option);
    TestForm form;
    sample::Square written;
    written.attrib.title = "text";
    written.attrib.alignment = 2;
    const auto *source = form.add<Square>(written)->getAttrib<SquareAttrib>();
    SquareAttrib copy;
    copy.copyStruct(source);
    copy.assignCopy(source, option);
    // The alignment arrives with both options. The title comes along with Whole and is empty with
    // DesignOnly.
    QCOMPARE(copy.text().alignment, 2);
    QTEST(copy.text().title, "title");
}

// The include below brings in what moc generates for the class. A Q_OBJECT class declared in a
// .cpp file needs it, after its declaration.
static const TestCase s_case = testCase<tst_Shape>();
#include "tst_Shape.moc"
