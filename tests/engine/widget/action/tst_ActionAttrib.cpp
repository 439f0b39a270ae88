/*
 * Checks that the record of an action button is read correctly from archives of older and newer
 * class versions. A reading test fills a sample record, has readRecord write it for the chosen
 * versions and read it back, and compares the fields that those versions hold. Two further tests
 * cover the mapping of stored action codes to types and the copying of a record.
 */
#include "ReadRecord.h"

#include "engine/widget/WidgetClasses.h"
#include "engine/widget/action/ActionAttrib.h"
#include "engine/widget/formula/Token.h"
#include "support/TestCase.h"

#include <QTest>

class tst_ActionAttrib : public QObject
{
    Q_OBJECT

private slots:
    // Qt calls initTestCase once before the other slots, so the widget classes are registered
    // before the first record is read.
    void initTestCase() { registerWidgetClasses(); }
    void versions_data();
    void versions();
    void details();
    void chart();
    void courseStudy();
    void report();
    void types();
    void copy();
};

namespace {

// A button of that stored action code whose icon stands behind all that its type adds.
sample::ActionAttrib button(int action, const QStringList &texts = {})
{
    sample::ActionAttrib written;
    written.action = action;
    written.typeTexts = texts;
    written.options = sample::ActionAttrib::IconButton | sample::ActionAttrib::AfterSave;
    written.iconKey = 5;
    written.iconAlign = 2;
    written.iconMargin = 4;
    return written;
}

// Expects the values 5, 2 and 4 that button() writes. If the reader took a byte too many or too
// few for the data in front, these would be shifted, so the check also covers the length of what
// was read before.
bool hasIcon(const ActionAttrib &record)
{
    return record.isIconButton() && record.IconImageKey() == 5 && record.IconImageAlign() == 2 &&
           record.IconImageMargin() == 4;
}

} // namespace

void tst_ActionAttrib::versions_data()
{
    QTest::addColumn<sample::Versions>("versions");
    QTest::addColumn<QString>("imageUrl");
    QTest::addColumn<QString>("pageNumber");
    QTest::addColumn<int>("rolloverKey");
    QTest::addColumn<QString>("condition");

    using Versions = sample::Versions;
    // The rows after this one come in pairs on both sides of a version step: the image address is
    // absent at 100 and present at 101. A rollover key of -1 means that none was stored.
    QTest::newRow("none") << Versions() << ""
                          << "" << -1 << "";
    QTest::newRow("before addresses") << Versions{{"__CAtom", 100}} << ""
                                      << "" << -1 << "";
    QTest::newRow("addresses") << Versions{{"__CAtom", 101}} << "a.png"
                               << "" << -1 << "";
    QTest::newRow("before book pages") << Versions{{"__CAttrib", 105}} << ""
                                       << "" << -1 << "";
    QTest::newRow("book pages") << Versions{{"__CAttrib", 106}} << ""
                                << "12" << -1 << "";
    QTest::newRow("before rollover") << Versions{{"__CAttrib", 120}} << ""
                                     << "12" << -1 << "";
    QTest::newRow("rollover") << Versions{{"__CAttrib", 121}} << ""
                              << "12" << 7 << "";
    QTest::newRow("before conditions") << Versions{{"__CEBookAttrib", 107}} << ""
                                       << "" << -1 << "";
    QTest::newRow("conditions") << Versions{{"__CEBookAttrib", 108}} << ""
                                << "" << -1 << "A=1";
}

void tst_ActionAttrib::versions()
{
    QFETCH(sample::Versions, versions);
    QFETCH(QString, condition);
    // The record is filled completely for each row and the writer leaves out what the versions do
    // not hold. A default in the result thus shows that the reader left out the same field.
    sample::ActionAttrib written = button(2);
    written.title = "Save";
    written.imageUrl = "a.png";
    written.bookPageNumber = "12";
    written.rolloverKey = 7;
    written.condition = "A=1";
    written.conditionTokens = {std::make_shared<sample::Token>("A", 50)};

    ActionAttrib record;
    QVERIFY(readRecord(record, written, versions));
    QCOMPARE(record.getTitle(), "Save");
    QVERIFY(hasIcon(record) && record.isAfterSave() && !record.isFormInput());
    // QTEST compares with the column of that name in the current row.
    QTEST(record.imageUrl(), "imageUrl");
    QTEST(record.BookPageNumber(), "pageNumber");
    QTEST(record.rolloverKey(), "rolloverKey");
    QCOMPARE(record.getConditionOperate(), condition);
    // The tokens come with the condition: one from version 108 on, none before.
    QCOMPARE(record.getConditionOperateObArray().all<Token>().size(), condition.isEmpty() ? 0U : 1U);
}

void tst_ActionAttrib::details()
{
    ActionAttrib link, share, postal, contact;
    // Each of the four codes adds its own block of texts. The last text given is the one compared,
    // as it comes out right only if those in front of it were read in order.
    sample::ActionAttrib linkButton = button(40, {"https://a", "b", "c", "https://d"});
    linkButton.linkType = 1;
    QVERIFY(readRecord(link, linkButton, sample::newestVersions()));
    QCOMPARE(link.urlLinkInfo().linkType, int(URLLinkInfo::IOS));
    QCOMPARE(link.urlLinkInfo().iOSURL, "https://d");
    QVERIFY(readRecord(share, button(41, {"Title", "Text", "a.png"}), sample::newestVersions()));
    QCOMPARE(share.shareButtonInfo().imagePath, "a.png");
    QVERIFY(readRecord(postal, button(45, {"CODE", "ADDRESS", "MORE"}), sample::newestVersions()));
    QCOMPARE(postal.postalCodeButtonInfo().ExtraAddress, "MORE");
    QVERIFY(readRecord(contact, button(46, {"NAME", "PHONE"}), sample::newestVersions()));
    QCOMPARE(contact.contactButtonInfo().PhoneNumber, "PHONE");
    QVERIFY(hasIcon(link) && hasIcon(share) && hasIcon(postal) && hasIcon(contact));
}

void tst_ActionAttrib::chart()
{
    sample::ActionAttrib written = button(8);
    written.chartTitle = "Sales";
    written.chartItems = {std::make_shared<sample::TextList>(QStringList{"A", "B"})};
    // A new record for each reading, so that no value can remain from the one before.
    ActionAttrib old, record, other;
    QVERIFY(readRecord(old, written, {{"__CAttrib", 127}}));
    QCOMPARE(old.chartTitle(), "");
    QVERIFY(readRecord(record, written, {{"__CAttrib", 128}}));
    QCOMPARE(record.chartTitle(), "Sales");
    QCOMPARE(record.chartItems()->getCount(), 1);
    written.action = 9;
    QVERIFY(readRecord(other, written, {{"__CAttrib", 128}})); // only chart buttons hold a chart
    QCOMPARE(other.chartTitle(), "");
    QVERIFY(hasIcon(old) && hasIcon(record) && hasIcon(other));
}

void tst_ActionAttrib::courseStudy()
{
    // The texts belong to the record from version 106 on. At 105 they stay empty and the icon
    // still has to be found, while at 106 the second text becomes the next atom to execute.
    sample::ActionAttrib written = button(39, {"IMAGE1", "BUTTON2", "A,B", "C"});
    written.endCourse = true;
    ActionAttrib old, record;
    QVERIFY(readRecord(old, written, {{"__CEBookAttrib", 105}}));
    QCOMPARE(old.courseStudyInfo().ExecuteAtom(), "");
    QVERIFY(readRecord(record, written, {{"__CEBookAttrib", 106}}));
    QCOMPARE(record.courseStudyInfo().NextExecuteAtom(), "BUTTON2");
    QVERIFY(record.courseStudyInfo().isEndCourse() && !record.courseStudyInfo().isStartCourse());
    QVERIFY(hasIcon(old) && hasIcon(record));
}

void tst_ActionAttrib::report()
{
    sample::ActionAttrib written = button(22, {"list.rpt"});
    // The preview flag and the file name are both held from version 100 on.
    written.preview = true;
    ActionAttrib old, record;
    QVERIFY(readRecord(old, written, {{"__CActionAttrib", 99}}));
    QCOMPARE(old.reportButtonInfo().FileName, "");
    QVERIFY(readRecord(record, written, {{"__CActionAttrib", 100}}));
    QVERIFY(hasIcon(record) && record.reportButtonInfo().isPreView);
    QCOMPARE(record.reportButtonInfo().FileName, "list.rpt");
}

void tst_ActionAttrib::types()
{
    ActionAttrib record;
    // Stored codes and action types are numbered differently: 0 becomes 1 and 3 becomes 15. The
    // codes -1 and 47 lie beyond the two ends and give -1.
    const QMap<int, int> expected{{-1, -1}, {0, 1}, {3, 15}, {16, 3}, {43, 22}, {46, 60}, {47, -1}};
    for (auto i = expected.begin(); i != expected.end(); ++i) {
        // The record is used again and the map is walked in ascending order, so 47 comes after 46
        // and has to replace the type 60 with -1.
        record.setActionTypeValue(i.key());
        QCOMPARE(record.getActionType(), i.value());
    }
}

void tst_ActionAttrib::copy()
{
    ActionAttrib record, copy;
    // The source is an icon button, otherwise the last check would prove nothing about the copy.
    QVERIFY(readRecord(record, button(2), {}));
    copy.copyStruct(&record);
    QCOMPARE(copy.IconImageKey(), 5);
    QVERIFY(!copy.isIconButton()); // the copy decides itself whether it shows the icon
}

static const TestCase s_case = testCase<tst_ActionAttrib>();
#include "tst_ActionAttrib.moc"
