/*
 * Builds a titled box in the middle of a modal view and gives derived dialogs text inputs and a
 * pair of buttons for its body. Derived constructors place their controls in m_dialogBody, whose
 * origin lies below the title bar. Inputs made here report the start and end of an edit to
 * adjustDialogView, which lifts the box for the keyboard and puts it back afterwards.
 */
#include "store/screens/StoreDialogBase.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "store/screens/ScreenLook.h"

StoreDialogBase::StoreDialogBase(QSizeF size, const QString &title) : VxModalView(SystemLib::getDeviceWindowRect())
{
    static constexpr double titleHeight = 30;
    const bool isTablet = plat::Device::current().tablet;
    const QSizeF usual = isTablet ? QSizeF(384, 502) : QSizeF(250, 320);
    // Width and height fall back separately: {250, 0} on a phone gives 250 by 320.
    const double width = size.width() > 0 ? size.width() : usual.width();
    const double height = size.height() > 0 ? size.height() : usual.height();
    m_dialogFrame = add(QRectF(0, 0, width, height));
    // setPosition places the centre of the box, so the origin it was added with does not matter.
    m_dialogFrame->setPosition(bounds().center());

    const QRectF bar(0, 0, width, titleHeight);
    m_dialogFrame->add<plat::ImageView>(bar, plat::Picture(plat::Bundle::image("pop_titlebg.9"), 8, 8));
    StoreLook::addLabel(*m_dialogFrame, bar, title, isTablet ? 17 : 15, ScreenLook::background, Qt::AlignHCenter);
    StoreLook::addImage(*m_dialogFrame, {width - 33, 11, 12, 12}, plat::Bundle::image("pop_closed"));
    m_dialogFrame->add<plat::Button>(QRectF(width - 40, 0, 40, 40))->onTap = [this](plat::Button &) { close(); };

    m_dialogBody = m_dialogFrame->add(QRectF(0, titleHeight, width, height - titleHeight));
    m_dialogBody->add<plat::ImageView>(m_dialogBody->bounds(), plat::Picture(plat::Bundle::image("pop_bg.9"), 8, 8));
}

void StoreDialogBase::touchEnded(const plat::Fingers &)
{
    // A touch on the dialog itself ends the edit, which also brings the box back to the middle.
    plat::TextBox::leaveAll(this);
}

plat::TextBox *StoreDialogBase::addTextField(const QRectF &frame)
{
    return watch(StoreLook::addTextField(*m_dialogBody, frame));
}

plat::TextBox *StoreDialogBase::addTextView(const QRectF &frame)
{
    return watch(StoreLook::addTextView(*m_dialogBody, frame));
}

void StoreDialogBase::addButtons(const QRectF &row, double gap, std::function<void()> confirm,
                                 std::function<void()> cancel)
{
    // In a body 250 wide the shorter overload passes a row of 210 with a gap of 10: each button is
    // 100 wide, and "Cancel" starts at 130.
    const QRectF left(row.topLeft(), QSizeF((row.width() - gap) / 2, row.height()));
    ScreenLook::addButton(*m_dialogBody, left, plat::Bundle::text("OK"), ScreenLook::Green,
                          [this, confirm = std::move(confirm)] {
                              plat::TextBox::leaveAll(this); // takes in a letter that is still being composed
                              confirm();
                          });
    ScreenLook::addButton(*m_dialogBody, left.translated(left.width() + gap, 0), plat::Bundle::text("Cancel"),
                          ScreenLook::Orange, std::move(cancel));
}

void StoreDialogBase::addButtons(double y, std::function<void()> confirm)
{
    addButtons({20, y, m_dialogBody->bounds().width() - 40, 40}, 10, std::move(confirm), [this] { close(); });
}

plat::TextBox *StoreDialogBase::watch(plat::TextBox *input)
{
    // These take up both handlers of the input; a dialog that assigns its own loses the movement
    // of the box.
    input->onBegin = [this] { adjustDialogView(false); };
    input->onEnd = [this] { adjustDialogView(true); };
    return input;
}

// The box moves alone, so that the window stays dimmed up to its edges. It never goes under the status bar.
void StoreDialogBase::adjustDialogView(bool resign)
{
    const plat::Device &device = plat::Device::current();
    const double highest = device.shownScreen().height() - bounds().height() + m_dialogFrame->frame().height() / 2;
    const QPointF middle = bounds().center();
    // Positions are centres. Going up by half the keyboard centres the box in the space left: in a
    // window 480 high, a keyboard of 216 moves it from 240 to 132. If the shown screen is 480 high
    // too, a box of 304 may go no higher than 152, so 152 is used.
    m_dialogFrame->setPosition({middle.x(), resign ? middle.y() : qMax(highest, middle.y() - device.keyboard / 2)});
}
