/*
 * Converts objects whose type is known only at run time. The number conversions ask in turn for no
 * object, a text, a Decimal and a built-in number, and give the default value for the rest. Texts
 * are read by LeadingNumber, so "12 won" gives 12. Doubles become text by their shortest digits,
 * with Decimal cutting off what goes beyond 16 decimals.
 */
#include "foundation/values/Kiss.h"

#include "foundation/values/LeadingNumber.h"

#include <QJsonDocument>

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

bool isNumber(const QVariant &object)
{
    // Rests on the order of Qt's type ids: Bool to Double holds the common numbers, Long to Float
    // the other C++ ones, and SChar lies apart from both.
    const int type = object.typeId();
    return (type >= QMetaType::Bool && type <= QMetaType::Double) ||
           (type >= QMetaType::Long && type <= QMetaType::Float) || type == QMetaType::SChar;
}

} // namespace

int Kiss::toInt32(const QString &text)
{
    return LeadingNumber(text).toInt();
}

int Kiss::toInt32(const QVariant &object, int defaultValue)
{
    // No object gives 0 and not the default value, so toBoolean() is false for it even when the
    // default is true.
    if (!object.isValid())
        return 0;
    if (object.typeId() == QMetaType::QString)
        return toInt32(object.toString());
    if (object.typeId() == qMetaTypeId<Decimal>())
        return object.value<Decimal>().toInt();
    if (!isNumber(object))
        return defaultValue;
    // Whole numbers and fractions part here: 4294967297 gives 1 as a 64-bit number but 2147483647
    // as a double.
    if (object.typeId() != QMetaType::Double && object.typeId() != QMetaType::Float)
        return int(object.toLongLong()); // a 64-bit number keeps its low half
    const double value = object.toDouble();
    const double least = std::numeric_limits<int>::min();
    const double most = std::numeric_limits<int>::max();
    // NaN needs its own case, because clamp() would pass it on and its conversion to int is
    // undefined.
    return std::isnan(value) ? 0 : int(std::clamp(value, least, most));
}

double Kiss::toDouble(const QString &text)
{
    return LeadingNumber(text).toDouble();
}

double Kiss::toDouble(const QVariant &object, double defaultValue)
{
    if (!object.isValid())
        return 0;
    if (object.typeId() == QMetaType::QString)
        return toDouble(object.toString());
    if (object.typeId() == qMetaTypeId<Decimal>())
        return object.value<Decimal>().toDouble();
    return isNumber(object) ? object.toDouble() : defaultValue;
}

Decimal Kiss::toDecimal(const QString &text)
{
    return Decimal(text);
}

bool Kiss::toBoolean(const QVariant &object, bool defaultValue)
{
    // The whole part decides, so "-1" is true, while 0.5 and "yes" are false.
    return toInt32(object, int(defaultValue)) != 0;
}

QString Kiss::toString(const QVariant &object, const QString &defaultValue)
{
    switch (object.typeId()) {
    case QMetaType::UnknownType:
        return QStringLiteral("(null)");
    case QMetaType::Nullptr:
        return QStringLiteral("");
    case QMetaType::Bool:
        return object.toBool() ? QStringLiteral("1") : QStringLiteral("0");
    case QMetaType::Double:
    case QMetaType::Float:
        return doubleToString(object.toDouble());
    case QMetaType::QVariantList:
    case QMetaType::QStringList:
    case QMetaType::QVariantMap:
        return QString::fromUtf8(QJsonDocument::fromVariant(object).toJson(QJsonDocument::Compact));
    default:
        break;
    }
    // The id of Decimal is given out at run time and so cannot be a case above.
    if (object.typeId() == qMetaTypeId<Decimal>())
        return object.value<Decimal>().toString();
    const QString text = object.toString();
    // Empty is a proper result for a text; for another type it counts as not convertible.
    if (text.isEmpty())
        return object.typeId() == QMetaType::QString ? QStringLiteral("") : defaultValue;
    return text;
}

QString Kiss::doubleToString(double value)
{
    const QString text = allDigits(value);
    const qsizetype point = text.indexOf(u'.');
    // 0.1 + 0.2 has the shortest digits 0.30000000000000004, which are 17 decimals; rounding to 16
    // leaves "0.3".
    return point < 0 || text.size() - point - 1 <= 16 ? text : Decimal(text).rounded(16, Decimal::Nearest).toString();
}

QString Kiss::allDigits(double value)
{
    // Negative zero also equals 0 and so gets no sign.
    return value == 0 ? QStringLiteral("0") : QString::number(value, 'f', QLocale::FloatingPointShortest);
}
