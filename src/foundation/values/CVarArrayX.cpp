/*
 * Keeps script values in a list whose places may be without value, and converts between it and
 * plain objects or texts. Reading a place that has no value gives an empty one, and setting,
 * inserting or removing outside the list does nothing; setAtGrow() lengthens it instead. The
 * conversions to texts leave places without value out, so their results can be shorter than the
 * list.
 */
#include "foundation/values/CVarArrayX.h"

#include "foundation/containers/CArrayX.h"

namespace {

VariantX valueOf(const QVariant &object)
{
    // A bool becomes a whole number, so true arrives as 1. Types without a case are wrapped as
    // objects.
    switch (object.typeId()) {
    case QMetaType::QString:
        return object.toString();
    case QMetaType::Bool:
    case QMetaType::Int:
        return object.toInt();
    case QMetaType::Double:
        return object.toDouble();
    default:
        return VariantX(object);
    }
}

} // namespace

CVarArrayX CVarArrayX::arguments(std::initializer_list<VariantX> values)
{
    CVarArrayX array;
    // The number goes in first because argCount() reads place 0: two arguments "x" and 5 give 2,
    // "x", 5.
    array.add(int(values.size()));
    for (const VariantX &value : values)
        array.add(value);
    return array;
}

const VariantX &CVarArrayX::operator[](int index) const
{
    // Static, as the reference handed out must outlive the call.
    static const VariantX none;
    const VariantX *value = getAt(index);
    return value ? *value : none;
}

void CVarArrayX::setSize(int size)
{
    // New places are without value; a negative size empties the list.
    m_values.resize(qMax(size, 0));
}

void CVarArrayX::setAt(int index, VariantX value)
{
    if (index >= 0 && index < getSize())
        m_values[index] = std::move(value);
}

void CVarArrayX::setAtGrow(int index, VariantX value)
{
    // With 2 places, index 5 makes the size 6 and leaves places 2 to 4 without value. A negative
    // index passes this check and is ignored by setAt().
    if (index >= getSize())
        setSize(index + 1);
    setAt(index, std::move(value));
}

int CVarArrayX::add(VariantX value)
{
    m_values.emplace_back(std::move(value));
    return getSize() - 1;
}

void CVarArrayX::insertAt(int index, VariantX value)
{
    // An index equal to the size is allowed and appends.
    if (index >= 0 && index <= getSize())
        m_values.emplace(m_values.begin() + index, std::move(value));
}

void CVarArrayX::removeAt(int index)
{
    if (index >= 0 && index < getSize())
        m_values.erase(m_values.begin() + index);
}

void CVarArrayX::copy(const CVarArrayX &source)
{
    QList<std::optional<VariantX>> values = source.m_values; // the source may lie in one of this array's values
    m_values = std::move(values);
}

void CVarArrayX::attachWithCStringArray(const CArrayX &values)
{
    QList<std::optional<VariantX>> attached;
    // An invalid object still takes a place, so the indexes stay those of the source array.
    for (const QVariant &object : values.nsArray()) {
        if (const auto *value = objectCast<VariantX>(object))
            attached.emplace_back(*value);
        else if (object.isValid())
            attached.emplace_back(valueOf(object));
        else
            attached.emplace_back();
    }
    m_values = std::move(attached);
}

QStringList CVarArrayX::getArray() const
{
    QStringList texts;
    for (const auto &value : m_values) {
        if (value)
            texts.append(value->toStringX());
    }
    return texts;
}

QList<QStringList> CVarArrayX::getObArray() const
{
    QList<QStringList> rows;
    for (const auto &value : m_values) {
        if (value)
            rows.append(value->isVarArray() ? value->toArray() : QStringList(value->toStringX()));
    }
    return rows;
}
