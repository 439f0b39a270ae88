#pragma once

#include "widgets/calendar/CalendarScheduleData.h"

#include <QList>

#include <optional>

class CalendarAtrrib;
class CAtom;
class DataSourceInfo;
class MonthGrid;
class VxDataTable;

// The table of a calendar's schedules, reached through the four statements of its form. Each change is written at
// once; one that fails is logged.
class ScheduleStore
{
public:
    ScheduleStore(const CAtom &calendar, const CalendarAtrrib &attrib);

    // All schedules that touch the month; nothing when they could not be read.
    std::optional<QList<CalendarScheduleData>> loadSchedule(const MonthGrid &month) const;
    void insert(const CalendarScheduleData &entry) const;
    void update(const CalendarScheduleData &loaded, const CalendarScheduleData &changed) const;
    void remove(const CalendarScheduleData &loaded) const;

    // The columns are serial number, first day, last day, title, content, background and text colour.
    static QList<CalendarScheduleData> entriesOf(const VxDataTable &table);
    static QString appendWhereQuery(const QString &statement, const QString &where, const DataSourceInfo *source);

private:
    QString getQuery(int sqlIndex) const; // "": there is none
    QString filled(const QString &statement, const CalendarScheduleData &entry, bool hasSerial) const;
    QString conditionFor(const CalendarScheduleData &loaded) const;
    void executeQueryToDataSource(const QString &statement) const;

    const CAtom &m_calendar;
    const CalendarAtrrib &m_attrib;
    DataSourceInfo *m_pSource = nullptr;
};
