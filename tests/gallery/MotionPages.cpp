/*
 * Shows animations of single properties, timing curves, motion along a path, changes in a block
 * and a moving mask. swing() builds an endless animation that keys(), curves() and masks() start
 * on their views under a name. paths() describes its own, and blocks() lets plat::animate() follow
 * the changes made inside a function. The delays in motionPages() choose the moment of the motion
 * at which each picture is taken.
 */
#include "gallery/Page.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/drawing/Colours.h"

#include <QPainterPath>

namespace {

constexpr double ball = 40;

plat::View *addBall(plat::View &room, QPointF at)
{
    auto *view = room.add(QRectF(at, QSizeF(ball, ball)));
    view->setBackground(plat::Colours::accent);
    view->setCorner(ball / 2);
    return view;
}

// An endless motion, there and back, so that it can be watched.
plat::Animation swing(plat::Key key, const plat::Value &from, const plat::Value &to)
{
    // The count of 0 is what makes it endless.
    return {.key = key,
            .from = from,
            .to = to,
            .duration = 1,
            .count = 0,
            .reverses = true,
            .curve = plat::Curve::EaseInOut};
}

void keys(plat::View &room)
{
    struct Row
    {
        const char *name;
        plat::Animation animation;
    };
    // The type of the values has to fit the key: numbers for Alpha and the turns, a QColor for
    // Background, a point for Move and a rectangle for Bounds. Qt::yellow alone is an enum value,
    // hence the explicit QColor.
    const Row rows[] = {
        {"Alpha", swing(plat::Key::Alpha, 1, 0.1)},
        {"Background", swing(plat::Key::Background, QColor(Qt::yellow), QColor(Qt::red))},
        {"Move", swing(plat::Key::Move, QPointF(0, 0), QPointF(200, 0))},
        {"Bounds", swing(plat::Key::Bounds, QRectF(0, 0, 50, 34), QRectF(0, 0, 20, 14))},
        {"Scale", swing(plat::Key::Scale, 0.4, 1.3)},
        {"ScaleX", swing(plat::Key::ScaleX, 0.2, 1.3)},
        {"TurnX", swing(plat::Key::TurnX, 0, 1.5)},
        {"TurnY", swing(plat::Key::TurnY, 0, 1.5)},
        {"TurnZ", swing(plat::Key::TurnZ, -0.5, 0.5)},
    };
    Column column(room);
    for (const Row &row : rows) {
        const QRectF place = column.next(row.name, 34);
        auto *view = room.add<plat::ImageView>(QRectF(place.topLeft(), QSizeF(50, 34)));
        view->setBackground(QColor(255, 200, 60));
        // A picture would cover the background, which is what this row animates.
        if (row.animation.key != plat::Key::Background)
            view->setPicture(landscape({50, 34}));
        view->animate("swing", row.animation);
    }
}

void curves(plat::View &room)
{
    const std::pair<plat::Curve, const char *> curves[] = {{plat::Curve::Linear, "Linear"},
                                                           {plat::Curve::Ease, "Ease"},
                                                           {plat::Curve::EaseIn, "EaseIn"},
                                                           {plat::Curve::EaseOut, "EaseOut"},
                                                           {plat::Curve::EaseInOut, "EaseInOut"}};
    Column column(room);
    for (const auto &[curve, name] : curves) {
        const QRectF place = column.next(name, ball);
        // The way is shorter by the ball's own width, so that its right edge stops at the end of
        // the place: 350 wide gives a way of 310.
        plat::Animation animation = swing(plat::Key::Move, QPointF(0, 0), QPointF(place.width() - ball, 0));
        animation.curve = curve;
        addBall(room, place.topLeft())->animate("run", animation);
    }
}

void paths(plat::View &room)
{
    Column column(room);
    const QRectF place = column.next("Position on a path, turned along it", 300);
    // Two loops from the centre and back, first right, then left, form an eight lying on its side.
    // Each loop arrives in the direction in which the next one leaves, so the turned picture does
    // not jump. The curve reaches three quarters of the way to its control points, about 131 to
    // each side in a place 350 wide.
    QPainterPath path(place.center());
    path.cubicTo(place.topRight(), place.bottomRight(), place.center());
    path.cubicTo(place.topLeft(), place.bottomLeft(), place.center());
    auto *view = room.add<plat::ImageView>(QRectF({}, QSizeF(60, 40)), landscape({60, 40}));
    view->animate("path",
                  {.key = plat::Key::Position, .path = path, .turnsAlongPath = true, .duration = 4, .count = 0});
}

void blocks(plat::View &room)
{
    Column column(room);
    auto *start = room.add<plat::Button>(column.next("animate(block, changes)", 44), "Change");
    auto *card = room.add<plat::ImageView>(QRectF(20, 130, 120, 90), landscape({120, 90}));
    start->onTap = [card](plat::Button &) {
        // The present width tells the state, so no flag is needed: 200 lies between the two
        // widths, 120 and 350. Both frames have nearly the same proportions.
        const bool isSmall = card->bounds().width() < 200;
        // The block refers to the local isSmall, so it has to run before animate() returns.
        plat::animate({.duration = 0.6}, [&] {
            card->setFrame(isSmall ? QRectF(20, 130, 350, 262) : QRectF(20, 130, 120, 90));
            card->setAlpha(isSmall ? 0.6 : 1);
        });
    };
    // Runs the handler as a tap would, so it has to come after onTap is set. The picture at 0.3
    // seconds falls half way through this change of 0.6.
    start->onTap(*start);
}

void masks(plat::View &room)
{
    Column column(room);
    auto *view = room.add<plat::ImageView>(column.next("A mask that grows", 250), landscape({350, 250}));
    // A circle of 250, centred on a picture 350 wide. The scale takes it from 25 to 325 across.
    // The animation is started before the move, which leaves the pointer null.
    auto mask = std::make_unique<plat::View>(QRectF(50, 0, 250, 250));
    mask->setBackground(Qt::white);
    mask->setCorner(125);
    mask->animate("grow", swing(plat::Key::Scale, 0.1, 1.3));
    view->setMask(std::move(mask));
}

} // namespace

Group motionPages()
{
    return {"Animations",
            {{"Keys", keys, 0.6},
             {"Curves", curves, 0.3},
             {"Paths", paths, 0.7},
             {"Blocks", blocks, 0.3},
             {"Masks", masks, 0.5}}};
}
