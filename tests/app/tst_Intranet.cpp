#include "Drive.h"
#include "samples/intranet/IntranetApp.h"
#include "support/TestCase.h"

#include <QTest>

class tst_Intranet : public QObject
{
    Q_OBJECT

private slots:
    void homeLeadsToTheFilm();
    void handbookTalksToItsForm();
    void postIsTypedSavedAndReadAgain();
};

void tst_Intranet::homeLeadsToTheFilm()
{
    const plat::Bench bench;
    const QStringList menu{"wait", "press Home", "wait", "press Among us", "wait", "press Meals of the week",
                           "wait", "close",      "wait", "value CHOSEN"};
    const QStringList film{"tap 195 220", "wait", "advance 10", "value SEEN"};
    QCOMPARE(drive(sample::intranet().package, menu + film), (QStringList{"Meals of the week", "Y"}));
}

void tst_Intranet::handbookTalksToItsForm()
{
    const plat::Bench bench;
    const QStringList steps{"wait",
                            "press Handbook",
                            "wait",
                            "tap 80 215",
                            "wait",
                            "value ASKED",
                            "page document.images[0].src.length > 2000"}; // the PDF's first sheet is drawn
    QCOMPARE(drive(sample::intranet().package, steps), (QStringList{"Holiday request", "true"}));
}

void tst_Intranet::postIsTypedSavedAndReadAgain()
{
    const plat::Bench bench;
    const QStringList open{"wait", "press Post", "wait"};
    const QStringList write{"tap 300 560", "wait", "keys Me!", "wait", "press Save", "wait", "close"};
    const QStringList look{"page text.lastChild.innerText", "press Previous", "wait", "page getEditor_Text()"};
    QCOMPARE(drive(sample::intranet().package, open + write + open + look),
             (QStringList{"Who comes?Me!", "This is where all of us write."}));
}

static const TestCase s_case = testCase<tst_Intranet>();
#include "tst_Intranet.moc"
