/*
 * Shows what views can do without a special control: borders, shadows, poses, masks, gestures and
 * hosting a Qt widget. The samples stand below each other in a Column, under captions that mostly
 * name the calls used. In frames() and poses() a small lambda makes the sample and returns it, so
 * that the call being shown can follow. On the gestures page the handlers write what they felt
 * into one label.
 */
#include "gallery/Page.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Colours.h"
#include "platform/touch/LongPress.h"
#include "platform/touch/Pan.h"
#include "platform/touch/Swipe.h"
#include "platform/touch/Tap.h"
#include "platform/view/HostView.h"

#include <QCheckBox>

namespace {

void frames(plat::View &room)
{
    Column column(room);
    const auto box = [&](const QString &caption) {
        // Only the corner of the place is used, with a width of 160, but the column still moves on
        // by the full height of 60.
        auto *view = room.add(QRectF(column.next(caption, 60).topLeft(), QSizeF(160, 60)));
        view->setBackground(QColor(255, 240, 200));
        return view;
    };
    box("setCorner(16)")->setCorner(16);
    auto *border = box("setBorder(2, colour)");
    border->setBorder(2, plat::Colours::accent);
    border->setCorner(8);
    box("setShadow(0.3, {4, 4})")->setShadow(0.3, {4, 4});
    box("setAlpha(0.4)")->setAlpha(0.4);
    auto *clipped = box("setClips(true) cuts the picture inside");
    clipped->setCorner(16);
    clipped->setClips(true);
    // Larger than its box on purpose: 20 stand out above, 40 below and 60 at the right, and these
    // are what the clipping cuts off.
    clipped->add<plat::ImageView>(QRectF(60, -20, 160, 120), landscape({160, 120}));
    box("setPattern(picture)")->setPattern(QBrush(landscape({40, 30})));
}

void poses(plat::View &room)
{
    Column column(room);
    const auto card = [&](const QString &caption, const plat::Pose &pose) {
        const QRectF place = column.next(caption, 90);
        // The perspective belongs to the stage and the pose to the picture inside it, so each card
        // gets a stage of its own.
        auto *stage = room.add(place);
        stage->setPerspective(400);
        auto *view = stage->add<plat::ImageView>(QRectF(100, 5, 120, 80), landscape({120, 80}));
        view->setPose(pose);
        return view;
    };
    card("scaleX 1.5, scaleY 0.8", {.scaleX = 1.5, .scaleY = 0.8});
    card("turnZ 0.3", {.turnZ = 0.3});
    card("turnX 0.8 with perspective", {.turnX = 0.8});
    card("turnY 0.8 with perspective", {.turnY = 0.8});
    auto *masked = card("setMask(view)", {});
    // A corner of 40 makes the square of 80 a circle, and the 20 at the left centres it on the
    // picture, which is 120 wide. After the move below the pointer is null, so the mask must be
    // finished before.
    auto mask = std::make_unique<plat::View>(QRectF(20, 0, 80, 80));
    mask->setBackground(Qt::white);
    mask->setCorner(40);
    masked->setMask(std::move(mask));
}

void gestures(plat::View &room)
{
    Column column(room);
    auto *pad = room.add(column.next("Tap, hold, swipe and drag here", 300));
    pad->setBackground(plat::Colours::track);
    pad->setCorner(12);
    auto *said = room.add<plat::Label>(column.next("What it felt", 24), "nothing yet");
    // The handler copies the text. A reference would lead to a temporary string that is gone
    // before the first touch.
    const auto tell = [said](const QString &text) { return [=](plat::Gesture &) { said->setText(text); }; };
    auto *twice = pad->addGesture<plat::Tap>();
    twice->taps = 2;
    twice->onChange = tell("two taps");
    auto *once = pad->addGesture<plat::Tap>();
    // The double tap must exist first, because the single tap refers to it. Without this line the
    // first of two taps could already be told as a single one.
    once->after = twice;
    once->onChange = tell("a tap");
    pad->addGesture<plat::LongPress>()->onChange = tell("a finger that rests");
    auto *swipe = pad->addGesture<plat::Swipe>();
    swipe->way = plat::Swipe::Left | plat::Swipe::Right;
    swipe->onChange = tell("a swipe across");
    pad->addGesture<plat::Pan>()->onChange = [said](plat::Gesture &gesture) {
        // The cast holds because this handler is set on a Pan and nothing else.
        const QPointF way = static_cast<plat::Pan &>(gesture).moved(nullptr);
        said->setText(QString("dragged by %1, %2").arg(way.x()).arg(way.y()));
    };
}

void widgets(plat::View &room)
{
    Column column(room);
    auto *box = new QCheckBox("Any QWidget, with fingers and keys");
    box->setStyleSheet("color: black; background: white; font-size: 15px");
    box->resize(column.next("HostView", 40).size().toSize());
    auto *host = room.add<plat::HostView>(box);
    // Repeats the corner of the column's first place: 20 from the left and 20 + 18 + 6 = 44 from
    // the top. Another caption above would need a new number here.
    host->setFrame(QRectF(QPointF(20, 44), box->size()));
}

} // namespace

Group lookPages()
{
    return {
        "Views",
        {{"Frames and shadows", frames}, {"Poses and masks", poses}, {"Gestures", gestures}, {"Qt widgets", widgets}}};
}
