/*
 * Leafs through the cover, the seasons and the quiz in one run, so each page has to work after
 * being turned to and not just when opened. SAID is read after each act, and the answers are
 * compared as one list with the alert's text among them.
 */
#include "Drive.h"
#include "samples/bees/Cover.h"
#include "samples/bees/Quiz.h"
#include "samples/bees/Seasons.h"
#include "support/TestCase.h"

#include <QTest>

// A reader leafs through the pages of the book about bees that have pictures.
class tst_BeesPictures : public QObject
{
    Q_OBJECT

private slots:
    void coverSeasonsAndQuiz();
};

void tst_BeesPictures::coverSeasonsAndQuiz()
{
    const plat::Bench bench;
    sample::beebook::BeesBook book;
    sample::beebook::addCover(book);
    sample::beebook::addSeasons(book);
    sample::beebook::addQuiz(book);

    const QStringList turn{"swipe 330 150 60 150", "wait"};
    const QString thumbnail = "tap 165 465", check = "tap 325 401", said = "value SAID";
    QStringList steps{"wait", "tap BEE", said};
    // The swipe at height 300 lands on the picture and moves from season 2 to 3, while the one in
    // `turn`, at height 150, turns the page.
    steps += turn + QStringList{thumbnail, "advance 500", said, "swipe 330 300 60 300", "advance 2000", said};
    // Checking before a choice raises the alert, which has to be answered before the quiz takes
    // further taps.
    steps += turn + QStringList{check, "wait", "alert", "answer 0", "wait"};
    steps += {"tap 54 340", check, said, "tap 163 340", check, "advance 2000", said};
    // The finger stays down after "drag" until "lift", which is what drops the bee.
    steps += {"drag 85 620 290 620", "lift", said};
    QCOMPARE(
        drive(book.app().package, steps),
        QStringList({"Bzzz! Come along.", "This is season 2 of 4.", "This is season 3 of 4.",
                     "답을 선택해 주세요. | [확인]", "Not this one.", "Well done!", "The bee has found her flower."}));
}

static const TestCase s_case = testCase<tst_BeesPictures>();
#include "tst_BeesPictures.moc"
