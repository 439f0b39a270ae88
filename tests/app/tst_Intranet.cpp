/*
 * Plays the intranet app, whose forms hold web pages, and checks that taps, typing and saving pass
 * between page and form. Steps named "value" read a widget of the form, while "page" evaluates a
 * script inside the web page, so both sides can be compared. Where a target has no name the
 * scripts tap at coordinates, which ties them to the layout of the sample.
 */
#include "Drive.h"
#include "samples/intranet/IntranetApp.h"
#include "samples/writer/Files.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"

#include <QTest>

// Every test has its own bench and counts on the posts that the sample brings along, the newest of
// them being number 130.
class tst_Intranet : public QObject
{
    Q_OBJECT

private slots:
    void homeLeadsToTheFilm();
    void handbookTalksToItsForm();
    void postIsTypedSavedAndReadAgain();
    void twoTapsOpenOnePost();
    void pictureNeedsNoServer();
};

void tst_Intranet::homeLeadsToTheFilm()
{
    const plat::Bench bench;
    const QStringList menu{"wait", "press Home", "wait", "press Among us", "wait", "press Meals of the week",
                           "wait", "close",      "wait", "value CHOSEN"};
    // After the menu is closed the film is started by its place on the form, and SEEN turns to Y
    // once it has run for a moment.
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
    // Used twice: the second opening starts with an empty post, from which Previous leads to the
    // one just saved.
    const QStringList open{"wait", "press Post", "wait"};
    const QStringList write{"tap 300 560", "wait", "keys It is me! 😀", "wait", "back", // ends the edit
                            "press Save",  "wait", "press Save",       "wait", "close"};
    const QStringList look{
        "press Previous", "wait",     "page getEditor_Text()",        "value NO", "press Previous",
        "wait",           "value NO", "page text.lastChild.innerText"}; // saved twice, it is one post
    // The emoji lies outside the 16-bit range and has to survive typing, saving and loading.
    // Previous then steps from 131 straight to 130, so the second Save changed the post and did
    // not add another.
    QCOMPARE(drive(sample::intranet().package, open + write + open + look),
             (QStringList{"It is me! 😀", "131", "130", "Who comes?"}));
}

void tst_Intranet::twoTapsOpenOnePost()
{
    const plat::Bench bench;
    // No wait stands between the press and the tap, so the second touch comes while the post is
    // still opening. A single "back" must then be enough to reach the list, where Welcome opens as
    // 129.
    const QStringList steps{"wait",        "press News",    "wait",     "press Summer party",
                            "tap 150 200", "wait",          "value NO", "back",
                            "wait",        "press Welcome", "wait",     "value NO"}; // the list is in front again
    QCOMPARE(drive(sample::intranet().package, steps), (QStringList{"130", "129"}));
}

void tst_Intranet::pictureNeedsNoServer()
{
    const plat::Bench bench;
    // The picture the user chooses has to lie on the device before the app starts.
    feedDevice("pictures/face.png", sample::readFile("hello/face.png"));
    const QStringList save{"wait", "press Post", "wait", "tap 203 243", "wait", "press Save", "wait", "alert", "close"};
    // naturalWidth stays 0 for an image that could not be loaded, so this tells a shown picture
    // from a broken one.
    const QStringList look{
        "wait", "press Post", "wait", "press Previous", "wait", "value NO", "page document.images[0].naturalWidth > 0"};
    QCOMPARE(drive(sample::intranet().package, save + look, {"--device", plat::Device::folder()}),
             (QStringList{"none", "131", "true"}));
}

static const TestCase s_case = testCase<tst_Intranet>();
#include "tst_Intranet.moc"
