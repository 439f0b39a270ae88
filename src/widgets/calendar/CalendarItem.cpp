#include "widgets/calendar/CalendarItem.h"

#include "foundation/text/SunLunar.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"

namespace {

constexpr double Margin = 3;
constexpr QColor TodayColour{154, 205, 50};
constexpr QColor LunarColour{128, 128, 128};

} // namespace

CalendarItem::CalendarItem(const QRectF &frame, const CalendarAtrrib::Band &look)
    : View(frame),
      m_pContent(add(QRectF({0, 0}, frame.size()))),
      m_pDayLabelBackground(m_pContent->add()),
      m_pDayLabel(m_pDayLabelBackground->add<plat::Label>()),
      m_pDayLunar(m_pContent->add<plat::Label>())
{
    m_pContent->takesTouches = false;

    const QFont font = look.font(look.pixelSize);
    const QSizeF digits = plat::textSize("30", font);
    const double room = frame.width() - digits.width();
    const double x = look.align & Qt::AlignHCenter ? room / 2 : look.align & Qt::AlignRight ? room - Margin : Margin;
    const QSizeF backing = digits + QSizeF(2, 2);
    m_pDayLabelBackground->setFrame({{x, Margin}, backing});
    m_pDayLabelBackground->setCorner(backing.width() / 2);
    m_pDayLabel->setFrame({{0, 0}, backing});
    m_pDayLabel->setFont(font);
    m_pDayLabel->setAlign(Qt::AlignCenter);

    m_pDayLunar->setFont(look.font(int(0.8 * look.pixelSize)));
    m_pDayLunar->setColour(LunarColour);
}

void CalendarItem::setDay(QDate date, bool isOfMonth)
{
    m_date = date;
    m_pDayLabel->setText(date.isValid() ? QString::number(date.day()) : QString());
    m_pContent->setAlpha(isOfMonth ? 1 : 0.3);
    setLunarHidden(true);
}

void CalendarItem::setToday(bool isToday)
{
    m_pDayLabelBackground->setBackground(isToday ? TodayColour : Qt::transparent);
}

void CalendarItem::setForeground(const QColor &colour)
{
    m_pDayLabel->setColour(colour);
}

void CalendarItem::setLunarHidden(bool hidden)
{
    m_pDayLunar->setHidden(hidden);
    if (hidden)
        return;
    const SunLunar::Day lunar =
        SunLunar::convertSunToLunar({m_date.day(), m_date.month(), m_date.year()}, SunLunar::getLocalTimeZoneNumber());
    m_pDayLunar->setText(QString::asprintf("%02d/%02d", lunar.month, lunar.day));
    const QSizeF size = m_pDayLunar->textSize();
    m_pDayLunar->setFrame({{bounds().width() - size.width() - Margin, Margin}, size});
}
