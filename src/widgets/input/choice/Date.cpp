#include "widgets/input/choice/Date.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "foundation/text/DateFormatterLib.h"
#include "foundation/text/DateLib.h"
#include "foundation/text/StringLib.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "widgets/input/ValueView.h"
#include "widgets/input/choice/DateAttrib.h"
#include "widgets/input/choice/DatePickerView.h"

#include <QPainter>

namespace {

constexpr QColor SignColour(142, 142, 147);

// A sheet of a calendar, or a clock.
QImage sign(bool isTime)
{
    return plat::drawn({18, 18}, [&](QPainter &painter) {
        painter.setPen(QPen(SignColour, 1.5, Qt::SolidLine, Qt::RoundCap));
        if (isTime) {
            painter.drawEllipse(QRectF(2, 2, 14, 14));
            painter.drawPolyline(QPolygonF({QPointF(9, 5), QPointF(9, 9), QPointF(12, 11)}));
        } else {
            painter.drawRoundedRect(QRectF(2, 3, 14, 13), 2, 2);
            painter.drawLine(QPointF(2, 7.5), QPointF(16, 7.5));
            painter.drawLine(QPointF(6, 1.5), QPointF(6, 4.5));
            painter.drawLine(QPointF(12, 1.5), QPointF(12, 4.5));
        }
    });
}

} // namespace

Date::~Date()
{
    if (m_pPicker)
        m_pPicker->remove();
}

// The value

void Date::setContentString(const QString &text, bool changeFlag)
{
    const QString before = getContentString(false);
    Entry::setContentString(valueOf(text), changeFlag);
    refresh();
    if (changeFlag && getContentString(false) != before)
        valueChanged();
}

// Who asked for a display text may set it as the value, also of another date of the form that has the same format.
QString Date::valueOf(const QString &text) const
{
    if (m_handedOut.contains(text))
        return m_handedOut[text];
    for (const CAtom *atom : getAllAtomList()) {
        const auto *other = dynamic_cast<const Date *>(atom);
        const QString digits = other ? other->m_handedOut.value(text) : "";
        if (!digits.isEmpty() && format(digits) == text)
            return digits;
    }
    return digitsIn(text);
}

// Databases write "2024-01-15 10:30:00.000", a date alone often with midnight behind, and a time with parts of a second.
QString Date::digitsIn(const QString &value) const
{
    QString digits = StringLib::digits(value);
    const bool isTime = nIsDateAtom() == DateAttrib::TimeKind && digits.size() < 14;
    // A column of numbers has dropped the zeros in front. In a text 24:00 is a time, too, and 36:30 a duration.
    const bool isShort = isTime && (digits.size() % 2 == 1 || (!getAttrib()->isCharType() && digits.left(2) > u"23"));
    if (isTime && value.indexOf(u':') == 1) // 9:15
        digits.prepend(u'0');
    else if (isShort && digits == value)
        digits = digits.rightJustified(getAttrib()->getFieldLen() == 4 ? 4 : 6, u'0');
    const bool isDate = nIsDateAtom() == DateAttrib::DateKind && digits.mid(8).count(u'0') == digits.size() - 8;
    return digits.left(isTime ? 6 : isDate ? 8 : 14);
}

void Date::setReturnValue(const QString &text, VariantX &value) const
{
    Entry::setReturnValue(digitsIn(text), value);
}

QString Date::digitsOf(const QDateTime &moment) const
{
    static constexpr const char *patterns[] = {"yyyyMMdd", "HHmmss", "yyyyMMddHHmmss"};
    return DateLib::stringWithDate(moment, patterns[qBound(0, nIsDateAtom(), 2)]);
}

bool Date::isMoment(const QString &digits) const
{
    return DateFormatterLib::isLongEnough(digits, nIsDateAtom() == DateAttrib::TimeKind);
}

// Short fields leave out the end of a value.
QDateTime Date::momentOf(const QString &digits) const
{
    const auto *attrib = getAttrib<DateAttrib>();
    const QString pattern = attrib ? DateFormatterLib::getStandardFormat(attrib->getFormat()) : QString();
    switch (nIsDateAtom()) {
    case DateAttrib::TimeKind:
        return digits.size() < 2 ? QDateTime() : DateLib::timeWithString(digits.leftJustified(6, u'0', true));
    case DateAttrib::DateTimeKind:
        return digits.size() < 8 ? QDateTime() : DateLib::dateTimeWithString(digits.leftJustified(14, u'0', true));
    default:
        return DateLib::dateWithString(DateFormatterLib::adjustDigitForDateValue(digits, pattern));
    }
}

bool Date::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    const bool isCleared = Entry::clearContent(isLoadFieldEmpty, isNotClearValue);
    takePresent();
    return isCleared;
}

void Date::setRunmode()
{
    Entry::setRunmode();
    takePresent();
}

// Outside lists an empty date is that of today, unless a formula works it out.
void Date::takePresent()
{
    if (!isScrollBinded() && getOperate().isEmpty() && getContentString(false).isEmpty())
        setContentString(digitsOf(DateLib::getToday()), false);
    else
        refresh();
}

int Date::nIsDateAtom() const
{
    const auto *attrib = getAttrib<DateAttrib>();
    return attrib ? attrib->nIsDateAtom() : int(DateAttrib::DateKind);
}

QString Date::getDateIncrease(const QString &date) const
{
    const QDateTime day = date.size() == 8 ? DateLib::dateWithString(date) : QDateTime();
    return day.isValid() ? DateLib::stringWithDate(day.addDays(1), QStringLiteral("yyyyMMdd")) : "";
}

QString Date::getValueToDateFormat(const QString &digits)
{
    return handOut(digits);
}

QString Date::handOut(const QString &digits) const
{
    const QString text = format(digits);
    if (!text.isEmpty())
        m_handedOut.insert(text, digits);
    return text;
}

QString Date::format(const QString &digits) const
{
    const auto *attrib = getAttrib<DateAttrib>();
    if (!attrib || !isMoment(digits))
        return StringLib::nonString(digits);
    switch (attrib->nIsDateAtom()) {
    case DateAttrib::TimeKind:
        return DateFormatterLib::getTimeValueByFormat(attrib->getFormat(), digits);
    case DateAttrib::DateTimeKind:
        return DateFormatterLib::getDateTimeValueByFormat(DateFormatterLib::getStandardFormat(attrib->getFormat()),
                                                          digits);
    default:
        return DateFormatterLib::getDateValueByFormat(attrib->getFormat(), digits);
    }
}

QString Date::shownText() const
{
    return handOut(digitsIn(getContentString(false)));
}

// Look

void Date::initControl()
{
    makeControl<ValueView>();
}

void Date::drawItem()
{
    Entry::drawItem();
    auto *view = control<ValueView>();
    const auto *attrib = getAttrib<DateAttrib>();
    if (!view || !attrib)
        return;
    drawFrame(m_pPicker ? Focused : NoMark);
    view->setSign(takesInput() ? sign(nIsDateAtom() == DateAttrib::TimeKind) : QImage());
    view->label().setAlign(attrib->alignment());
    view->label().setFont(getFont());
    view->label().setColour(textColour());
    view->label().setText(format(digitsIn(getContentString(false))));
}

// Picking

bool Date::hitTestEnded(const plat::Fingers &touches)
{
    if (!isTapped(touches))
        return false;
    raiseEvent(WidgetEvent::Click);
    openPicker();
    return true;
}

bool Date::becomeFirstResponder()
{
    return openPicker();
}

bool Date::openPicker()
{
    if (m_pPicker)
        return true;
    if (!screen() || !select())
        return false;
    raiseEvent(WidgetEvent::FocusGained);
    if (!screen() || !takesInput() || m_pPicker)
        return false;
    const QDateTime moment = momentOf(digitsIn(getContentString(false)));
    m_start = moment.isValid() ? moment : DateLib::getToday();
    m_pPicker = screenView()->add<DatePickerView>(nIsDateAtom(), m_start);
    m_start = m_pPicker->moment();
    const auto *record = getAttrib<DateAttrib>();
    const QString title = record ? record->getTitle() : QString();
    const char *usual = nIsDateAtom() == DateAttrib::TimeKind ? "Date_choose time" : "Date_choose date";
    m_pPicker->setDialogTitle(title.isEmpty() ? plat::Bundle::text(usual) : title);
    m_pPicker->modifyLayout();
    m_pPicker->onAnswer = [this](int answer) { picked(answer); };
    refresh();
    return true;
}

void Date::picked(int answer)
{
    const QDateTime moment = m_pPicker->moment();
    resignAtom(nullptr);
    const bool isKept = moment == m_start && isMoment(digitsIn(getContentString(false))); // keeps the seconds, too
    if (answer == DatePickerView::Delete)
        changeByUser("");
    else if (answer != DatePickerView::Cancel && !isKept)
        changeByUser(digitsOf(moment));
    if (answer == DatePickerView::Next)
        moveNextTabAtom();
}

bool Date::resignAtom(CAtom *)
{
    if (m_pPicker) {
        m_pPicker->remove();
        m_pPicker.clear();
        refresh();
    }
    return true;
}
