/*
 * Builds small trees of views on a Bench and checks their geometry, the order of work within a
 * frame, and the pixels that come out. A test sets views up, lets a frame pass with
 * Screen::update() or a step of the clock where that matters, and reads a point with bench.pixel()
 * or a larger part with Screen::picture(). Sizes and places are in points, and such a picture
 * holds two pixels for each. Noted serves where the calls themselves matter: it writes its placing
 * and refreshing into a list that the views of a test share.
 */
#include "platform/controls/Label.h"
#include "platform/core/Clock.h"
#include "platform/drawing/Drawing.h"
#include "platform/drawing/Outline.h"
#include "platform/view/HostView.h"
#include "platform/view/Renderer.h"
#include "platform/view/View.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QPainter>
#include <QTest>
#include <QWidget>

using plat::Bench;
using plat::Clock;
using plat::Curve;
using plat::Keep;
using plat::Key;
using plat::Pose;
using plat::Screen;
using plat::View;

namespace {

// Notes in which order views are placed and refreshed.
class Noted : public View
{
public:
    Noted(const QRectF &frame, const QString &name, QStringList &notes) : View(frame), m_strName(name), m_notes(notes)
    {}
    std::function<void()> onRefresh;
    QRectF part;
    void layout() override { m_notes << m_strName + " placed"; }
    void refresh(const QRectF &dirty) override
    {
        m_notes << m_strName + " refreshed";
        part = dirty;
        if (onRefresh)
            onRefresh();
    }

private:
    QString m_strName;
    QStringList &m_notes;
};

} // namespace

// The tree of views, their geometry, their frames and what is seen of them.
class tst_View : public QObject
{
    Q_OBJECT

private slots:
    void setFrameUnderAPose_data();
    void setFrameUnderAPose();
    void pointsAreMappedAsShown();
    void aFramePlacesThenRefreshesParentsFirst();
    void aViewIsRefreshedOnceAFrame();
    void aHiddenViewKeepsItsMark();
    void siblingsAreDrawnByDepth();
    void neighboursMeetWithoutASeam();
    void aMaskUncoversWhatItCovers();
    void aHalfTransparentViewBlendsAsOnePicture();
    void aWideningViewIsWipedIn();
    void perspectiveMakesFarThingsSmall();
    void aShadowFollowsWhatIsInside();
    void aShadowGrowsByPartsOfAPoint();
    void anEndlessViewHasItsShadow();
    void roundedCornersCutWhatIsInside();
    void lettersLookTheSameInRoundedCorners();
    void copiedCurvesLookLikePaintedOnes();
    void cornersLargerThanTheView();
    void aPictureCoversWhatIsScrolledAway();
    void guardedViewsShowOnTheScreenAlone();
    void endlessWidgetsAreCut();
    void removingTwiceIsHarmless();
};

void tst_View::setFrameUnderAPose_data()
{
    QTest::addColumn<Pose>("pose");
    // The frame asked for is 100 by 50 in each row, and size is what the bounds must become: at
    // scale 2 they are halved, and under a quarter turn width and height change places. A negative
    // scale mirrors but leaves the size alone.
    QTest::addColumn<QSizeF>("size");
    QTest::newRow("plain") << Pose{} << QSizeF(100, 50);
    QTest::newRow("scaled") << Pose{.scaleX = 2, .scaleY = 2} << QSizeF(50, 25);
    QTest::newRow("a quarter turn") << Pose{.turnZ = M_PI / 2} << QSizeF(50, 100);
    QTest::newRow("mirrored and moved") << Pose{.scaleX = -1, .x = 30} << QSizeF(100, 50);
}

void tst_View::setFrameUnderAPose()
{
    QFETCH(Pose, pose);
    QFETCH(QSizeF, size);
    View view({0, 0, 10, 10});
    view.setPose(pose);
    // Works backwards through the pose, which is set first: bounds and position change so that the
    // turned or scaled view fills this rectangle. The move by 30 in the last row is made up for as
    // well.
    view.setFrame({20, 30, 100, 50});
    QCOMPARE(view.bounds().size(), size);
    QCOMPARE(view.frame(), QRectF(20, 30, 100, 50));
}

void tst_View::pointsAreMappedAsShown()
{
    Bench bench;
    View *page = bench.screen().add<View>(QRectF(0, 100, 390, 600));
    page->setAnchor({0, 0});
    page->setPosition({0, 100});
    page->setPose({.scaleX = 2, .scaleY = 2});
    page->setBounds({0, 50, 390, 600}); // scrolled
    // (10, 60) less the scrolled 50 is (10, 10), doubled (20, 20), and with the page at y = 100 it
    // shows at (20, 120). (30, 130) is then (5, 5) inside the field.
    View *field = page->add<View>(QRectF(10, 60, 100, 20));
    QCOMPARE(field->map({0, 0}, nullptr), QPointF(20, 120));
    QCOMPARE(bench.screen().map({20, 120}, field), QPointF(0, 0));
    QCOMPARE(bench.screen().hit({30, 130}), field);
}

void tst_View::aFramePlacesThenRefreshesParentsFirst()
{
    Bench bench;
    QStringList notes;
    auto *form = bench.screen().add<Noted>(QRectF(0, 0, 300, 300), "form", notes);
    form->add<Noted>(QRectF(0, 0, 10, 10), "field", notes);
    // The label comes in after the placing is done. It is still placed in this frame, before any
    // further refresh, and takes its turn after the field.
    form->onRefresh = [&] { form->add<Noted>(QRectF(0, 0, 10, 10), "label", notes); };
    Screen::update();
    QCOMPARE(notes, QStringList({"form placed", "field placed", "form refreshed", "label placed", "field refreshed",
                                 "label refreshed"}));
}

void tst_View::aViewIsRefreshedOnceAFrame()
{
    Bench bench;
    QStringList notes;
    auto *first = bench.screen().add<Noted>(QRectF(0, 0, 10, 10), "first", notes);
    auto *second = bench.screen().add<Noted>(QRectF(0, 0, 10, 10), "second", notes);
    first->onRefresh = [&] { first->redraw(); }; // dropped, or it would go on for ever
    Clock::step(1);
    QCOMPARE(notes.count("first refreshed"), 1);

    second->onRefresh = [&] { first->redraw(); }; // waits for the next frame
    // Two marks before a frame join into the rectangle around both: x from 1 to 7 and y from 1 to
    // 3, which is (1, 1, 6, 2).
    first->redraw({1, 1, 2, 2});
    first->redraw({5, 1, 2, 2});
    second->redraw();
    // first is refreshed, then second marks it anew. That mark waits for the next frame, and as
    // second is not marked again, the count rests at 3.
    Screen::update();
    QCOMPARE(notes.count("first refreshed"), 2);
    QCOMPARE(first->part, QRectF(1, 1, 6, 2));
    Clock::step(0.01);
    QCOMPARE(notes.count("first refreshed"), 3);
    Clock::step(1);
    QCOMPARE(notes.count("first refreshed"), 3);
}

void tst_View::aHiddenViewKeepsItsMark()
{
    Bench bench;
    QStringList notes;
    View *panel = bench.screen().add<View>(QRectF(0, 0, 100, 100));
    panel->add<Noted>(QRectF(0, 0, 10, 10), "field", notes);
    panel->setHidden(true);
    Clock::step(1);
    QCOMPARE(notes.count("field refreshed"), 0);
    // The mark from its making has waited, so showing the panel is enough and no redraw() is
    // needed.
    panel->setHidden(false);
    Clock::step(0);
    QCOMPARE(notes.count("field refreshed"), 1);
}

void tst_View::siblingsAreDrawnByDepth()
{
    Bench bench;
    View *red = bench.screen().add<View>(QRectF(0, 0, 50, 50));
    red->setBackground(Qt::red);
    View *blue = bench.screen().add<View>(QRectF(0, 0, 50, 50));
    blue->setBackground(Qt::blue);
    QCOMPARE(bench.pixel(10, 10), QColor(Qt::blue));
    // Depth changes what is drawn and hit on top, while views() keeps the order of adding: blue
    // stays at the back of the list.
    red->setDepth(1);
    QCOMPARE(bench.pixel(10, 10), QColor(Qt::red));
    QCOMPARE(bench.screen().hit({10, 10}), red);
    QCOMPARE(bench.screen().views().back(), blue);
}

void tst_View::neighboursMeetWithoutASeam()
{
    const Bench bench;
    QImage image(20, 100, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    View page({0, 0, 10, 70});
    page.add<View>(QRectF(0, 0, 10, 47))->setBackground(Qt::blue);
    page.add<View>(QRectF(0, 47, 10, 23))->setBackground(Qt::blue);
    QPainter painter(&image);
    painter.scale(1.3, 1.3); // a window that was made larger
    // The border between the two lies at 47 * 1.3 = 61.1, within a row of pixels. Smoothing both
    // edges there would let the white through. 70 * 1.3 = 91 is the number of rows to check.
    plat::Renderer(painter).draw(page);
    painter.end();
    for (int y = 0; y < 91; ++y)
        QCOMPARE(image.pixelColor(5, y), QColor(Qt::blue));
}

void tst_View::aMaskUncoversWhatItCovers()
{
    Bench bench;
    View *view = bench.screen().add<View>(QRectF(10, 50, 100, 100));
    view->setBackground(Qt::red);
    auto mask = std::make_unique<View>(QRectF(0, 0, 100, 100));
    mask->setBackground(Qt::white);
    view->setMask(std::move(mask));
    // The position is that of the mask's middle. At 0.5 seconds it is 0, so the mask covers the
    // left half of the view, x from 10 to 60 on the screen. Its own white is not seen.
    view->mask()->animate("wipe", {.key = Key::PositionX, .from = -50, .to = 50, .duration = 1, .keep = Keep::End});
    Clock::step(0.5);
    QCOMPARE(bench.pixel(30, 100), QColor(Qt::red));
    QCOMPARE(bench.pixel(90, 100), QColor(Qt::white));
    Clock::step(1);
    QCOMPARE(bench.pixel(90, 100), QColor(Qt::red));
}

void tst_View::aHalfTransparentViewBlendsAsOnePicture()
{
    Bench bench;
    View *panel = bench.screen().add<View>(QRectF(0, 0, 50, 50));
    panel->setBackground(Qt::black);
    View *label = panel->add<View>(QRectF(40, 0, 50, 50)); // sticks out
    label->setBackground(Qt::blue);
    panel->setAlpha(0.5);
    // Faded one by one, the black would leave 128 and the blue over it 191. Faded as one picture
    // the blue channel stays 255 and red is 128.
    for (const int x : {45, 80}) { // the black below the blue does not shine through
        const QColor colour = bench.pixel(x, 10);
        QVERIFY(qAbs(colour.red() - 128) < 2);
        QCOMPARE(colour.blue(), 255);
    }
    label->setBackground(Qt::red); // the kept picture is no longer right
    QCOMPARE(bench.pixel(45, 10).red(), 255);
}

void tst_View::aWideningViewIsWipedIn()
{
    class Striped : public View
    {
    public:
        using View::View;
        void paint(QPainter &painter) override { painter.fillRect(0, 0, 100, 20, Qt::green); }
    };
    Bench bench;
    auto *view = bench.screen().add<Striped>(QRectF(0, 0, 0, 20));
    plat::animate({1, 0, Curve::Linear}, [&] { view->setFrame({0, 0, 100, 20}); });
    Clock::step(0.5);
    QCOMPARE(bench.pixel(30, 10), QColor(Qt::green));
    QCOMPARE(bench.pixel(70, 10), QColor(Qt::white));
}

void tst_View::perspectiveMakesFarThingsSmall()
{
    Bench bench;
    View *box = bench.screen().add<View>(QRectF(0, 0, 390, 800));
    box->setPerspective(2000);
    View *page = box->add<View>(QRectF(0, 300, 390, 200));
    page->setBackground(Qt::blue);
    page->setPose({.z = -2000}); // twice as far from the eye
    // 2000 / (2000 + 2000) = 0.5, taken towards the middle of the box at (195, 400): the left edge
    // goes to 195 - 97.5 and the top to 400 - 50.
    QCOMPARE(page->map({0, 0}, nullptr), QPointF(97.5, 350));
    QCOMPARE(bench.pixel(90, 400), QColor(Qt::white));
    QCOMPARE(bench.pixel(105, 400), QColor(Qt::blue));
    page->setPose({.turnY = -M_PI / 4}); // the left edge goes away, the right one comes nearer
    QVERIFY(page->map({0, 200}, nullptr).y() < 500);
    QVERIFY(page->map({390, 200}, nullptr).y() > 500);
}

void tst_View::aShadowFollowsWhatIsInside()
{
    Bench bench;
    View *group = bench.screen().add<View>(QRectF(20, 20, 100, 100));
    group->setShadow(1, {20, 0}, 0);
    QCOMPARE(bench.pixel(130, 50), QColor(Qt::white)); // an empty view has no shadow
    View *label = group->add<View>(QRectF(80, 20, 20, 20));
    label->setBackground(Qt::red);
    // The label covers x from 100 to 120 and y from 40 to 60 on the screen, and its shadow lies 20
    // further right, around (130, 50).
    QCOMPARE(bench.pixel(130, 50), QColor(Qt::black));
    label->setFrame({80, 60, 20, 20});
    QCOMPARE(bench.pixel(130, 50), QColor(Qt::white));
    QCOMPARE(bench.pixel(130, 90), QColor(Qt::black));

    // The shadow lies below the whole view, also while the view fades.
    group->setBackground(Qt::white);
    group->setAlpha(0.5);
    // A shadow showing through the half-transparent white would make this point grey.
    QCOMPARE(bench.pixel(60, 50), QColor(Qt::white));
}

void tst_View::aShadowGrowsByPartsOfAPoint()
{
    Bench bench;
    View *card = bench.screen().add<View>(QRectF(10, 10, 40.1, 40));
    card->setBackground(Qt::red);
    card->setShadow(1, {20, 0}, 1);
    const int before = bench.pixel(70, 30).red();
    card->setFrame({10, 10, 40.9, 40});
    QVERIFY(bench.pixel(70, 30).red() < before - 20);
}

void tst_View::anEndlessViewHasItsShadow()
{
    Bench bench;
    View *bar = bench.screen().add<View>(QRectF(-1000, 10, 2000, 40));
    bar->setBackground(Qt::red);
    bar->setShadow(1, {0, 20}, 5);
    const QColor seam = bench.pixel(100, 69);
    QVERIFY(seam.red() > 30 && seam.red() < 220);
    // At 50 million points the shadow could hardly be kept as one picture of the whole width; the
    // part on the screen must still look the same as before.
    bar->setFrame({-1000, 10, 5e7, 40});
    QCOMPARE(bench.pixel(100, 69), seam);
    QCOMPARE(bench.pixel(100, 60), QColor(Qt::black));
}

void tst_View::roundedCornersCutWhatIsInside()
{
    Bench bench;
    View *frame = bench.screen().add<View>(QRectF(20, 20, 100, 100));
    frame->setCorner(50);
    View *picture = frame->add<View>(QRectF(-10, -10, 120, 120));
    picture->setBackground(Qt::blue);
    // The corner makes a circle of radius 50 around (70, 70). (25, 25) is about 64 away, outside
    // it, and the child shows there until clipping is on.
    QCOMPARE(bench.pixel(25, 25), QColor(Qt::blue));
    frame->setClips(true);
    QCOMPARE(bench.pixel(25, 25), QColor(Qt::white));
    QCOMPARE(bench.pixel(70, 70), QColor(Qt::blue));
    QSet<QRgb> edge;
    for (int x = 20; x < 60; ++x)
        edge << bench.pixel(x, 30).rgb();
    QVERIFY(edge.size() > 2); // smooth
}

void tst_View::lettersLookTheSameInRoundedCorners()
{
    Bench bench;
    View *frame = bench.screen().add<View>(QRectF(20, 20, 200, 60));
    frame->setBackground(Qt::white);
    frame->setClips(true);
    frame->add<plat::Label>(QRectF(20, 10, 160, 40), "Letters");
    // Exactly the label's place, well inside the corners of 5 points, so rounding must not change
    // a single pixel here.
    const QRectF letters(40, 30, 160, 40);
    const QImage square = Screen::picture(nullptr, letters);
    frame->setCorner(5);
    QCOMPARE(Screen::picture(nullptr, letters), square);
}

// Each look differs from the one before in one thing, so that one which is taken for another shows.
void tst_View::copiedCurvesLookLikePaintedOnes()
{
    struct Look
    {
        double scale;
        plat::Outline outline;
        double line;
        QColor colour;
    };
    const Look looks[] = {
        {1, {{5, 5, 60, 20}, 5}, 1, Qt::red},         {1, {{9, 7, 60, 20}, 5}, 1, Qt::red},
        {1, {{9, 7, 60, 20}, 5}, 1, Qt::blue},        {1, {{9, 7, 60, 20}, 5}, 3, Qt::blue},
        {1, {{9, 7, 60, 20}, 14}, 3, Qt::blue},       {2, {{9, 7, 60, 20}, 14}, 3, Qt::blue},
        {2, {{9, 7, 60.3, 20}, 14}, 3, Qt::blue},     {2, {{9, 7, 60.3, 20.3}, 14}, 3, Qt::blue},
        {2, {{9.2, 7, 60.3, 20.3}, 14}, 3, Qt::blue}, {1.5, {{8, 6, 60, 21}, 0}, 1, Qt::blue},
    };
    for (const auto &[scale, outline, line, colour] : looks) {
        const auto picture = [&](const std::function<void(QPainter &)> &paint) {
            return plat::drawn({80, 40}, paint, scale, true);
        };
        const QImage copied = picture([&](QPainter &painter) { outline.stroke(painter, line, colour); });
        const QImage painted = picture([&](QPainter &painter) {
            painter.setPen(QPen(colour, line, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
            const double half = line / 2, radius = std::max(0.0, outline.corner - half);
            painter.drawRoundedRect(outline.bounds.adjusted(half, half, -half, -half), radius, radius);
        });
        for (qsizetype i = 0; i < painted.sizeInBytes(); ++i)
            QVERIFY(qAbs(copied.constBits()[i] - painted.constBits()[i]) <= 2); // rounded once more
    }
}

void tst_View::cornersLargerThanTheView()
{
    plat::Bench bench;
    auto *view = bench.screen().add<plat::View>(QRectF(10, 10, 40, 40));
    view->setBackground(Qt::red);
    view->setBorder(1, Qt::black);
    // With sides of 40 a radius of 20 is already a full circle. Anything larger has to look like
    // one: filled in the middle, cut at (11, 11).
    view->setCorner(771'774'976);
    bench.step();
    QCOMPARE(bench.pixel(30, 30), QColor(Qt::red));
    QVERIFY(bench.pixel(11, 11) != QColor(Qt::red));
}

void tst_View::aPictureCoversWhatIsScrolledAway()
{
    Bench bench;
    View *list = bench.screen().add<View>(QRectF(0, 0, 100, 50));
    list->setClips(true);
    list->setBackground(Qt::yellow);
    list->add<View>(QRectF(0, 180, 100, 20))->setBackground(Qt::red);
    const QImage all = Screen::picture(list, {0, 0, 100, 200});
    QCOMPARE(all.size(), QSize(200, 400)); // two pixels a point
    // Pixel (100, 300) is point (50, 150), far below the 50 points of the list, and yet has its
    // background; (100, 380) is point (50, 190), on the red view.
    QCOMPARE(all.pixelColor(100, 300), QColor(Qt::yellow));
    QCOMPARE(all.pixelColor(100, 380), QColor(Qt::red));
}

void tst_View::guardedViewsShowOnTheScreenAlone()
{
    Bench bench;
    View *fading = bench.screen().add<View>(QRectF(0, 0, 100, 100)); // is kept as a picture
    fading->setAlpha(0.5);
    View *secret = fading->add<View>(QRectF(0, 0, 50, 50));
    secret->setBackground(Qt::black);
    secret->setGuarded(true);
    const auto onScreen = [&] {
        QImage image(100, 100, QImage::Format_ARGB32_Premultiplied);
        QPainter painter(&image);
        plat::Renderer(painter).draw(bench.screen());
        return image.pixelColor(25, 25);
    };
    // Goes round twice, so that a picture of the fading view kept from one way of drawing must not
    // turn up in the other.
    for (int i = 0; i < 2; ++i) {
        QVERIFY(onScreen().red() < 130);
        QCOMPARE(bench.pixel(25, 25), QColor(Qt::white));
    }
    QCOMPARE(Screen::picture(secret).pixelColor(25, 25).alpha(), 0);
}

// A web page that a script makes endless must not fill the memory.
void tst_View::endlessWidgetsAreCut()
{
    Bench bench;
    auto *page = new QWidget;
    View *host = bench.screen().add<plat::HostView>(page);
    const auto sizeFor = [&](double width, double height) {
        host->setFrame({0, 0, width, height});
        Screen::update();
        return page->size();
    };
    QCOMPARE(sizeFor(390, 90'000), QSize(390, 90'000));
    // The width stops at 4'000, and the limit on the height depends on it: 390 * 90'000 is 35.1
    // million and passes, while at full width 10'000 rows are left, 40 million in all.
    QCOMPARE(sizeFor(2e9, 60), QSize(4'000, 60));
    QCOMPARE(sizeFor(2e9, 2e9), QSize(4'000, 10'000));
}

void tst_View::removingTwiceIsHarmless()
{
    Bench bench;
    View *panel = bench.screen().add<View>();
    const QPointer<View> button = panel->add<View>();
    button->remove();
    button->remove();
    panel->remove();
    // A removed view lives on until the next frame, so the second remove() still had an object to
    // work on.
    QVERIFY(button);
    Screen::update();
    QVERIFY(!button);
    QVERIFY(bench.screen().views().empty());
}

static const TestCase s_case = testCase<tst_View>();

#include "tst_View.moc"
