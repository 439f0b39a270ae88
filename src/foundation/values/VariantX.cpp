/*
 * Holds one value of a changing kind in a union, with m_vt telling which member is alive. Setters
 * build the new content through put(), which clears the old value, constructs the member in place
 * and then sets the type. Conversions switch on m_vt and give a fixed answer for kinds without a
 * case. Engine objects carry a reference of their own beside the shared pointer: setting one takes
 * it, clear() gives it back, a move passes it on untouched. take() and dropObject() must know each
 * kind that needs construction or destruction.
 */
#include "foundation/values/VariantX.h"

#include "foundation/archive/CObjectX.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"

#include <algorithm>
#include <cmath>
#include <limits>

VariantX &VariantX::operator=(VariantX &&source) noexcept
{
    if (this != &source) {
        VariantX taken(std::move(source)); // first, since the source may be an element of this value's array
        // Gives back the engine reference of the old value and leaves the union without a live
        // member, as take() needs.
        clear();
        take(taken);
    }
    return *this;
}

void VariantX::setValueWithDecimal(const Decimal &value)
{
    // Assigning to a live Decimal keeps the option bits. put() resets them through clear(), unless
    // the value was empty.
    if (m_vt == DecimalNumber)
        m_dcmVal = value;
    else
        put(m_dcmVal, value, DecimalNumber);
}

void VariantX::setValueWithString(const QString &text)
{
    // A null text becomes "", so that a String set here cannot pass for the missing value that
    // null means in table cells.
    const QString own = text.isNull() ? QStringLiteral("") : text;
    if (m_vt == String)
        m_strVal = own;
    else
        put(m_strVal, own, String);
}

void VariantX::setValueWithCObjectX(std::shared_ptr<CObjectX> object)
{
    if (object)
        object->addRef(); // first, or setting the same object again would end it
    put(m_pObjVal, std::move(object), EngineObject);
}

void VariantX::setValueWithObject(const QVariant &platformObject)
{
    // The QVariant is shared and const, so copyWith() can hand the same one to a copy instead of
    // duplicating it.
    put(m_pObject, std::make_shared<const QVariant>(platformObject), PlatformObject);
}

void VariantX::setValueWithCVarArrayX(const CVarArrayX &values)
{
    // The new array is built before put() deletes the old one, so `values` may be this value's own
    // array or lie inside it.
    put(m_pvaArray, new CVarArrayX(values), Array);
}

void VariantX::setValueWithCStringArray(const CStringArray &texts)
{
    auto *values = new CVarArrayX;
    values->attachWithCStringArray(texts);
    put(m_pvaArray, values, Array);
}

void VariantX::setValueWithDatatable(const VxDataTable *table)
{
    auto *copy = new VxDataTable;
    // A null table leaves the fresh one empty. Otherwise the list of rows is copied but the rows
    // are shared, so setValue() on either table changes the cell in both.
    copy->copy(table);
    put(m_datatable, copy, DataTable);
}

VariantX &VariantX::copyWith(const VariantX &source)
{
    // Copying a value onto itself would otherwise go through clear() and lose its option bits.
    if (this == &source)
        return *this;
    switch (source.m_vt) {
    case Empty:
        clear();
        break;
    case Integer:
        put(m_nVal, source.m_nVal, Integer);
        break;
    case Double:
        put(m_dblVal, source.m_dblVal, Double);
        break;
    case String:
        put(m_strVal, source.m_strVal, String);
        break;
    case EngineObject:
        setValueWithCObjectX(source.m_pObjVal);
        break;
    case PlatformObject:
        put(m_pObject, source.m_pObject, PlatformObject);
        break;
    case Array:
        setValueWithCVarArrayX(*source.m_pvaArray);
        break;
    case DataTable:
        setValueWithDatatable(source.m_datatable);
        break;
    case DecimalNumber:
        put(m_dcmVal, source.m_dcmVal, DecimalNumber);
        break;
    }
    return *this;
}

CVarArrayX &VariantX::makeVarArray()
{
    if (m_vt != Array)
        setValueWithCVarArrayX({});
    // The reference holds only until this value is next set or cleared: put() deletes the old
    // array even when the new content is an array too.
    return *m_pvaArray;
}

VxDataTable &VariantX::makeDataTable()
{
    if (m_vt != DataTable)
        setValueWithDatatable(nullptr);
    return *m_datatable;
}

int VariantX::convertToInt() const
{
    // Integer has no case because toInt() answers it before calling this.
    switch (m_vt) {
    case Double: {
        const double value = m_dblVal;
        const double least = std::numeric_limits<int>::min();
        const double most = std::numeric_limits<int>::max();
        // Casting a double outside the range of int is undefined, so it is clamped first: 3e9
        // gives 2147483647 and -2.7 gives -2. NaN would pass through the clamp, hence its own
        // test.
        return std::isnan(value) ? 0 : int(std::clamp(value, least, most));
    }
    case String:
        return Kiss::toInt32(m_strVal);
    case DecimalNumber:
        return m_dcmVal.toInt();
    default:
        return 0;
    }
}

double VariantX::convertToDouble() const
{
    switch (m_vt) {
    case Integer:
        return m_nVal;
    case String:
        return Kiss::toDouble(m_strVal);
    case DecimalNumber:
        return m_dcmVal.toDouble();
    default:
        return 0;
    }
}

Decimal VariantX::toDecimal() const
{
    switch (m_vt) {
    case Integer:
        return Decimal(m_nVal);
    case Double:
        return Decimal(m_dblVal);
    case String:
        return Decimal(m_strVal);
    case DecimalNumber:
        return m_dcmVal;
    default:
        return {};
    }
}

bool VariantX::toBool() const
{
    switch (m_vt) {
    case Integer:
        return m_nVal != 0;
    case Double:
        return m_dblVal != 0;
    case String: {
        const QString &text = m_strVal;
        return !text.isEmpty() && text != QLatin1String("0"); // " 0" and "0.0" are true
    }
    case DecimalNumber:
        return m_dcmVal.toInt64() != 0;
    default:
        return false;
    }
}

QString VariantX::toStringX() const
{
    switch (m_vt) {
    case Integer:
        return QString::number(m_nVal);
    case Double:
        return Kiss::doubleToString(m_dblVal);
    case String:
        return m_strVal;
    case EngineObject:
        return pObjVal() ? pObjVal()->toString() : QStringLiteral("");
    case Array:
        // An array speaks through its element 0. If that is an array as well, the call repeats one
        // level down.
        return (*pvaArray())[0].toStringX();
    case DecimalNumber:
        return m_dcmVal.toString();
    default:
        return QStringLiteral("");
    }
}

QVariant VariantX::getValue() const
{
    switch (m_vt) {
    case Integer:
        return m_nVal;
    case Double:
        return m_dblVal;
    case DecimalNumber:
        return QVariant::fromValue(m_dcmVal);
    default:
        // The remaining kinds come out as text, so an empty value gives "" and not an invalid
        // QVariant.
        return toStringX();
    }
}

QVariant VariantX::toObject() const
{
    return m_vt == PlatformObject ? *m_pObject : QVariant();
}

QStringList VariantX::toArray() const
{
    return isVarArray() ? pvaArray()->getArray() : QStringList();
}

QList<QStringList> VariantX::toObArray() const
{
    return isVarArray() ? pvaArray()->getObArray() : QList<QStringList>();
}

const std::shared_ptr<CObjectX> &VariantX::pObjVal() const
{
    // The function returns a reference, so it needs a null pointer that outlives the call.
    // Returning m_pObjVal for another type would read the bytes of a different union member.
    static const std::shared_ptr<CObjectX> none;
    return m_vt == EngineObject ? m_pObjVal : none;
}

VariantX::Type VariantX::getVariantXType(const QString &columnType)
{
    // The case of letters counts: "DECIMAL" is a double and "decimal" an exact number.
    static const QHash<QString, Type> types{
        {"int", Integer},    {"INTEGER", Integer}, {"float", Double},   {"double", Double},
        {"numeric", Double}, {"BIGINT", Double},   {"DECIMAL", Double}, {"decimal", DecimalNumber},
    };
    // Unlisted names mean text, among them "char", which VxDataTable answers for a column without
    // a type.
    return types.value(columnType, String);
}

void VariantX::releaseObject()
{
    // The local pointer keeps the object alive while the value is emptied. releaseRef() comes
    // last, so code that it runs and that reaches this value finds it already empty.
    const std::shared_ptr<CObjectX> object = std::move(m_pObjVal);
    initValue();
    if (object)
        object->releaseRef();
}

void VariantX::take(VariantX &source) noexcept
{
    switch (source.m_vt) {
    case Empty:
        break;
    case Integer:
        m_nVal = source.m_nVal;
        break;
    case Double:
        m_dblVal = source.m_dblVal;
        break;
    case String:
        // No member is alive in the target, so this must be a placement new; an assignment would
        // work on an object that was never constructed.
        new (&m_strVal) QString(std::move(source.m_strVal));
        break;
    case EngineObject:
        new (&m_pObjVal) std::shared_ptr<CObjectX>(std::move(source.m_pObjVal));
        break;
    case PlatformObject:
        new (&m_pObject) std::shared_ptr<const QVariant>(std::move(source.m_pObject));
        break;
    case Array:
        // The source must lose the pointer, or initValue() below would delete the array that now
        // belongs here.
        m_pvaArray = std::exchange(source.m_pvaArray, nullptr);
        break;
    case DataTable:
        m_datatable = std::exchange(source.m_datatable, nullptr);
        break;
    case DecimalNumber:
        new (&m_dcmVal) Decimal(std::move(source.m_dcmVal));
        break;
    }
    m_vt = source.m_vt;
    m_dwOption = source.m_dwOption;
    // Moved-from members are still alive and need their destructors, which initValue() runs. It
    // also resets the source's type and option bits.
    source.initValue();
}

void VariantX::dropObject()
{
    // A union destroys nothing by itself, so each kind with a destructor or an owned pointer needs
    // a case. The caller, drop(), sets the type to Empty afterwards.
    switch (m_vt) {
    case String:
        m_strVal.~QString();
        break;
    case EngineObject:
        m_pObjVal.~shared_ptr();
        break;
    case PlatformObject:
        m_pObject.~shared_ptr();
        break;
    case Array:
        delete m_pvaArray;
        break;
    case DataTable:
        delete m_datatable;
        break;
    case DecimalNumber:
        m_dcmVal.~Decimal();
        break;
    default:
        break;
    }
}
