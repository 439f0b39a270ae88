/*
 * Checks typing and waves in the text of a square, and how letters are broken into lines. Stage
 * builds a form with one square and counts the starts and ends that an effect reports through its
 * callbacks. Its helpers move the time of the bench on and then read the labels inside the view,
 * so a test can state which letters are visible or raised at a given moment. Steps add up, so the
 * moment is the sum of the steps since the effect was played. Line breaking is tested alone,
 * without a form, on letters with made-up sizes.
 */
#include "engine/animation/effects/LetterLines.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Shapes.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"
#include "widgets/shape/ShapeClasses.h"
#include "widgets/shape/Square.h"

#include <QTest>

namespace {

// A rectangle of 202 x 102 points, whose letters have 200 x 100.
struct Stage
{
    explicit Stage(const QString &title, int alignment = 0, int lineAlignment = 0)
    {
        sample::Square written;
        written.rect = {20, 100, 202, 102};
        written.attrib.title = title;
        written.attrib.alignment = alignment;
        written.attrib.lineAlignment = lineAlignment;
        shape = form.add<Square>(written);
    }
    TextEffects::Run run(double speed, double delay, int count)
    {
        // The callbacks hold this, so the Stage must stay where it is while an effect can still
        // report.
        return {speed, delay, count, [this] { ++starts; }, [this] { ++ends; }};
    }
    QList<plat::Label *> labels() const { return viewsIn<plat::Label>(shape->getAtomView()); }
    template <class Test> QString lettersThat(Test test) const
    {
        QString text;
        for (const plat::Label *label : labels())
            text += test(*label) ? label->text() : "";
        return text;
    }
    QString typedAfter(double seconds)
    {
        form.bench.step(seconds);
        return lettersThat([](const plat::Label &label) { return !label.isHidden(); });
    }
    QString raisedAfter(double seconds)
    {
        form.bench.step(seconds);
        // y grows downwards, so a letter shown at a smaller y than that of its state is raised.
        return lettersThat(
            [](const plat::Label &label) { return label.shown().position.y() < label.state().position.y(); });
    }

    // Constructed before the body of the constructor runs, which adds the square to it.
    TestForm form;
    Square *shape;
    int starts = 0;
    int ends = 0;
};

} // namespace

// Typing and waves in the text of a shape.
class tst_ShapeLetters : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerShapeClasses(); }
    void lines_data();
    void lines();
    void places();
    void typing();
    void wave();
    void runs_data();
    void runs();
    void withoutLetters();
    void lettersOutliveTheControl();
    void newTextTakesTheirPlace();
};

void tst_ShapeLetters::lines_data()
{
    QTest::addColumn<QString>("text"); // letters are 10 wide, W is 50; a line has 30
    QTest::addColumn<int>("start");
    QTest::addColumn<QString>("lines"); // each with its width and height
    // Three letters fill the 30 exactly, so a line may be full to the last point.
    QTest::newRow("full") << "abcd" << 0 << "abc 30 8|d 10 8";
    // The space leaves the width as well: "ab " would be 30 wide, but the line tells 20.
    QTest::newRow("the space before a break goes") << "ab cd" << 0 << "ab 20 8|cd 20 8";
    // The break itself is in no line and adds no width. The empty line between two breaks is 0
    // high, the one after the last break 8.
    QTest::newRow("empty lines") << "a\n\nb\n" << 0 << "a 10 8| 0 0|b 10 8| 0 8";
    // W does not fit into 30 and still gets a line of its own, without an empty line before it.
    QTest::newRow("too wide for any line") << "WaW" << 0 << "W 50 8|a 10 8|W 50 8";
    // The start width counts on both lines: 5 + 20 is 25, c would make it 35, and the next line
    // has 5 + 10.
    QTest::newRow("a start width") << "abc" << 5 << "ab 25 8|c 15 8";
    // e and its accent are one letter of 10. Counted as two, the accent would no longer fit beside
    // "abe".
    QTest::newRow("a letter of several signs") << "abe\u0301d" << 0 << "abe\u0301 30 8|d 10 8";
}

void tst_ShapeLetters::lines()
{
    QFETCH(QString, text);
    QFETCH(int, start);
    QList<Letter> letters;
    for (const QString &letter : lettersOf(text))
        letters << Letter{letter, QSizeF(letter == "W" ? 50 : 10, 8), letter == "\n"};
    QStringList lines;
    for (const LetterLine &line : breakIntoLines(letters, 30, start)) {
        QString shown;
        // A line holds indexes into the letters, not their text.
        for (const int index : line.letters)
            shown += letters[index].text;
        lines << QString("%1 %2 %3").arg(shown).arg(line.width).arg(line.height);
    }
    QTEST(lines.join('|'), "lines");
}

void tst_ShapeLetters::places()
{
    Stage stage("ab\r\ncd", 2, 1);
    // The delay of 5 s keeps the letters at rest, so the frames read after 0.2 s are their real
    // places.
    stage.shape->playWaveAnimation(stage.run(0.1, 5, 1), 0, false);
    QCOMPARE(stage.typedAfter(0.2), "ab\rcd");
    // The break has a label of its own at index 2, so d comes at 4.
    const QRectF b = stage.labels()[1]->frame(), d = stage.labels()[4]->frame();
    QCOMPARE(b.right(), 200);
    QCOMPARE(d.right(), 200);
    QCOMPARE(b.bottom(), 50); // the gap between the lines does not count for the middle
    QCOMPARE(d.top(), 55);
}

void tst_ShapeLetters::typing()
{
    Stage stage("ABC");
    stage.shape->playTypingAnimation(stage.run(0.2, 1.7, 1)); // the delay counts as 1 s
    QCOMPARE(stage.typedAfter(0), "");
    QCOMPARE(stage.starts, 1);
    QCOMPARE(stage.shape->getContentString(false), "");
    // The letters come at 1, 1.2 and 1.4 s, and the end at 1.6 s, since the last letter also takes
    // its 0.2 s. The steps reach 0.95, 1.05, 1.55 and 1.65 s, close to both sides of these
    // moments.
    QCOMPARE(stage.typedAfter(0.95), "");
    QCOMPARE(stage.typedAfter(0.1), "A");
    QCOMPARE(stage.typedAfter(0.5), "ABC");
    QCOMPARE(stage.ends, 0);
    stage.form.bench.step(0.1);
    QCOMPARE(stage.ends, 1);

    stage.shape->playTypingAnimation(stage.run(0.2, 0, 1));
    QCOMPARE(stage.typedAfter(0.3), "AB");
    // Stopping keeps the letters typed so far and reports no end.
    stage.shape->stopTypingAnimation();
    QCOMPARE(stage.typedAfter(2), "AB");
    QCOMPARE(stage.ends, 1);
}

void tst_ShapeLetters::wave()
{
    Stage stage("ABC");
    stage.shape->playWaveAnimation(stage.run(0.05, 0, 1), 10, true);
    // Looks at 0.05, 0.15 and so on up to 0.55 s, when one letter is up at a time. With true the
    // wave runs back as well, so C is up twice in a row. The end comes between 0.55 and 0.65 s.
    QString order = stage.raisedAfter(0.05);
    for (int i = 1; i < 6; ++i)
        order += stage.raisedAfter(0.1);
    QCOMPARE(order, "ABCCBA");
    QCOMPARE(stage.ends, 0);
    QCOMPARE(stage.raisedAfter(0.1), "");
    QCOMPARE(stage.ends, 1);

    stage.shape->playWaveAnimation(stage.run(0.05, 0, 1), 10, false);
    QCOMPARE(stage.raisedAfter(0.05), "A");
    // Stopping puts the raised letter down and, as with typing, reports no end.
    stage.shape->stopWaveAnimation();
    QCOMPARE(stage.raisedAfter(0.1), "");
    stage.form.bench.step(1);
    QCOMPARE(stage.ends, 1);
}

void tst_ShapeLetters::runs_data()
{
    QTest::addColumn<bool>("isWave");
    QTest::addColumn<int>("count");
    QTest::addColumn<double>("end"); // 0: never
    // The delay is waited for in both rounds: 2 * (1 + 2 letters * 0.2) gives 2.8 s.
    QTest::newRow("typing twice") << false << 2 << 2 * (1 + 0.4);
    QTest::newRow("two waves") << true << 2 << 2 * (1 + 0.5);
    QTest::newRow("endless") << false << 0 << 0.0;
    QTest::newRow("below 0") << true << -1 << 0.0;
}

void tst_ShapeLetters::runs()
{
    QFETCH(bool, isWave);
    QFETCH(int, count);
    QFETCH(double, end);
    Stage stage("AB");
    const TextEffects::Run run = stage.run(0.2, 1, count);
    isWave ? stage.shape->playWaveAnimation(run, 5, false) : stage.shape->playTypingAnimation(run);
    // Stops 0.05 s short of the end, at 2.75 s for typing twice, and the next step goes 0.05 s
    // past it. Endless runs get 10 s to show that no end comes.
    stage.form.bench.step(end > 0 ? end - 0.05 : 10);
    QCOMPARE(stage.ends, 0);
    stage.form.bench.step(0.1);
    QCOMPARE(stage.ends, end > 0 ? 1 : 0);
    // The start is reported once for the whole run, not for each round.
    QCOMPARE(stage.starts, 1);
}

void tst_ShapeLetters::withoutLetters()
{
    Stage stage("");
    stage.shape->playTypingAnimation(stage.run(0.2, 1, 1));
    // Without letters typing ends within the call: no step was made, and the delay of 1 s was not
    // waited for.
    QCOMPARE(stage.ends, 1);
    stage.shape->playWaveAnimation(stage.run(0.2, 0, 1), 5, true);
    stage.form.bench.step(0.6);
    QCOMPARE(stage.ends, 2);
    // An endless run whose rounds take no time. The step has to return all the same.
    stage.shape->playTypingAnimation(stage.run(0, 0, 0));
    stage.form.bench.step(1); // time still passes
}

void tst_ShapeLetters::lettersOutliveTheControl()
{
    Stage stage("AB");
    stage.shape->playWaveAnimation(stage.run(0.2, 0, 1), 5, false);
    stage.form.bench.step(0.6);
    // A change of size after the wave must neither remove the letters nor report a second end.
    stage.shape->setProperty(300, {}, 250); // width
    QCOMPARE(stage.typedAfter(1), "AB");
    QCOMPARE(stage.ends, 1);
}

void tst_ShapeLetters::newTextTakesTheirPlace()
{
    Stage stage("AB");
    stage.shape->playTypingAnimation(stage.run(0.2, 0, 1));
    QCOMPARE(stage.typedAfter(1), "AB");
    stage.shape->setProperty(203, {}, QString("CDE")); // value
    // The labels of the old text no longer show, although no new effect has been started.
    QCOMPARE(stage.typedAfter(0.1), "");
    stage.shape->playTypingAnimation(stage.run(0.2, 0, 1));
    QCOMPARE(stage.typedAfter(2), "CDE");
    QCOMPARE(stage.ends, 2);
}

static const TestCase s_case = testCase<tst_ShapeLetters>();
#include "tst_ShapeLetters.moc"
