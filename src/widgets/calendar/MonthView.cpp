#include "widgets/calendar/MonthView.h"

#include "foundation/graphics/Color.h"
#include "foundation/values/Kiss.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Swipe.h"
#include "platform/touch/Tap.h"
#include "widgets/calendar/CalendarItem.h"

namespace {

constexpr double StripHeight = 35, HeaderHeight = 50, TitleMargin = 40;
constexpr QSizeF ArrowSize{30, 25};
constexpr int BarsBelowNumber = 5, BarGap = 2;
constexpr QColor UsualBarColour{211, 211, 211};
constexpr const char *WeekdayKeys[] = {"Calendar_sun",  "Calendar_mon", "Calendar_tue", "Calendar_wed",
                                       "Calendar_thur", "Calendar_fri", "Calendar_sat"};

QColor weekdayColour(int weekday, const QColor &workday)
{
    return weekday == 0 ? QColor(Qt::red) : weekday == 6 ? QColor(Qt::blue) : workday;
}

QColor getColor(const QString &text, const QColor &defaultColor)
{
    return text.isEmpty() ? defaultColor : Color(Kiss::toInt32(text)).getColor();
}

// The distance from the top for something that leaves `room` free.
double topFor(Qt::Alignment align, double room)
{
    return align & Qt::AlignTop ? 0 : align & Qt::AlignBottom ? room : room / 2;
}

void whenTapped(plat::View *view, std::function<void(plat::Gesture &)> act)
{
    view->takesTouches = true;
    view->addGesture<plat::Tap>()->onChange = std::move(act);
}

} // namespace

MonthView::MonthView(QSizeF size, const CalendarAtrrib &attrib)
    : m_titleLook(attrib.dateTimeGrid()), m_dayLook(attrib.dayGrid()), m_nFirstWeekday(attrib.displayDayWeekType())
{
    for (const int way : {plat::Swipe::Left, plat::Swipe::Right}) {
        auto *swipe = addGesture<plat::Swipe>();
        swipe->way = way;
        swipe->onChange = [this, way](plat::Gesture &) { onTurn(way == plat::Swipe::Left ? 1 : -1); };
    }
    const QRectF header(0, attrib.hideDateTimeGrid() ? 0 : StripHeight, size.width(), HeaderHeight);
    drawDateTimeView(size.width(), attrib.hideDateTimeGrid());
    drawDayWeekView(header, attrib.dayWeekGrid());
    drawDayView({0, header.bottom(), size.width(), qMax(0.0, size.height() - header.bottom())}, attrib);
    drawCurrentDay(size.width());
    m_calls.every(60, [this] { markToday(); });
}

void MonthView::showMonth(const MonthGrid &grid, const QColor &background)
{
    const QByteArray format = plat::Bundle::text("Calendar_year month", "").toUtf8();
    setTitle(QString::asprintf(format.constData(), grid.firstDay().year(), grid.firstDay().month()));
    for (int index = 0; index < MonthGrid::Cells; ++index) {
        const QDate date = grid.dateAt(index);
        m_cells[index]->setDay(date, grid.cellOf(date) >= 0);
        m_cells[index]->setForeground(weekdayColour(date.dayOfWeek() % 7, m_dayLook.colour));
        m_cells[index]->setBackground(background);
    }
    m_grid = grid;
    markToday();
}

void MonthView::markToday()
{
    const QDate today = MonthGrid::today();
    m_pToday->setTitle(QString::number(today.day()));
    for (int index = 0; index < MonthGrid::Cells; ++index)
        m_cells[index]->setToday(index == m_grid.cellOf(today));
}

void MonthView::showSchedules(const ScheduleLayout &layout)
{
    for (plat::Label *label : std::exchange(m_labels, {}))
        label->remove();
    for (const ScheduleLayout::Entry &entry : layout.drawList()) {
        for (int index = entry.firstCell; entry.data.holiday && index <= entry.lastCell; ++index)
            m_cells[index]->setForeground(Qt::red);
    }
    for (const ScheduleLayout::Bar &bar : layout.bars()) {
        const CalendarScheduleData &data = layout.drawList()[bar.entry].data;
        plat::Label *label = addLabel(bar.cell, bar.days, bar.row, data.content);
        label->setFont(m_dayLook.font(m_dayLook.pointSize));
        label->setAlign(Qt::AlignCenter);
        label->setBackground(getColor(data.sBackgound, data.holiday ? QColor(Qt::transparent) : UsualBarColour));
        label->setColour(getColor(data.sForeground, data.holiday ? Qt::red : Qt::black));
        whenTapped(label, [this, bar](plat::Gesture &tap) { onBar(bar.entry, cellAt(tap.at(m_pDayView))); });
    }
    for (const ScheduleLayout::Mark &mark : layout.marks()) {
        plat::Label *label = addLabel(mark.cell, 1, mark.row, '+' + QString::number(mark.entries.size()));
        label->setFont(plat::systemFont(m_dayLook.pixelSize));
        whenTapped(label, [this, mark](plat::Gesture &) { onMark(mark.entries, mark.cell); });
    }
}

int MonthView::barRows() const
{
    const double height = qMax(0, m_dayLook.pixelSize);
    return int((m_cellSize.height() - (height + BarsBelowNumber)) / (height + BarGap) - 1);
}

void MonthView::drawDateTimeView(double width, bool isHidden)
{
    m_pDateTimeView = add(QRectF(0, 5, width, StripHeight));
    m_pDateTimeView->setHidden(isHidden);
    m_pDateTimeLabel = m_pDateTimeView->add<plat::Label>();
    m_pDateTimeLabel->setFont(m_titleLook.font(m_titleLook.pixelSize));
    m_pDateTimeLabel->setColour(m_titleLook.colour);
    m_pDateTimeLabel->setAlign(Qt::AlignCenter);
    whenTapped(m_pDateTimeLabel, [this](plat::Gesture &) { onTitle(); });

    const auto addArrow = [this](const QString &picture, int months) {
        auto *arrow = m_pDateTimeView->add<plat::Button>();
        arrow->setIcon(plat::Bundle::image(picture));
        arrow->onTap = [this, months](plat::Button &) { onTurn(months); };
        return arrow;
    };
    m_pPrevious = addArrow("Calendar_LeftArrow", -1);
    m_pNext = addArrow("Calendar_RightArrow", 1);
}

void MonthView::drawDayWeekView(const QRectF &frame, const CalendarAtrrib::Band &look)
{
    if (m_nFirstWeekday != 0 && m_nFirstWeekday != 1)
        return;
    const double width = frame.width() / MonthGrid::Columns;
    for (int column = 0; column < MonthGrid::Columns; ++column) {
        const int weekday = (column + m_nFirstWeekday) % 7;
        auto *name = add<plat::Label>(QRectF(), plat::Bundle::text(WeekdayKeys[weekday], ""));
        name->setFont(look.font(look.pixelSize));
        name->setColour(weekdayColour(weekday, look.colour));
        name->setAlign((look.align & Qt::AlignHorizontal_Mask) | Qt::AlignVCenter);
        const double height = name->textSize().height();
        name->setFrame({column * width, frame.top() + topFor(look.align, frame.height() - height), width, height});
    }
}

void MonthView::drawDayView(const QRectF &frame, const CalendarAtrrib &attrib)
{
    m_pDayView = add(frame);
    m_cellSize = {frame.width() / MonthGrid::Columns, frame.height() / MonthGrid::Rows};
    for (int row = 0; row < MonthGrid::Rows; ++row) {
        plat::View *week = m_pDayView->add(QRectF(0, row * m_cellSize.height(), frame.width(), m_cellSize.height()));
        week->setClips(true);
        for (int column = 0; column < MonthGrid::Columns; ++column) {
            auto *item = week->add<CalendarItem>(QRectF({column * m_cellSize.width(), 0}, m_cellSize), m_dayLook);
            if (attrib.displayDayBorderThickness())
                item->setBorder(0.8, Color(attrib.dayBorderBrushColor()).getColor());
            whenTapped(item, [this, index = int(m_cells.size())](plat::Gesture &) { onDay(index); });
            m_cells.append(item);
        }
    }
}

void MonthView::drawCurrentDay(double width)
{
    const QRectF frame(m_titleLook.align & Qt::AlignRight ? 8 : width - 38, 10, 30, 30);
    m_pToday = add<plat::Button>(frame);
    m_pToday->setBack(plat::Bundle::image("CurrentDay"));
    m_pToday->setTitleColour(Qt::black);
    m_pToday->label().setFont(plat::systemFont(15));
    m_pToday->setInsets({0, 8, 0, 0}, {});
    m_pToday->onTap = [this](plat::Button &) { onToday(); };
}

void MonthView::setTitle(const QString &text)
{
    m_pDateTimeLabel->setText(text);
    const QSizeF size = m_pDateTimeLabel->textSize();
    const Qt::Alignment align = m_titleLook.align;
    const double room = m_pDateTimeView->bounds().width() - size.width();
    const double x = align & Qt::AlignHCenter ? room / 2 : align & Qt::AlignRight ? room - TitleMargin : TitleMargin;
    m_pDateTimeLabel->setFrame({{x, topFor(align, StripHeight - size.height())}, size});
    const double y = topFor(align, StripHeight - ArrowSize.height());
    m_pPrevious->setFrame({{x - ArrowSize.width(), y}, ArrowSize});
    m_pNext->setFrame({{x + size.width(), y}, ArrowSize});
}

plat::Label *MonthView::addLabel(int cell, int days, int row, const QString &text)
{
    const double height = m_dayLook.pixelSize;
    const QRectF frame(m_cells[cell]->frame().left() + BarGap, height + BarsBelowNumber + row * (height + BarGap),
                       days * int(m_cellSize.width()) - BarGap, height);
    return m_labels.emplaceBack(m_cells[cell]->parentView()->add<plat::Label>(frame, text));
}

int MonthView::cellAt(QPointF point) const
{
    if (m_cellSize.isEmpty())
        return 0;
    return qBound(0, int(point.y() / m_cellSize.height()), MonthGrid::Rows - 1) * MonthGrid::Columns +
           qBound(0, int(point.x() / m_cellSize.width()), MonthGrid::Columns - 1);
}
