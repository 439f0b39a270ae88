/*
 * Shows book figures on a page and checks their shapes by pixel, their text by its view, and their
 * voice by tapping. Each test fills in a Page and then moves its form into a PicturePage, so all
 * changes to the figure must come before that move. The shape rows list points that must be red
 * and points that must not be, in the figure's own coordinates. The text rows vary the stored
 * versions instead.
 */
#include "../PicturePage.h"
#include "samples/widgets/EBookFigures.h"
#include "support/TestCase.h"
#include "widgets/ebook/figure/EBookFigure.h"
#include "widgets/ebook/rich/RichTextView.h"

#include <QTest>

using Figure = sample::EBookFigureAttrib;
using Points = QList<QPoint>;

namespace {

// A red figure of 100 by 100.
struct Page
{
    // The members below are set up before this body runs, in order of declaration: the form, the
    // widget in it, then its attributes. Declaring the form last would break that chain.
    Page()
    {
        figure.brushFill = true;
        figure.brushKey = form.gdi.add(sample::Brush{sample::argb(255, 0, 0)});
    }
    sample::Form form = PicturePage::described();
    sample::EBookFigure &widget = form.add<sample::EBookFigure>("W", {100, 100, 100, 100});
    Figure &figure = widget.attrib;
};

} // namespace

class tst_EBookFigure : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void shapes_data();
    void shapes();
    void textInEachVersion_data();
    void textInEachVersion();
    void tapStartsAndStopsSpeech();
};

void tst_EBookFigure::shapes_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<int>("angle");
    QTest::addColumn<QPoint>("point"); // the tip of a balloon, or the head and shaft of an arrow
    QTest::addColumn<Points>("inside");
    QTest::addColumn<Points>("outside");
    // Takes both lists before the point and the angle, so that these can be left out, but streams
    // the values in the order of the columns, which Qt Test relies on.
    const auto row = [](const char *name, int type, const Points &in, const Points &out, QPoint point = {},
                        int angle = 0) { QTest::newRow(name) << type << angle << point << in << out; };
    row("no outline", Figure::Square, {{1, 50}, {50, 1}}, {});
    row("round corners", Figure::RoundSquare, {{10, 10}, {2, 50}}, {{2, 2}, {97, 97}});
    // An upright triangle would leave (4, 8) bare. Turned by 90 degrees it points right, covers
    // that point, and at x = 90 is too narrow to reach y = 92.
    row("a triangle, turned clockwise", Figure::Triangle, {{4, 8}, {90, 50}}, {{90, 92}}, {}, 90);
    row("pentagon", Figure::Pentagon, {{50, 4}, {4, 37}, {22, 97}}, {{10, 10}, {10, 95}});
    row("star", Figure::Star, {{50, 8}, {8, 40}, {92, 40}, {23, 93}}, {{30, 25}, {70, 25}, {50, 90}, {85, 65}});
    row("cross", Figure::Cross, {{30, 3}, {3, 30}}, {{20, 20}, {80, 80}});
    // With (60, 30) the shaft starts at y = 30 and the head at x = 60: (50, 20) is above the
    // shaft, (63, 10) is in the wide part of the head, and (90, 20) is beyond its taper.
    row("right arrow", Figure::ArrowRight, {{3, 35}, {63, 10}, {95, 50}}, {{50, 20}, {90, 20}}, {60, 30});
    row("left arrow", Figure::ArrowLeft, {{97, 35}, {37, 10}}, {{50, 20}, {10, 20}}, {40, 30});
    // For a vertical arrow the numbers swap axes: x = 30 is the side of the shaft, y = 60 the
    // start of the head.
    row("down arrow", Figure::ArrowDown, {{35, 3}, {10, 63}}, {{20, 50}, {20, 90}}, {30, 60});
    row("arrow up and down", Figure::ArrowUpAndDown, {{15, 18}, {15, 82}}, {{20, 50}}, {30, 20});
    row("a negative head", Figure::ArrowRight, {{3, 5}}, {{60, 10}}, {-1, 30});
    row("tail at the top", Figure::SquareBalloon, {{26, -10}}, {{45, -10}, {-5, 25}}, {30, -40});
    row("tail at the left", Figure::RoundBalloon, {{-8, 29}}, {{25, -5}, {-8, 60}}, {-30, 40});
    row("tail of an oval", Figure::OvalBalloon, {{100, 100}}, {{100, 85}}, {140, 140});
    row("bubbles of a cloud", Figure::Cloud, {{50, 116}, {50, 150}}, {{50, 143}, {3, 3}}, {50, 150});
    row("free polygon", Figure::Free, {{80, 10}}, {{10, 80}});
    row("unknown type", 21, {}, {{50, 50}});
}

void tst_EBookFigure::shapes()
{
    QFETCH(int, type);
    QFETCH(int, angle);
    QFETCH(QPoint, point);
    QFETCH(Points, inside);
    QFETCH(Points, outside);
    Page page;
    page.figure.type = type;
    page.figure.angle = angle;
    page.figure.tip = page.figure.head = page.figure.shaft = point;
    page.figure.points = {{0, 0}, {100, 0}, {100, 100}};
    page.form.add<sample::EBookFigure>("NEXT", {0, 0, 10, 10});
    const PicturePage shown(std::move(page.form));
    QVERIFY(shown.find<EBookFigure>("NEXT")); // the reader has kept in step
    for (const QPoint at : inside + outside) {
        const QPointF onScreen = shown.view()->parentView()->map(at + QPoint(100, 100), nullptr);
        // One comparison serves both lists: a point from the first must be red, a point from the
        // second must not be.
        QVERIFY2((shown.bench.pixel(onScreen.x(), onScreen.y()) == Qt::red) == inside.contains(at),
                 qPrintable(QString("%1 %2").arg(at.x()).arg(at.y())));
    }
}

void tst_EBookFigure::textInEachVersion_data()
{
    QTest::addColumn<int>("book");
    QTest::addColumn<int>("atom");
    // Lower edge of the text view: 100 - 10 = 90 where the margins count, and 100 where the
    // version stores no text rectangle.
    QTest::addColumn<double>("bottom");
    QTest::newRow("newest") << 115 << 105 << 90.0;
    QTest::newRow("no flag and no XAML") << 100 << 105 << 90.0;
    QTest::newRow("no rectangle for the text") << 103 << 104 << 100.0;
}

void tst_EBookFigure::textInEachVersion()
{
    QFETCH(int, book);
    QFETCH(int, atom);
    QFETCH(double, bottom);
    Page page;
    page.form.versions["__CEBookAttrib"] = book;
    page.form.versions["__CAtom"] = atom;
    page.widget.textMargins = {10, 10, 10, 10};
    page.figure.rtf = sample::rtf("Bee", 10);
    page.figure.verticalAlign = 2;
    PicturePage shown(std::move(page.form));
    shown.widget().refreshControl();
    shown.bench.step();
    // The refresh must not leave a second text view beside the first.
    QCOMPARE(shown.all<RichTextView>().size(), 1);
    QCOMPARE(shown.all<RichTextView>().first()->frame().bottom(), bottom);
    QCOMPARE(shown.find<EBookFigure>("W")->ttsString().trimmed(), "Bee");
}

void tst_EBookFigure::tapStartsAndStopsSpeech()
{
    Page page;
    page.figure.rtf = sample::rtf("Bee", 10);
    page.figure.voice = sample::VoiceInfo::speech("A sentence that takes its time to be spoken to the end.");
    PicturePage shown(std::move(page.form));
    const EBookSoundManager &voice = shown.find<EBookFigure>("W")->soundManager();
    shown.bench.tap(shown.view()); // on the text
    QVERIFY(voice.isSpeaking());
    shown.bench.tap(shown.view(), {5, 5});
    QVERIFY(!voice.isSpeaking());
    shown.bench.tap(shown.view(), {5, 5});
    QVERIFY(voice.isSpeaking());
    shown.bench.step(20);
    QVERIFY(!voice.isSpeaking());
}

static const TestCase s_case = testCase<tst_EBookFigure>();
#include "tst_EBookFigure.moc"
