#include "Drive.h"
#include "samples/menu/Gallery.h"
#include "support/TestCase.h"

#include <QTest>

// What buttons do on their own, and formulas that read each other, in the hands of a user.
class tst_GalleryForms : public QObject
{
    Q_OBJECT

private slots:
    void buttons();
    void formulas();
};

void tst_GalleryForms::buttons()
{
    const plat::Bench bench;
    QStringList steps{"wait", "press Buttons", "wait"};
    QStringList expected;
    // Waits until the keyboard is away.
    const auto type = [&](const QString &name, const QString &text) { steps << "type " + name + ' ' + text << "wait"; };
    const auto tap = [&](const QString &name) { steps << "tap " + name << "wait"; };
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
    answer(0, "NO 값을 입력하세요. | [예]");
    type("NO", "2");
    type("TEXT", "Two");
    tap("SAVE");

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
    type("NO", "3");
    expect("TEXT", "Last");
    tap("CLOSE");
    answer(1, "Close the notes? | [예] [아니요]");
    tap("CLOSE_NOW");
    steps << "press Formulas"
          << "wait";
    QCOMPARE(drive(sample::gallery(), steps), expected);
}

void tst_GalleryForms::formulas()
{
    const plat::Bench bench;
    const QStringList values{"value NET", "value TAX", "value TOTAL", "value ADVICE"};
    const QStringList steps = QStringList{"wait", "press Formulas", "wait", "type PRICE 12.5", "type PIECES 3"} +
                              values + QStringList{"type PIECES 80"} + values;
    QCOMPARE(drive(sample::gallery(), steps), QStringList({"37.50", "3.75", "41.25", "Postage is added", "1000.00",
                                                           "100.00", "1100.00", "Free of postage"}));
}

static const TestCase s_case = testCase<tst_GalleryForms>();
#include "tst_GalleryForms.moc"
