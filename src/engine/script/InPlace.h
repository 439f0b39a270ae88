#pragma once

#include "foundation/VariantX.h"

// The script machine's short way to the numbers, texts and arrays in script values.
class InPlace
{
public:
    static int *integer(VariantX &value) { return std::get_if<int>(&value.m_value); }
    static const int *integer(const VariantX &value) { return std::get_if<int>(&value.m_value); }
    static QString *text(VariantX &value) { return std::get_if<QString>(&value.m_value); }
    static const QString *text(const VariantX &value) { return std::get_if<QString>(&value.m_value); }
    static CVarArrayX *array(const VariantX &value)
    {
        const auto *array = std::get_if<VariantX::ArrayPointer>(&value.m_value);
        return array ? array->get() : nullptr;
    }

    // False when the value is neither an integer nor a double.
    static bool number(const VariantX &value, double &number)
    {
        if (const double *real = std::get_if<double>(&value.m_value))
            number = *real;
        else if (const int *integer = std::get_if<int>(&value.m_value))
            number = *integer;
        else
            return false;
        return true;
    }

    // Whether it holds something that has to be given back: all but numbers.
    static bool isHeavy(const VariantX &value) { return value.m_value.index() > 2; }

    template <class Number> static void set(VariantX &value, Number number)
    {
        if (isHeavy(value))
            value.clear();
        std::construct_at(&value.m_value, number); // there is nothing to destroy
    }
    static void clear(VariantX &value)
    {
        if (isHeavy(value))
            value.clear();
        else
            std::construct_at(&value.m_value);
    }
    static void copy(VariantX &value, const VariantX &source)
    {
        if (const int *integer = InPlace::integer(source))
            set(value, *integer);
        else if (const double *real = std::get_if<double>(&source.m_value))
            set(value, *real);
        else
            value.copyWith(source);
    }
    static void take(VariantX &value, VariantX &source)
    {
        if (isHeavy(source))
            value = std::move(source);
        else
            copy(value, source);
    }
};
