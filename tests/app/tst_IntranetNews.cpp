/*
 * Follows the news list of the intranet app in two runs: one opens, renames and closes posts and
 * looks at the list afterwards, the other pages, searches and sorts. Both end with "texts", which
 * prints what is on the screen, so the checks look for entries in that output instead of asking
 * single widgets. The waits after each step matter, because the list loads its rows anew.
 */
#include "Drive.h"
#include "samples/intranet/IntranetApp.h"
#include "support/TestCase.h"

#include <QTest>

// Both tests start from the sample's own posts on a new bench, so neither sees the title or the
// order that the other leaves behind.
class tst_IntranetNews : public QObject
{
    Q_OBJECT

private slots:
    void postOpensAndIsCounted();
    void searchesTheChosenColumn();
};

void tst_IntranetNews::postOpensAndIsCounted()
{
    const plat::Bench bench;
    // TITLE is printed before it is overwritten. "Hello all" in the output can therefore only come
    // from the list, which must have taken up the new title after the post was closed.
    const QStringList shown = drive(sample::intranet().package, {"wait",
                                                                 "press Home",
                                                                 "wait",
                                                                 "press Among us",
                                                                 "wait",
                                                                 "press Read the news",
                                                                 "wait",
                                                                 "press Welcome",
                                                                 "advance 1000",
                                                                 "wait",
                                                                 "value TITLE",
                                                                 "type TITLE Hello all",
                                                                 "press Save",
                                                                 "wait",
                                                                 "close",
                                                                 "wait",
                                                                 "press Summer party",
                                                                 "advance 1000",
                                                                 "wait",
                                                                 "close",
                                                                 "wait",
                                                                 "texts"});
    // value(0) gives an empty string if the run printed nothing, so the comparison fails with a
    // message where an index would stop the program.
    QCOMPARE(shown.value(0), "Welcome");
    QVERIFY(shown.contains("77"));
    QVERIFY(shown.contains("Hello all"));
}

void tst_IntranetNews::searchesTheChosenColumn()
{
    const plat::Bench bench;
    // The list is moved on before the search, so the result must not depend on the part of the
    // list that was in front.
    const QStringList nextGroup{"wait", "press News", "wait", "tap 267 584", "wait"};
    // The first tap opens the choice of columns, the second moves it and the third confirms it.
    // The pause of 1000 ms lets the choice come to rest, or another column could be taken.
    const QStringList chooseWriter{"tap 100 617", "wait", "tap 195 771", "advance 1000", "tap 360 606", "wait"};
    // The apostrophe would end a quoted text if the word went into a query as it is. The two
    // presses on the heading "No." sort the rows first one way and then the other, with a pause so
    // that they do not count as one gesture.
    const QStringList search{"tap 210 617", "wait",      "keys O'Neil\n", "wait",      "tap 302 617",
                             "wait",        "press No.", "advance 1000",  "press No.", "wait"};
    const QStringList shown =
        drive(sample::intranet().package, nextGroup + chooseWriter + search + QStringList{"texts"});
    // count() takes only entries that equal the name, not longer texts that contain it.
    QCOMPARE(shown.count("O'Neil"), 3);
    // The order has to be one of numbers: compared as text, "58" is greater than "108" and would
    // come first.
    QVERIFY(shown.indexOf("108") < shown.indexOf("58")); // descending
}

static const TestCase s_case = testCase<tst_IntranetNews>();
#include "tst_IntranetNews.moc"
