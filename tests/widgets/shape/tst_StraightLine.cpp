/*
 * Checks how straight lines get their place, thickness, direction and dashes from a stored
 * rectangle and a pen. formWith describes a form with one line called LINE and a blue pen 3 wide,
 * and a test moves it into a TestForm. The form is opened before the line is looked up by name,
 * and the bench takes a step before pixels are compared. VHLine is tried level and upright,
 * FreeLine along both diagonals of its rectangle.
 */
#include "engine/widget/BoundsStatus.h"
#include "engine/widget/Growth.h"
#include "foundation/containers/CObArray.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Decorations.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/shape/FreeLine.h"
#include "widgets/shape/ShapeClasses.h"
#include "widgets/shape/VHLine.h"

#include <QTest>

namespace {

template <class Line> sample::Form formWith(const QRect &rect)
{
    sample::Form form("Test");
    // The line refers to its pen by a key, so both go into the same form.
    form.add<Line>("LINE", rect).attrib.penKey = form.gdi.add(sample::Pen{sample::argb(0, 0, 255), 0, 3});
    return form;
}

} // namespace

class tst_StraightLine : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerShapeClasses(); }
    void isAsThickAsItsPen_data();
    void isAsThickAsItsPen();
    void growsWithAnotherWidget();
    void fallsOrRises_data();
    void fallsOrRises();
    void dashes();
    void onlyPlainLinesTellTheirPlace();
};

void tst_StraightLine::isAsThickAsItsPen_data()
{
    QTest::addColumn<QRect>("stored");
    QTest::addColumn<QRectF>("thin");
    QTest::addColumn<QRectF>("thickAndMoved");
    // The side stored as 0 takes the width of the pen, first 3 and then 5. The other side keeps
    // its length.
    QTest::newRow("level") << QRect(20, 100, 100, 0) << QRectF(20, 100, 100, 3) << QRectF(30, 110, 100, 5);
    QTest::newRow("upright") << QRect(20, 100, 0, 80) << QRectF(20, 100, 3, 80) << QRectF(30, 110, 5, 80);
    // With neither side 0 the frame ignores the pen, and no blue is expected at the points looked
    // at.
    QTest::newRow("neither") << QRect(20, 100, 40, 80) << QRectF(20, 100, 40, 80) << QRectF(30, 110, 40, 80);
}

void tst_StraightLine::isAsThickAsItsPen()
{
    QFETCH(QRect, stored);
    TestForm form(formWith<sample::VHLine>(stored));
    form.open();
    auto *line = form.find<VHLine>("LINE");
    form.bench.step();
    QTEST(line->getAtomView()->frame(), "thin");
    // isEmpty() is true when a side is 0, so one comparison expects blue for level and upright
    // lines and its absence for the third row.
    QCOMPARE(form.bench.pixel(21, 101) == QColor(Qt::blue), stored.isEmpty());

    line->setProperty(429, {}, 5);
    if (stored.width() == 0)
        line->setProperty(300, {}, 50); // does not make an upright line wide
    VariantX none;
    // Moves by the two arguments, not to them: (20, 100) becomes (30, 110).
    line->action(306, CVarArrayX::arguments({10, 10}), none);
    form.bench.step();
    QTEST(line->getAtomView()->frame(), "thickAndMoved");
    // bottomRight() of a QRect is the last pixel inside: a frame at (30, 110) of 100 x 5 gives
    // (129, 114).
    const QPoint corner = line->getAtomView()->frame().toRect().bottomRight();
    for (const QPoint point : {QPoint(30, 110), corner}) // the stroke fills the view
        QCOMPARE(form.bench.pixel(point.x(), point.y()) == QColor(Qt::blue), stored.isEmpty());
}

void tst_StraightLine::growsWithAnotherWidget()
{
    sample::Form described = formWith<sample::VHLine>({20, 100, 0, 40});
    described.add<sample::FreeLine>("OTHER", {50, 100, 40, 40});
    TestForm form(std::move(described));
    form.open();
    const auto follower = std::make_shared<BoundsStatus>(); // grows along
    follower->setProperVar("LINE");
    CObArray followers;
    followers.add(follower);
    // The line reaches from 100 to 140 and has to grow by the same 100 as the other widget. It
    // then ends at 240, between the two pixels checked below.
    growBy(*form.find<CAtom>("OTHER"), followers, 100);
    form.bench.step();
    QCOMPARE(form.bench.pixel(21, 235), QColor(Qt::blue));
    QCOMPARE(form.bench.pixel(21, 245), QColor(Qt::white));
}

void tst_StraightLine::fallsOrRises_data()
{
    QTest::addColumn<QRect>("stored");
    QTest::addColumn<QPoint>("on");
    QTest::addColumn<QPoint>("beside");
    QTest::newRow("falls") << QRect(20, 100, 100, 100) << QPoint(40, 120) << QPoint(40, 180);
    // The negative height keeps the direction: the line starts at y = 200 and climbs to 100, so at
    // x = 40 it is at 180. The falling line is at 120 there, which is why the two rows swap their
    // points.
    QTest::newRow("rises") << QRect(20, 200, 100, -100) << QPoint(40, 180) << QPoint(40, 120);
}

void tst_StraightLine::fallsOrRises()
{
    QFETCH(QRect, stored);
    QFETCH(QPoint, on);
    QFETCH(QPoint, beside);
    TestForm form(formWith<sample::FreeLine>(stored));
    form.open();
    form.bench.step();
    QCOMPARE(form.bench.pixel(on.x(), on.y()), QColor(Qt::blue));
    QCOMPARE(form.bench.pixel(beside.x(), beside.y()), QColor(Qt::white));

    // Hiding has to clear the stroke itself, so the point that was blue is looked at again.
    form.find<FreeLine>("LINE")->setProperty(286, {}, true); // hidden
    form.bench.step();
    QCOMPARE(form.bench.pixel(on.x(), on.y()), QColor(Qt::white));
}

void tst_StraightLine::dashes()
{
    TestForm form(formWith<sample::VHLine>({20, 100, 100, 0}));
    form.open();
    form.find<VHLine>("LINE")->setProperty(428, {}, 1183);
    form.bench.step();
    // 6 points from the start lie in a dash, 14 points in a gap.
    QCOMPARE(form.bench.pixel(26, 101), QColor(Qt::blue));
    QCOMPARE(form.bench.pixel(34, 101), QColor(Qt::white));
}

void tst_StraightLine::onlyPlainLinesTellTheirPlace()
{
    TestForm form;
    auto *plain = form.add<VHLine>();
    const CVarArrayX edge = CVarArrayX::arguments({0});
    VariantX value;
    QCOMPARE(plain->getProperty(8, edge, value), ScriptResult::Done);
    // Reading and writing are served separately: this member cannot be written on a VHLine, and a
    // FreeLine does not even let it be read.
    QCOMPARE(plain->setProperty(251, edge, 5), ScriptResult::NotServed);
    QCOMPARE(form.add<FreeLine>()->getProperty(251, edge, value), ScriptResult::NotServed);
}

static const TestCase s_case = testCase<tst_StraightLine>();
#include "tst_StraightLine.moc"
