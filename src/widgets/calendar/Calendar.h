#pragma once

#include "engine/roles/QueryReceiver.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"
#include "widgets/calendar/ScheduleLayout.h"

#include <QColor>
#include <QMap>

class CalendarItem;
class ScheduleStore;

// A month with its public holidays, and with the schedules of a database table as bars across their days.
class Calendar : public Look, public QueryReceiver
{
    STORED_CLASS(Calendar, Look)
public:
    Calendar();
    ~Calendar() override;

    void initControl() override;
    void removeControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    void fillQueryDataExecute(const VxDataTable &table) override;

private:
    struct DayColours
    {
        QColor text, background;
    };

    // A year or month of 0 is today's. Without a table the schedules come from the database.
    void moveCalendarDate(int year, int month, const VxDataTable *table = nullptr);
    void refreshCalendar() { moveCalendarDate(m_nContentYear, m_nContentMonth); }
    void layOut(); // the loaded schedules, and the holidays that are known by now
    void turn(int months);
    void displayDatePicker();
    void removePicker();
    void onDayClick(int cell);
    void onScheduleClick(int entry, int cell);
    void onPlusScheduleClick(const QList<int> &entries, int cell);
    CalendarItem *getCalendarItem(QDate date) const; // nullptr: no day of the shown month
    ScheduleStore store() const;

    // In CalendarScript.cpp
    ScriptResult getMonth(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult setMonth(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult getColour(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult setColour(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult moveTo(const CVarArrayX &args, VariantX &value);
    ScriptResult addSchedule(const CVarArrayX &args, VariantX &value);
    ScriptResult deleteSchedule(const CVarArrayX &args, VariantX &value);
    ScriptResult rebuild(const CVarArrayX &args, VariantX &value);
    void colourDay(QDate date, bool isBackground, const QColor &colour);
    void colourSchedule(const QString &title, bool isBackground, const QString &colour);

    static const ScriptMember<Calendar> s_members[];
    static const ScriptAction<Calendar> s_actions[];

    int m_nContentYear = 0; // a script may set year and month ahead of what the grid shows
    int m_nContentMonth = 0;
    MonthGrid m_grid;
    QList<CalendarScheduleData> m_csDataList; // in the order of the table
    ScheduleLayout m_layout;
    QMap<QDate, DayColours> m_RunModeFlagMap; // set by scripts
    int m_nSelectIndex = -1;
    QColor m_selectColor;               // the background that the selected cell gets back
    QPointer<plat::View> m_pDatePicker; // belongs to the form's screen
};
