/*
 * Drives the gallery app through one list of steps per test and compares everything it printed at
 * the end. Steps such as value and alert print an entry and the others print nothing, so one
 * missing or added reading shifts all entries after it. The advance steps give the time to pass in
 * milliseconds, which lets the tests look at timers and flights at chosen moments.
 */
#include "Drive.h"
#include "samples/gallery/Gallery.h"
#include "support/TestCase.h"

#include <QImage>
#include <QTest>

// What buttons do on their own, formulas that read each other, and the life of a form, in the hands of a user.
class tst_GalleryForms : public QObject
{
    Q_OBJECT

private slots:
    void buttons();
    void backRightAfterSave();
    void formulas();
    void life();
    void motion();
};

void tst_GalleryForms::buttons()
{
    const plat::Bench bench;
    // The helpers below fill both lists together, so a reading and its expected value stay in
    // step. Nothing runs until drive() at the end, and a failure shows up there, not where the
    // step was added.
    QStringList steps{"wait", "press Buttons", "wait"};
    QStringList expected;
    // Waits until the keyboard is away.
    const auto type = [&](const QString &name, const QString &text) { steps << "type " + name + ' ' + text << "wait"; };
    const auto tap = [&](const QString &name) { steps << "tap " + name << "wait"; };
    // Buttons count from 0 in the order of the alert's text: in "[예] [아니요]", 0 says yes and 1 says
    // no.
    const auto answer = [&](int button, const QString &alert) {
        steps << "alert" << QStringLiteral("answer %1").arg(button) << "wait";
        expected << alert;
    };
    const auto expect = [&](const QString &name, const QString &value) {
        steps << "value " + name;
        expected << value;
    };

    type("NO", "1");
    type("TEXT", "One");
    tap("SAVE");
    expect("RESULT", "Saved");
    tap("NEW");
    expect("TEXT", "");
    tap("SAVE");
    answer(0, "Number 값을 입력하세요. | [확인]");
    type("NO", "2");
    type("TEXT", "Two");
    tap("SAVE");

    // The form stands on note 2 after saving it, so one step back shows note 1, and a second finds
    // nothing before it.
    tap("PREVIOUS");
    expect("TEXT", "One");
    tap("PREVIOUS");
    answer(0, "This is the first note. | [확인]");
    tap("NEXT");
    expect("TEXT", "Two");

    tap("REPLY"); // hands the text over, and takes the answer
    expect("QUESTION", "Two");
    type("ANSWER", "Three");
    tap("SEND");
    expect("TEXT", "Three");

    tap("REFUSE"); // the handler refuses, so the form isn't emptied
    expect("RESULT", "Refused");
    expect("TEXT", "Three");
    // Three buttons are tapped, yet the count must be 2, so not every tap may count.
    tap("COUNT");
    tap("TAP");
    tap("LOCKED");
    expect("RESULT", "Counted to 2");

    tap("DELETE");
    answer(1, "Delete this note? | [예] [아니요]");
    expect("NO", "2");
    tap("DELETE");
    answer(0, "Delete this note? | [예] [아니요]");
    expect("NO", "");

    type("NO", "3");
    type("TEXT", "Last");
    tap("SAVE_CLOSE");
    steps << "press Buttons"
          << "wait";
    // The reopened form finds the saved note by its number: typing 3 brings back its text.
    type("NO", "3");
    expect("TEXT", "Last");
    tap("CLOSE");
    // Saying no has to keep the form open, or CLOSE_NOW couldn't be tapped.
    answer(1, "Close the notes? | [예] [아니요]");
    tap("CLOSE_NOW");
    steps << "press Formulas"
          << "wait";
    QCOMPARE(drive(sample::gallery(), steps), expected);
}

void tst_GalleryForms::backRightAfterSave()
{
    const plat::Bench bench;
    // No wait stands between SAVE and back, so the form is left at once. After reopening, the text
    // is read without typing a number first.
    const QStringList steps{"wait",     "press Buttons", "wait", "type NO 1",     "wait", "type TEXT One",
                            "tap SAVE", "back",          "wait", "press Buttons", "wait", "value TEXT"};
    QCOMPARE(drive(sample::gallery(), steps), QStringList{"One"});
}

void tst_GalleryForms::formulas()
{
    const plat::Bench bench;
    const QStringList values{"value NET", "value TAX", "value TOTAL", "value ADVICE"};
    // 12.5 * 3 is 37.50, a tenth of it is 3.75, and together they make 41.25. Changing only PIECES
    // to 80 must renew all four values.
    const QStringList steps = QStringList{"wait", "press Formulas", "wait", "type PRICE 12.5", "type PIECES 3"} +
                              values + QStringList{"type PIECES 80"} + values;
    QCOMPARE(drive(sample::gallery(), steps), QStringList({"37.50", "3.75", "41.25", "Postage is added", "1000.00",
                                                           "100.00", "1100.00", "Free of postage"}));
}

void tst_GalleryForms::life()
{
    const plat::Bench bench;
    // 1500 + 1700 is 3200 ms, hence 3 s. With ticks a second apart, starting over at 1500 would
    // give 2, and a second timer beside the first would give 4.
    const QStringList steps{"wait", "press Life of a form", "wait",
                            // The timer counts until it is stopped; a second start doesn't hurry it.
                            "tap START", "wait", "advance 1500", "tap START", "advance 1700", "value SECONDS", //
                            "tap STOP", "wait", "advance 3000", "value SECONDS",
                            // Each required value is asked for on its page, then the box.
                            "press Address", "wait", "tap SAVE", "wait", "alert", "answer 0", "wait", //
                            "type NAME Ann", "wait", "type PHONE 123", "wait",                        //
                            "tap SAVE", "wait", "alert", "answer 0", "wait", "value RESULT", "type CITY Seoul", "wait",
                            "tap SAVE", "wait", "alert", "value RESULT", //
                            "tap AGREED", "wait", "tap SAVE", "wait", "value RESULT", "value PHONE", "value CITY",
                            // The timer goes on below the child.
                            "tap START", "wait", "tap OPEN", "wait", "advance 2000", "tap CLOSE", "wait", "value NEWS",
                            "tap STOP", "wait",
                            // The form begins anew, and both pages of the guest were saved.
                            "close", "wait", "press Life of a form", "wait", "value SECONDS", "value NEWS", //
                            "type NAME Ann", "wait", "value PHONE", "value CITY"};
    // The alert step prints "none" when no alert is open: the unchecked box is reported in RESULT
    // instead. Saving empties the fields, and in the reopened form the name Ann is enough to bring
    // back 123 and Seoul.
    QCOMPARE(drive(sample::gallery(), steps),
             QStringList({"3 s", "3 s", "Name 값을 입력하세요. | [확인]", "City 값을 입력하세요. | [확인]",
                          "Not saved yet", "none", "Please check the box first", "Saved", "", "",
                          "The child has closed", "0 s", "No child has closed yet", "123", "Seoul"}));
}

void tst_GalleryForms::motion()
{
    const plat::Bench bench;
    const auto file = [](const char *name) { return plat::Device::temporary() + '/' + name + ".png"; };
    // The form closes in the middle of the second flight.
    const QStringList steps{"wait",
                            "press Motion",
                            "wait",
                            "shot " + file("before"), //
                            "tap FLY",
                            "advance 600",
                            "shot " + file("during"),
                            "advance 2000",
                            "shot " + file("after"), //
                            "tap FLY",
                            "advance 600",
                            "close",
                            "wait",
                            "advance 2000",
                            "press Motion",
                            "wait",
                            "value CARD"};
    // The 2000 ms after the close would be time enough for the broken-off flight to end; the
    // reopened form must still answer.
    QCOMPARE(drive(sample::gallery(), steps), QStringList{"Motion"});
    // Cuts out 780 by 700 pixels, starting 100 down, so changes above don't count. If no pictures
    // were saved, both would be null images and equal, and the first check below would fail.
    const auto stage = [&](const char *name) { return QImage(file(name)).copy(0, 100, 780, 700); };
    QVERIFY(stage("during") != stage("before"));
    QVERIFY(stage("after") == stage("before"));
}

static const TestCase s_case = testCase<tst_GalleryForms>();
#include "tst_GalleryForms.moc"
