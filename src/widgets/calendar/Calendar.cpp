#include "widgets/calendar/Calendar.h"

#include "engine/widget/Events.h"
#include "foundation/device/SystemLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Controller.h"
#include "widgets/calendar/CalendarItem.h"
#include "widgets/calendar/HolidayManager.h"
#include "widgets/calendar/MonthView.h"
#include "widgets/calendar/MonthYearDatePicker.h"
#include "widgets/calendar/ScheduleStore.h"

namespace {

constexpr QColor SelectionColour{211, 211, 211};

void logSelection(int entry, const QString &title)
{
    VxLog::debug(QString("CalendarSchecdualData select [%1] : %2").arg(entry).arg(title));
}

} // namespace

Calendar::Calendar()
{
    m_calls.hear(HolidayManager::Told, [this](const QVariantMap &) {
        if (control<MonthView>())
            layOut();
    });
}

Calendar::~Calendar()
{
    removePicker();
}

void Calendar::initControl()
{
    const auto *attrib = getAttrib<CalendarAtrrib>();
    auto *view = attrib ? makeControl<MonthView>(getRectangle().getRect().normalized().size(), *attrib) : nullptr;
    if (!view)
        return;
    view->onTurn = [this](int months) { turn(months); };
    view->onToday = [this] { moveCalendarDate(0, 0); };
    view->onTitle = [this] { displayDatePicker(); };
    view->onDay = [this](int cell) { onDayClick(cell); };
    view->onBar = [this](int entry, int cell) { onScheduleClick(entry, cell); };
    view->onMark = [this](const QList<int> &entries, int cell) { onPlusScheduleClick(entries, cell); };
    HolidayManager::sharedInstance().loadFileToHoliday();
    moveCalendarDate(m_grid.firstDay().year(), m_grid.firstDay().month()); // the present month, or the last one shown
}

void Calendar::removeControl()
{
    removePicker();
    Look::removeControl();
}

void Calendar::drawItem()
{
    Look::drawItem();
    auto *view = control<MonthView>();
    const auto *attrib = getAttrib<CalendarAtrrib>();
    if (!view || !attrib)
        return;
    view->takesTouches = !attrib->isDisabled();
    view->setBackground(attrib->brushColour());
    view->setBorder(1, attrib->penColour());
}

void Calendar::fillQueryDataExecute(const VxDataTable &table)
{
    moveCalendarDate(m_nContentYear, m_nContentMonth, &table);
}

void Calendar::moveCalendarDate(int year, int month, const VxDataTable *table)
{
    const auto *attrib = getAttrib<CalendarAtrrib>();
    if (!attrib)
        return;
    const QDate today = MonthGrid::today();
    const QDate first = QDate(year > 0 ? year : today.year(), 1, 1).addMonths((month > 0 ? month : today.month()) - 1);
    m_nContentYear = first.year();
    m_nContentMonth = first.month();
    const MonthGrid grid(m_nContentYear, m_nContentMonth, attrib->displayDayWeekType());
    if (table)
        m_csDataList = ScheduleStore::entriesOf(*table);
    else if (const auto loaded = store().loadSchedule(grid))
        m_csDataList = *loaded;
    m_grid = grid;
    auto *view = control<MonthView>();
    if (!view)
        return layOut();
    view->showMonth(grid, attrib->brushColour());
    for (auto day = m_RunModeFlagMap.cbegin(); day != m_RunModeFlagMap.cend(); ++day) {
        if (CalendarItem *item = getCalendarItem(day.key())) {
            item->setForeground(day->text);
            item->setBackground(day->background);
        }
    }
    layOut();
}

void Calendar::layOut()
{
    const QDate month = m_grid.firstDay();
    const auto holidays = HolidayManager::sharedInstance().getHoliDayList(month.year(), month.month());
    auto *view = control<MonthView>();
    m_layout = ScheduleLayout(m_grid, holidays, m_csDataList, view ? view->barRows() : 0);
    if (view)
        view->showSchedules(m_layout);
}

void Calendar::turn(int months)
{
    m_nSelectIndex = -1;
    const QDate first = QDate(m_nContentYear, m_nContentMonth, 1).addMonths(months);
    moveCalendarDate(first.year(), first.month());
}

void Calendar::displayDatePicker()
{
    removePicker();
    plat::View *screen = screenView();
    if (!screen)
        return;
    const bool isLow =
        SystemLib::getUIUserInterfaceIdiom() == 0 && getUIInterfaceOrientation() == 3; // a phone on its side
    auto *picker = screen->add<MonthYearDatePicker>(screen->bounds(), isLow ? 160 : 216);
    picker->setDate(m_grid.firstDay().year(), m_grid.firstDay().month());
    picker->onDone = [this](int year, int month) { moveCalendarDate(year, month); };
    m_pDatePicker = picker;
}

void Calendar::removePicker()
{
    if (m_pDatePicker && m_pDatePicker->parentView())
        m_pDatePicker->remove();
    m_pDatePicker = nullptr;
}

void Calendar::onDayClick(int cell)
{
    const auto *view = control<MonthView>();
    if (CalendarItem *selected = view ? view->cell(m_nSelectIndex) : nullptr) {
        selected->setBackground(m_selectColor);
        selected->setLunarHidden(true);
    }
    CalendarItem *item = getCalendarItem(m_grid.dateAt(cell));
    if (!item)
        return;
    m_nSelectIndex = cell;
    m_selectColor = item->getBackground();
    item->setBackground(SelectionColour);
    item->setLunarHidden(false);
    const QString date = MonthGrid::dateText(m_grid.dateAt(cell));
    VxLog::debug(QString("CalendarItem day [%1] : %2").arg(cell).arg(date));
    raiseEvent(WidgetEvent::Click, CVarArrayX::arguments({date}));
}

void Calendar::onScheduleClick(int entry, int cell)
{
    const ScheduleLayout::Entry tapped = m_layout.drawList().value(entry);
    logSelection(entry, tapped.data.title);
    raiseEvent(WidgetEvent::ScheduleClicked,
               CVarArrayX::arguments({tapped.data.title, tapped.data.startDate, tapped.data.endDate,
                                      tapped.data.content, MonthGrid::dateText(m_grid.dateAt(cell))}));
}

void Calendar::onPlusScheduleClick(const QList<int> &entries, int cell)
{
    CVarArrayX titles, startDates, endDates, contents;
    for (const int entry : entries) {
        const ScheduleLayout::Entry hidden = m_layout.drawList().value(entry);
        logSelection(entry, hidden.data.title);
        titles.add(hidden.data.title);
        startDates.add(hidden.data.startDate);
        endDates.add(hidden.data.endDate);
        contents.add(hidden.data.content);
    }
    raiseEvent(WidgetEvent::ScheduleClicked, CVarArrayX::arguments({titles, startDates, endDates, contents,
                                                                    MonthGrid::dateText(m_grid.dateAt(cell))}));
}

CalendarItem *Calendar::getCalendarItem(QDate date) const
{
    const auto *view = control<MonthView>();
    return view ? view->cell(m_grid.cellOf(date)) : nullptr;
}

ScheduleStore Calendar::store() const
{
    return {*this, *getAttrib<CalendarAtrrib>()};
}
