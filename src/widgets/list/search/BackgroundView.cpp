/*
 * Lays a one-wheel picker along the bottom edge with a toolbar right above it, and reports the
 * chosen row through a callback. Only Done calls it; Cancel, the back key and a touch on the bare
 * background just remove the view.
 */
#include "widgets/list/search/BackgroundView.h"

#include "platform/controls/Picker.h"
#include "platform/controls/Toolbar.h"
#include "platform/io/Bundle.h"

BackgroundView::BackgroundView(const QRectF &frame, double pickerHeight, const QStringList &rows, int selected,
                               const std::function<void(int)> &done)
    : View(frame)
{
    constexpr double barHeight = 44;
    // In a frame 480 high with a picker of 216, the picker starts at 264 and the bar at 220.
    const double top = frame.height() - pickerHeight;
    auto *picker = add<plat::Picker>(QRectF(0, top, frame.width(), pickerHeight));
    picker->setBackground(Qt::white);
    // The functions keep their own copy of the rows, since they are called after the constructor's
    // argument may be gone.
    picker->rowCount = [rows](int) { return int(rows.size()); };
    picker->title = [rows](int, int row) { return rows.value(row); };
    picker->setWheels(1);
    if (selected >= 0 && selected < rows.size())
        picker->select(0, selected);

    const auto choose = [this, picker, done] {
        done(picker->selected(0));
        remove();
    };
    add<plat::Toolbar>(QRectF(0, top - barHeight, frame.width(), barHeight), true)
        ->setItems(
            {{}, {plat::Bundle::text("Cancel"), [this] { remove(); }}, {plat::Bundle::text("Done"), choose, true}});
}

void BackgroundView::touchEnded(const plat::Fingers &fingers)
{
    // A touch on the picker or the bar names another view and doesn't close this one.
    if (fingers.first().view == this)
        remove();
}
