/*
 * Reads and writes the type and content of a VariantX directly, which spares plain numbers the
 * general copying and clearing. The type decides which member counts, so readers check it first,
 * and writers give back a heavy content before they set a new type.
 */
#pragma once

#include "foundation/values/VariantX.h"

// The script machine's short way to the numbers, texts and arrays in script values.
class InPlace
{
public:
    // Null for another type. The pointer leads into the value itself, so it must not be used once
    // the value changes its type.
    static int *integer(VariantX &value) { return value.m_vt == VariantX::Integer ? &value.m_nVal : nullptr; }
    static const int *integer(const VariantX &value) { return integer(const_cast<VariantX &>(value)); }
    static QString *text(VariantX &value) { return value.m_vt == VariantX::String ? &value.m_strVal : nullptr; }
    static const QString *text(const VariantX &value) { return text(const_cast<VariantX &>(value)); }
    static CVarArrayX *array(const VariantX &value) { return value.pvaArray(); }

    // False when the value is neither an integer nor a double.
    static bool number(const VariantX &value, double &number)
    {
        // Integers are widened to double; on false, the output keeps what it had.
        if (value.m_vt == VariantX::Double)
            number = value.m_dblVal;
        else if (value.m_vt == VariantX::Integer)
            number = value.m_nVal;
        else
            return false;
        return true;
    }

    // Whether the value holds something that has to be given back: all but numbers.
    static bool isHeavy(const VariantX &value) { return value.m_vt > VariantX::Double; }

    static void set(VariantX &value, int number)
    {
        // Overwriting the type of a text or object without this would leave its content
        // unreleased.
        if (isHeavy(value))
            value.clear();
        value.m_nVal = number;
        value.m_vt = VariantX::Integer;
    }
    static void set(VariantX &value, double number)
    {
        if (isHeavy(value))
            value.clear();
        value.m_dblVal = number;
        value.m_vt = VariantX::Double;
    }
    static void clear(VariantX &value)
    {
        if (isHeavy(value))
            value.clear();
        else
            value.m_vt = VariantX::Empty;
    }
    static void copy(VariantX &value, const VariantX &source)
    {
        // The number is passed by value, so copying a number onto itself works too.
        if (const int *integer = InPlace::integer(source))
            set(value, *integer);
        else if (source.m_vt == VariantX::Double)
            set(value, source.m_dblVal);
        else
            value.copyWith(source);
    }
    static void take(VariantX &value, VariantX &source)
    {
        // Heavy contents are moved, so the source must not be read for its old value afterwards;
        // numbers are simply copied.
        if (isHeavy(source))
            value = std::move(source);
        else
            copy(value, source);
    }
};
