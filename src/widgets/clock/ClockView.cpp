#include "widgets/clock/ClockView.h"

#include "platform/core/Device.h"
#include "platform/io/Bundle.h"

#include <numbers>

namespace {

// `share` of a full round from twelve o'clock
void turn(plat::View &hand, double share)
{
    hand.setPose({.turnZ = (2 * share + 1) * std::numbers::pi});
}

} // namespace

ClockView::ClockView()
    : m_pHourHand(add<plat::ImageView>(QRectF(), plat::Bundle::image("Hours"))),
      m_pMinHand(add<plat::ImageView>(QRectF(), plat::Bundle::image("Minutes"))),
      m_pSecHand(add())
{
    m_pSecHand->setBackground(Qt::red);
    m_pSecHand->setBorder(1, Qt::gray);
}

void ClockView::start()
{
    stop();
    const auto showNow = [this] { updateClock(plat::Device::now().time()); };
    showNow();
    m_ticks.every(1, showNow, {}, false);
}

void ClockView::stop()
{
    m_ticks.cancelAll();
}

void ClockView::updateClock(QTime time)
{
    turn(*m_pHourHand, (time.hour() % 12 + time.minute() / 60.0) / 12);
    turn(*m_pMinHand, time.minute() / 60.0);
    turn(*m_pSecHand, time.second() / 60.0);
}

void ClockView::layout()
{
    const auto place = [this](plat::View &hand, QSizeF size) {
        hand.setAnchor({0.5, 0});
        hand.setBounds({{0, 0}, size});
        hand.setPosition(bounds().center());
    };
    const QSizeF size = bounds().size();
    place(*m_pHourHand, {size.height() / 15, size.height() / 5});
    place(*m_pMinHand, {size.height() / 15, size.height() / 2});
    place(*m_pSecHand, {4, 0.6 * qMin(size.width(), size.height()) / 2});
}
