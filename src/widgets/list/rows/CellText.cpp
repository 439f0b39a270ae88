#include "widgets/list/rows/CellText.h"

#include "foundation/text/DateFormatterLib.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/LeadingNumber.h"
#include "widgets/input/text/Input.h"
#include "widgets/list/base/BrowseAtom.h"

namespace {

const QString g_minutes = QStringLiteral("분"); // makes a date format one of times
const QString g_morning = QStringLiteral("오전");
const QString g_afternoon = QStringLiteral("오후");

QString withColons(QString time)
{
    switch (time.size()) {
    case 4:
        return time.insert(2, u':');
    case 6:
        return time.insert(4, u':').insert(2, u':');
    case 9:
        return time.startsWith(g_morning) || time.startsWith(g_afternoon) ? time.insert(7, u':').insert(5, u':') : time;
    case 15:
        return time.insert(13, u':');
    default:
        return time;
    }
}

QString dateText(const QString &value, const QString &format)
{
    const QString digits = StringLib::digits(value);
    const bool isTime = format.contains(g_minutes);
    if (!DateFormatterLib::isLongEnough(digits, isTime))
        return value;
    if (isTime) {
        const QString time = DateFormatterLib::getTimeValueByFormat(format, digits);
        return time.contains(g_minutes) ? time : withColons(time);
    }
    return DateFormatterLib::getDateValueByFormat(format, digits);
}

QString replaceValue(const QString &value, const BrowseAtom &column)
{
    if (column.display().contains(DisplayKind::User))
        return column.getValueByUserType(value).value_or(value);
    if (column.display().contains(DisplayKind::Date))
        return dateText(value, QString(column.display()).remove(DisplayKind::Date));
    return value;
}

bool isNumber(const QString &text)
{
    const LeadingNumber number(text);
    return number.isFound() && number.all.size() == text.size();
}

QString integerText(const QString &text)
{
    const qsizetype point = text.indexOf(u'.');
    const QString whole = point > 0 ? text.first(point) : text;
    if (whole.indexOf(u',') > 0)
        return whole;
    return isNumber(text) ? StringLib::insertComma(QString::number(LeadingNumber(whole).toInt64())) : text;
}

QString fractionText(QString text, const BrowseAtom &column)
{
    if (!isNumber(text))
        return text;
    if (column.display().startsWith(DisplayKind::Period))
        text = StringLib::handlePeriod(text, StringLib::trimCharacters(column.display(), DisplayKind::Period));
    else if (column.period() > 0) // a sum has more decimals than the column
        text = StringLib::handlePeriod(text, QString::number(column.period()));
    // Separators would cut into an exponent.
    return text.contains(u'e', Qt::CaseInsensitive) ? text : StringLib::insertComma(text);
}

} // namespace

QString CellText::modifyDataValue(const QString &value, const BrowseAtom &column)
{
    const QString &type = column.dataType();
    if (column.period() > 0 && type != u"char" && type != u"varchar" && type != u"datetime") {
        const QString number = Input::withoutThousands(StringLib::trimAll(value));
        return isNumber(number) ? StringLib::handlePeriod(number, QString::number(column.period())) : value;
    }
    return column.display().isEmpty() || value.isEmpty() ? value : replaceValue(value, column);
}

QString CellText::getTextBydataType(const QString &value, const BrowseAtom &column)
{
    const QString &type = column.dataType();
    if (type == u"int")
        return column.display().startsWith(DisplayKind::User) ? value : integerText(StringLib::trimAll(value));
    if (type == u"float" || type == u"double")
        return fractionText(StringLib::trimAll(value), column);
    return StringLib::trimAll(value);
}

bool CellText::isNumeric(const BrowseAtom &column)
{
    const QString &type = column.dataType();
    return type == u"int" || type == u"float" || type == u"double";
}
