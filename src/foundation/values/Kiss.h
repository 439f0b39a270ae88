#pragma once

#include "foundation/values/Decimal.h"

#include <QVariant>

// Conversions of any object that never fail: what cannot be converted gives 0, "" or the default value.
class Kiss
{
public:
    // A text gives its leading number, 0 when it has none. Too large numbers give the largest one.
    static int toInt32(const QString &text);
    static int toInt32(const QVariant &object, int defaultValue = 0);
    static double toDouble(const QString &text);
    static double toDouble(const QVariant &object, double defaultValue = 0);
    static Decimal toDecimal(const QString &text); // not a number when the text has none
    static bool toBoolean(const QVariant &object, bool defaultValue = false);
    static QString toString(const QVariant &object, const QString &defaultValue = ""); // "(null)" for no object

    // The text of a double everywhere: shortest digits, no exponent, at most 16 decimals. 0.1 + 0.2 gives "0.3".
    static QString doubleToString(double value);
    static QString allDigits(double value); // as many as the number needs to be found again

    template <class Base, class Object> static bool isKindOf(const Object *object)
    {
        return dynamic_cast<const Base *>(object) != nullptr;
    }
};
