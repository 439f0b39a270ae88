#pragma once

#include "foundation/io/HttpLib.h"
#include "widgets/calendar/CalendarScheduleData.h"

#include <QDate>
#include <QList>

// The public holidays. The service is asked once for each month; what it has told is kept in a file.
class HolidayManager : private VxHttpRequestDelegate
{
public:
    static constexpr const char *Told = "holidaysTold"; // the event when the service has answered

    HolidayManager() { m_http.setDelegate(this); }
    static HolidayManager &sharedInstance();
    static QString getCalendarHolidayFilePath();

    bool loadFileToHoliday();
    QList<CalendarScheduleData> getHoliDayList(int year, int month); // none yet when the service has to be asked

    // Both functions add to the known holidays.
    bool setHolidayJSONObject(const QByteArray &json); // false: not JSON
    void parsingXmlToHoliyDay(const QString &reply, int year, int month);

private:
    struct Day
    {
        QString name, startDate, endDate;
    };
    struct Month
    {
        int key;
        QList<Day> days; // none: the month is known to have no holidays
    };
    struct Year
    {
        int key;
        QList<Month> months;
    };

    const Month *getData(int year, int month) const;
    void addHolidayData(int year, int month, const QString &name, const QString &date);
    void requestHoliyDay(int year, int month);
    using VxHttpRequestDelegate::didReceiveResponse;
    void didReceiveResponse(const QVariant &reply, int key) override;
    void saveHolidayToFile() const;

    QList<Year> m_holidayList;
    HttpLib m_http;
    QDate m_asked; // a day of the month that the running request asks for
};
