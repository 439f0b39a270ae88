#pragma once

#include "foundation/values/VariantX.h"

#include <QList>

#include <initializer_list>
#include <optional>

class CArrayX;

// No value points into itself, so a list that grows need not touch those that it holds.
Q_DECLARE_TYPEINFO(std::optional<VariantX>, Q_RELOCATABLE_TYPE);

// A growable list of script values. A place may be without value.
//
// The arguments of script calls travel in one: place 0 holds their number, the first argument is at 1.
class CVarArrayX
{
public:
    CVarArrayX() = default;
    static CVarArrayX arguments(std::initializer_list<VariantX> values); // with their number in front

    // The value at the index; an empty one where there is none, so `args[2].toInt()` is always allowed.
    const VariantX &operator[](int index) const;
    int argCount() const { return (*this)[0].toInt(); }
    // An argument that the call fills, null where none was passed. The caller's variable takes its value when the call
    // has marked that value with setOutputParam(). The argument is written in place, for all copies of the list.
    VariantX *output(int index) const { return const_cast<VariantX *>(getAt(index)); }

    int getSize() const { return int(m_values.size()); }
    int getCount() const { return getSize(); }
    bool isEmpty() const { return m_values.empty(); }
    // The same for all copies that still share their values, null for a list that has its own.
    const void *sharedValues() const { return m_values.isDetached() ? nullptr : m_values.constData(); }
    void setSize(int size);
    void removeAll() { m_values.clear(); }
    void clear() { removeAll(); }

    VariantX *getAt(int index) { return hasValue(index) ? &*m_values[index] : nullptr; } // null where there is none
    const VariantX *getAt(int index) const { return hasValue(index) ? &*m_values[index] : nullptr; }
    void setAt(int index, VariantX value); // does nothing outside the list
    void setAtGrow(int index, VariantX value);
    int add(VariantX value); // answers its index
    void insertAt(int index, VariantX value);
    void removeAt(int index);

    void copy(const CVarArrayX &source);
    void attachWithCStringArray(const CArrayX &values); // script values as they are, texts and numbers wrapped
    QStringList getArray() const;                       // the texts of the values
    QList<QStringList> getObArray() const;              // a list for each value: an array gives its own texts

private:
    bool hasValue(int index) const { return index >= 0 && index < getSize() && m_values[index]; }

    QList<std::optional<VariantX>> m_values; // copies share it until one changes
};
