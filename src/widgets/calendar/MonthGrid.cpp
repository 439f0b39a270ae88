#include "widgets/calendar/MonthGrid.h"

#include "foundation/text/StringLib.h"
#include "platform/core/Device.h"

MonthGrid::MonthGrid(int year, int month, int firstWeekday) : m_first(year, month, 1)
{
    if (firstWeekday == 0 || firstWeekday == 1)
        m_corner = m_first.addDays(-((m_first.dayOfWeek() - firstWeekday) % Columns));
}

int MonthGrid::cellOf(QDate date) const
{
    return m_corner.isValid() && date >= m_first && date <= lastDay() ? int(m_corner.daysTo(date)) : -1;
}

QDate MonthGrid::today()
{
    return plat::Device::now().date();
}

QDate MonthGrid::getDateParse(const QString &text)
{
    QString digits = StringLib::digits(text).left(8);
    const QDate now = today();
    if (digits.size() % 2 != 0)
        return now;
    if (digits.size() == 6)
        digits.prepend(QString::number(now.year()).left(2));
    digits = digits.rightJustified(8, u'0');
    const auto part = [&digits](int from, int length, int otherwise) {
        const int number = digits.sliced(from, length).toInt();
        return number > 0 ? number : otherwise;
    };
    return {part(0, 4, now.year()), part(4, 2, now.month()), part(6, 2, now.day())};
}

QString MonthGrid::dateText(int year, int month, int day)
{
    return QString::asprintf("%d%02d%02d", year, month, day);
}
