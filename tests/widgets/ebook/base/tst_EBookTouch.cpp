/*
 * Tests that book widgets and their records are read correctly from files of different versions.
 * versions() writes a whole form and reads it back, while the other two tests lay out bytes by
 * hand and check where the reader stands afterwards. A reader that takes one field too many or too
 * few spoils what follows it.
 */
#include "../Narrator.h"
#include "support/TestCase.h"
#include "widgets/ebook/base/EBookRecords.h"
#include "widgets/ebook/page/EBookPage.h"

#include <QTest>

class tst_EBookTouch : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { Narrator::registerClasses(); }
    void versions_data();
    void versions();
    void skipsOldTexts();
    void flagBeforeRTF();
};

void tst_EBookTouch::versions_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("speed");
    QTest::addColumn<QString>("condition");
    // The form is described with a speed of 700 and the condition "1" in each row. What a version
    // does not store comes back as the default: 2000 before 104, and an empty condition before
    // 107.
    QTest::newRow("without small records") << 103 << 2000 << "";
    QTest::newRow("with them") << 104 << 700 << "";
    QTest::newRow("with an inner record") << 105 << 700 << "";
    QTest::newRow("before the condition") << 106 << 700 << "";
    QTest::newRow("with the condition") << 107 << 700 << "1";
    QTest::newRow("with toggle groups") << 114 << 700 << "1";
}

void tst_EBookTouch::versions()
{
    QFETCH(int, version);
    sample::Form described;
    described.versions["__CEBookAttrib"] = version;
    auto &page = described.add<sample::EBookPage>("PAGE").attrib;
    page.filePath = "page2.QEBP";
    page.boundsStatus = {std::make_shared<sample::BoundsStatus>("A", sample::BoundsStatus::MoveDown)};
    described.add<sample::EBookAnimationGroup>("GROUP").members = {"A", "PAGE"};
    auto &record = Narrator::describe(described, "A");
    record.emphasis.speed = 700;
    record.condition = "1";
    // Comes after the other widgets, so it is found only if their records were read to their exact
    // ends.
    described.add<sample::Action>("LAST");

    TestForm form(std::move(described));
    QVERIFY(form.find<CAtom>("LAST"));
    QCOMPARE(form.find<EBookPage>("PAGE")->getAttrib()->oaBoundsStatus()->getCount(), 1);
    const auto *attrib = form.find<Narrator>("A")->getAttrib<EBookAtomExAttrib>();
    QTEST(attrib->getEmphasisInfo()->m_nEmphasisSpeed, "speed");
    QTEST(attrib->getConditionOperate(), "condition");
}

void tst_EBookTouch::skipsOldTexts()
{
    sample::Archive bytes;
    bytes.int32(1).int32(0).text("Gulim").int32(12).int32(0).raw({4, 1});
    bytes.int32(0).boolean(true).boolean(true).int64(1).int32(2);
    bytes.int32(1).boolean(true).boolean(false).int32(1).int32(2);
    bytes.int32(2).boolean(false).boolean(true).int32(1).int32(2).text("bees");
    bytes.int32(3).boolean(false).boolean(false).int32(1).text("honey");
    bytes.int32(4).boolean(false).boolean(true).int32(1).int32(2);
    // In these records each true flag announces one more record. The five above have 2 + 1 + 1 + 0
    // + 1 = 5 and these have 999, which makes 1004 for the 1004 records after the first.
    for (int i = 0; i < 1000; ++i)
        bytes.int32(9).boolean(false).boolean(i < 999);
    // The 77 behind the texts is read correctly only if both skips consumed exactly their own
    // bytes.
    CArchiveX archive(bytes.int32(77).body());
    EBookRecords::skipFontMap(archive);
    EBookRecords::skipFormattedText(archive);
    QCOMPARE(archive.toInt(), 77);
}

void tst_EBookTouch::flagBeforeRTF()
{
    // Version 100 reads "old" without a flag. From 101 on a flag comes first: false gives a null
    // result and has no data behind it, true is followed by "new".
    CArchiveX archive(sample::Archive().data("old").boolean(false).boolean(true).data("new").body());
    archive.setVersion("__CEBookAttrib", 100);
    QCOMPARE(EBookRecords::readRTF(archive), "old");
    archive.updateVersion("__CEBookAttrib", 101);
    QVERIFY(EBookRecords::readRTF(archive).isNull());
    QCOMPARE(EBookRecords::readRTF(archive), "new");
}

static const TestCase s_case = testCase<tst_EBookTouch>();
#include "tst_EBookTouch.moc"
