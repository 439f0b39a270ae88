#include "widgets/calendar/MonthYearDatePicker.h"

#include "foundation/text/DatePattern.h"
#include "platform/controls/Picker.h"
#include "platform/controls/Toolbar.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"

namespace {

enum Wheel { Years, Months };
constexpr int YearCount = 9999; // from the year 0 on
constexpr double BarHeight = 44;

} // namespace

MonthYearDatePicker::MonthYearDatePicker(const QRectF &screen, double wheelHeight)
    : View({0, screen.height() - wheelHeight - BarHeight, screen.width(), wheelHeight + BarHeight}),
      m_pWheels(add<plat::Picker>(QRectF(0, BarHeight, screen.width(), wheelHeight)))
{
    setBackground(Qt::white);
    add<plat::Toolbar>(QRectF(0, 0, screen.width(), BarHeight), true)
        ->setItems({{},
                    {plat::Bundle::text("Cancel"), [this] { remove(); }},
                    {plat::Bundle::text("Done"), [this] { clickPickerDone(); }, true}});
    m_pWheels->rowCount = [](int wheel) { return wheel == Years ? YearCount : 12; };
    m_pWheels->title = [](int wheel, int row) {
        if (wheel == Years)
            return plat::Bundle::text("Calendar_year").arg(row);
        return DatePattern::write(QDate(2000, row + 1, 15).startOfDay(), "MMMM", plat::Device::current().language);
    };
    m_pWheels->setWheels(2);
}

void MonthYearDatePicker::setDate(int year, int month)
{
    m_pWheels->select(Years, qBound(0, year, YearCount - 1));
    m_pWheels->select(Months, qBound(0, month - 1, 11));
}

void MonthYearDatePicker::clickPickerDone()
{
    if (onDone)
        onDone(m_pWheels->selected(Years), m_pWheels->selected(Months) + 1);
    remove();
}
