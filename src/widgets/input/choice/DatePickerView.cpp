#include "widgets/input/choice/DatePickerView.h"

#include "foundation/text/SunLunar.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/Picker.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/input/choice/DateAttrib.h"

namespace {

constexpr QSizeF Box(340, 330); // with the shadow of 12 points around it
constexpr double Edge = 16;

} // namespace

DatePickerView::DatePickerView(int kind, const QDateTime &start)
    : DialogView(QRectF(QPointF(), Box)),
      m_nFirstYear(qMin(1900, start.date().year())),
      m_nLastYear(qMax(2100, start.date().year())),
      m_start(start),
      m_pPicker(m_dialogView->add<plat::Picker>(QRectF(Edge, 62, Box.width() - 2 * Edge, 170))),
      m_pLunar(m_dialogView->add<plat::Label>(QRectF(Edge, 234, Box.width() - 2 * Edge, 22)))
{
    if (kind != DateAttrib::TimeKind)
        m_wheels << Year << Month << Day;
    if (kind != DateAttrib::DateKind)
        m_wheels << Hour << Minute;
    m_nDays = start.date().daysInMonth();
    m_pPicker->rowCount = [this](int wheel) { return count(m_wheels[wheel]); };
    m_pPicker->title = [this](int wheel, int row) {
        const Wheel kindOfWheel = m_wheels[wheel];
        const int number = kindOfWheel == Year ? m_nFirstYear + row : kindOfWheel < Hour ? row + 1 : row;
        return kindOfWheel < Hour ? QString::number(number) : QStringLiteral("%1").arg(number, 2, 10, QChar(u'0'));
    };
    m_pPicker->onTurn = [this](int wheel, int) { turned(m_wheels[wheel]); };
    m_pPicker->setWheels(int(m_wheels.size()));
    const QDate date = start.date();
    const int rows[] = {date.year() - m_nFirstYear, date.month() - 1, date.day() - 1, start.time().hour(),
                        start.time().minute()};
    for (int i = 0; i < m_wheels.size(); ++i)
        m_pPicker->select(i, rows[m_wheels[i]]);

    m_pLunar->setAlign(Qt::AlignCenter);
    m_pLunar->setFont(plat::systemFont(14));
    m_pLunar->setColour(QColor(110, 110, 115));
    showLunarDate();
    addButtons();
}

void DatePickerView::addButtons()
{
    const QRectF room(Edge, 264, Box.width() - 2 * Edge, 44);
    const std::pair<const char *, Answer> buttons[] = {
        {"Cancel", Cancel}, {"Delete", Delete}, {"Next", Next}, {"OK", Ok}};
    const double width = room.width() / double(std::size(buttons));
    double left = room.left();
    for (const auto &[title, choice] : buttons) {
        auto *button =
            m_dialogView->add<plat::Button>(QRectF(left, room.top(), width, room.height()), plat::Bundle::text(title));
        button->label().setFont(plat::systemFont(16, choice == Ok ? plat::Bold : plat::Regular));
        button->setTitleColour(choice == Delete ? QColor(255, 59, 48) : plat::Colours::accent);
        button->onTap = [this, choice = choice](plat::Button &) { answer(choice); };
        left += width;
    }
}

int DatePickerView::count(Wheel wheel) const
{
    switch (wheel) {
    case Year:
        return m_nLastYear - m_nFirstYear + 1;
    case Month:
        return 12;
    case Day:
        return m_nDays;
    case Hour:
        return 24;
    case Minute:
        return 60;
    }
    return 0;
}

int DatePickerView::value(Wheel wheel) const
{
    const int index = int(m_wheels.indexOf(wheel));
    const int row = index < 0 ? -1 : m_pPicker->selected(index);
    if (row < 0) // there is no such wheel
        return wheel == Year    ? m_start.date().year()
               : wheel == Month ? m_start.date().month()
               : wheel == Day   ? m_start.date().day()
                                : 0;
    return wheel == Year ? m_nFirstYear + row : wheel < Hour ? row + 1 : row;
}

QDateTime DatePickerView::moment() const
{
    const int year = value(Year), month = value(Month);
    const int day = qMin(value(Day), QDate(year, month, 1).daysInMonth());
    return QDateTime(QDate(year, month, day), QTime(value(Hour), value(Minute)), Qt::UTC);
}

// A month has as many days as the calendar says.
void DatePickerView::turned(Wheel wheel)
{
    const QDate date = moment().date();
    if (wheel < Day && date.daysInMonth() != m_nDays) {
        m_nDays = date.daysInMonth();
        const QDateTime shown = moment();
        QList<int> rows;
        for (int i = 0; i < m_wheels.size(); ++i)
            rows << m_pPicker->selected(i);
        rows[int(m_wheels.indexOf(Day))] = shown.date().day() - 1;
        m_pPicker->setWheels(int(m_wheels.size()));
        for (int i = 0; i < m_wheels.size(); ++i)
            m_pPicker->select(i, rows[i]);
    }
    showLunarDate();
}

void DatePickerView::showLunarDate()
{
    if (!m_wheels.contains(Day))
        return;
    const QDate date = moment().date();
    const SunLunar::Day sun{date.day(), date.month(), date.year()};
    const int zone = SunLunar::getLocalTimeZoneNumber();
    const SunLunar::Day lunar = SunLunar::convertSunToLunar(sun, zone);
    const bool isLeap = SunLunar::getLunarLeapFromSunDate(sun, zone);
    m_pLunar->setText(
        plat::Bundle::text(isLeap ? "Date_lunar leap" : "Date_lunar").arg(lunar.year).arg(lunar.month).arg(lunar.day));
}

void DatePickerView::answer(Answer answer)
{
    const QPointer<DatePickerView> self = this;
    if (const auto tell = onAnswer)
        tell(answer);
    if (self)
        self->remove();
}

void DatePickerView::touchEnded(const plat::Fingers &fingers)
{
    if (!m_dialogView->bounds().contains(fingers.first().in(m_dialogView)))
        answer(Cancel);
}
