#include "engine/widget/MemberId.h"
#include "foundation/graphics/Color.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/calendar/Calendar.h"
#include "widgets/calendar/CalendarItem.h"
#include "widgets/calendar/ScheduleStore.h"

namespace {

enum Target { Day = 1029, Schedule = 1359 }; // what a colour is meant for
constexpr int LightGrey = -2894893, Black = -16777216;

QString colourText(const CVarArrayX &args, int index, int otherwise)
{
    return QString::number(args.argCount() >= index ? args[index].toInt() : otherwise);
}

QDate dateOf(const VariantX &value)
{
    return MonthGrid::getDateParse(value.toStringX());
}

} // namespace

const ScriptMember<Calendar> Calendar::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Calendar::getMonth, &Calendar::setMonth},
    {1, MemberId::TextColour, &Calendar::getColour, &Calendar::setColour},
    {2, MemberId::BackColour, &Calendar::getColour, &Calendar::setColour},
    {6, MemberId::Hidden, &Calendar::get_GdiProperty, &Calendar::set_GdiProperty},
    {7, MemberId::Disabled, &Calendar::get_GdiProperty, &Calendar::set_GdiProperty},
};

const ScriptAction<Calendar> Calendar::s_actions[] = {
    {3, 838, &Calendar::moveTo},
    {4, 839, &Calendar::addSchedule},
    {5, 840, &Calendar::deleteSchedule},
    {8, MemberId::Redraw, &Calendar::rebuild},
};

ScriptResult Calendar::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return getAttrib<CalendarAtrrib>() ? readMember(*this, s_members, id, args, value) : ScriptResult::NoRecord;
}

ScriptResult Calendar::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return getAttrib<CalendarAtrrib>() ? writeMember(*this, s_members, id, args, value) : ScriptResult::NoRecord;
}

ScriptResult Calendar::action(int id, const CVarArrayX &args, VariantX &value)
{
    return getAttrib<CalendarAtrrib>() ? runAction(*this, s_actions, id, args, value) : ScriptResult::NoRecord;
}

ScriptResult Calendar::getMonth(int, const CVarArrayX &, VariantX &value)
{
    value.setValueWithString(MonthGrid::dateText(m_nContentYear, m_nContentMonth, 1));
    return ScriptResult::Done;
}

// The new month shows with the next rebuild.
ScriptResult Calendar::setMonth(int, const CVarArrayX &, const VariantX &value)
{
    const QDate date = dateOf(value);
    m_nContentYear = date.year();
    m_nContentMonth = date.month();
    return ScriptResult::Done;
}

// Only the background of a day can be read.
ScriptResult Calendar::getColour(int id, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    if (id != MemberId::BackColour || args[1].toInt() != Day)
        return ScriptResult::Done;
    if (const CalendarItem *item = getCalendarItem(dateOf(args[2]))) {
        const QColor colour = item->getBackground();
        value.setValueWithInt(Color(colour.red(), colour.green(), colour.blue()).toArgb());
    }
    return ScriptResult::Done;
}

ScriptResult Calendar::setColour(int id, const CVarArrayX &args, const VariantX &value)
{
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    if (args[1].toInt() == Day)
        colourDay(dateOf(args[2]), id == MemberId::BackColour, Color(value.toInt()).getColor());
    else if (args[1].toInt() == Schedule)
        colourSchedule(args[2].toStringX(), id == MemberId::BackColour, QString::number(value.toInt()));
    return ScriptResult::Done;
}

ScriptResult Calendar::moveTo(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    const QString text = args[1].toStringX();
    const QDate date = MonthGrid::getDateParse(text.size() == 6 ? QString(text + "01") : text); // "yyyyMM"
    moveCalendarDate(date.year(), date.month());
    return ScriptResult::Done;
}

// A title that the month shows already names the schedule to change.
ScriptResult Calendar::addSchedule(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 4)
        return ScriptResult::BadArguments;
    const QDate first = dateOf(args[2]), last = dateOf(args[3]);
    if (!first.isValid() || !last.isValid()) // no month would show the schedule
        return ScriptResult::BadArguments;
    CalendarScheduleData entry{.startDate = MonthGrid::dateText(first),
                               .endDate = MonthGrid::dateText(last),
                               .title = args[1].toStringX(),
                               .content = args[4].toStringX(),
                               .sBackgound = colourText(args, 5, LightGrey),
                               .sForeground = colourText(args, 6, Black)};
    const CalendarScheduleData *drawn = m_layout.getCalendarScheduleData(entry.title);
    if (!drawn) {
        store().insert(entry);
    } else if (!drawn->holiday) {
        entry.serialNum = drawn->serialNum;
        store().update(*drawn, entry);
    }
    refreshCalendar();
    return ScriptResult::Done;
}

ScriptResult Calendar::deleteSchedule(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    const auto loaded = std::ranges::find(m_csDataList, args[1].toStringX(), &CalendarScheduleData::title);
    if (loaded != m_csDataList.end())
        store().remove(*loaded);
    refreshCalendar();
    return ScriptResult::Done;
}

ScriptResult Calendar::rebuild(const CVarArrayX &, VariantX &value)
{
    refreshCalendar();
    value.setValueWithBool(true);
    return ScriptResult::Done;
}

void Calendar::colourDay(QDate date, bool isBackground, const QColor &colour)
{
    DayColours colours = m_RunModeFlagMap.value(date, {getAttrib<CalendarAtrrib>()->dayGrid().colour, Qt::white});
    (isBackground ? colours.background : colours.text) = colour;
    m_RunModeFlagMap.insert(date, colours);

    CalendarItem *item = getCalendarItem(date);
    if (item && isBackground) {
        item->setBackground(colour);
        if (m_grid.cellOf(date) == m_nSelectIndex) // the day keeps its new colour when another one is tapped
            m_selectColor = colour;
    } else if (item) {
        item->setForeground(colour);
    }
}

void Calendar::colourSchedule(const QString &title, bool isBackground, const QString &colour)
{
    if (const CalendarScheduleData *drawn = m_layout.getCalendarScheduleData(title); drawn && !drawn->holiday) {
        CalendarScheduleData changed = *drawn;
        if (std::exchange(isBackground ? changed.sBackgound : changed.sForeground, colour) != colour)
            store().update(*drawn, changed);
    }
    refreshCalendar();
}
