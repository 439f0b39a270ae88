/*
 * Holds one script value in m_value, whose active alternative alone decides what type() says, next
 * to a set of option bits. The setters and copyWith() complete the new content first, then call
 * clear() and store it, because the argument may belong to the old content. clear() is also the
 * place where an engine object's reference is given back. Arrays and tables are copied for each
 * value, while a platform object is shared as a constant. The conversions branch on type() and
 * have a default for kinds that do not apply.
 */
#include "foundation/VariantX.h"

#include "foundation/CObjectX.h"
#include "foundation/CStringArray.h"
#include "foundation/CVarArrayX.h"
#include "foundation/Kiss.h"
#include "foundation/VxDataTable.h"

#include <algorithm>
#include <cmath>
#include <limits>

// Leaves the source Empty with no option bits. A plain move of the variant would keep its
// alternative, so the source would still call itself an Array while pvaArray() gave null. An
// engine reference changes hands here without addRef() or releaseRef().
VariantX::VariantX(VariantX &&source) noexcept
    : m_value(std::exchange(source.m_value, {})), m_dwOption(std::exchange(source.m_dwOption, 0))
{}

VariantX &VariantX::operator=(VariantX &&source) noexcept
{
    if (this != &source) {
        VariantX taken(std::move(source)); // first, since the source may be an element of this value's array
        // Gives back the engine reference this value held; the one in taken is already counted.
        clear();
        m_value = std::move(taken.m_value);
        m_dwOption = taken.m_dwOption;
    }
    return *this;
}

// Option bits survive when the type stays the same, since clear() is skipped then. A Double marked
// as an output parameter keeps its mark here, while a String with that mark loses it.
void VariantX::setValueWithDouble(double value)
{
    if (type() != Double)
        clear();
    m_value = value;
}

void VariantX::setValueWithDecimal(const Decimal &value)
{
    if (type() != DecimalNumber)
        clear();
    m_value = value;
}

void VariantX::setValueWithString(const QString &text)
{
    // A null text is stored as an empty one that is not null, so toStringX() does not hand out a
    // null text after this call.
    const QString own = text.isNull() ? QStringLiteral("") : text; // the text may lie in what clear() drops
    if (type() != String)
        clear();
    m_value = own;
}

// A null object is allowed: the type is then EngineObject, but isExeServer() is false. Option bits
// are lost even if an object was held before.
void VariantX::setValueWithCObjectX(std::shared_ptr<CObjectX> object)
{
    if (object)
        object->addRef(); // first, or setting the same object again would end it
    clear();
    m_value = std::move(object);
}

void VariantX::setValueWithObject(const QVariant &platformObject)
{
    // Copied before clear(), since the argument may lie inside the object that this value holds.
    auto object = std::make_shared<const QVariant>(platformObject);
    clear();
    m_value = std::move(object);
}

void VariantX::setValueWithCVarArrayX(const CVarArrayX &values)
{
    // The copy comes first, as the argument may be this value's own array or one nested in it,
    // which clear() destroys.
    ArrayPointer array(new CVarArrayX(values));
    clear();
    m_value = std::move(array);
}

void VariantX::setValueWithCStringArray(const CStringArray &texts)
{
    ArrayPointer array(new CVarArrayX);
    array->attachWithCStringArray(texts);
    clear();
    m_value = std::move(array);
}

void VariantX::setValueWithDatatable(const VxDataTable *table)
{
    // A new table is filled before the old one goes, so passing this value's own datatable() is
    // possible.
    TablePointer copy(new VxDataTable);
    copy->copy(table);
    clear();
    m_value = std::move(copy);
}

VariantX &VariantX::copyWith(const VariantX &source)
{
    // Without this test, copying a value onto itself would go through clear() and lose its option
    // bits.
    if (this == &source)
        return *this;
    // The source may be an element of the array held here. Each case therefore takes what it needs
    // out of the source before clear(), and nothing reads the source afterwards.
    switch (source.type()) {
    case Empty:
        clear();
        break;
    case Integer: {
        const int value = std::get<int>(source.m_value);
        clear();
        m_value = value;
        break;
    }
    case Double: {
        const double value = std::get<double>(source.m_value);
        clear();
        m_value = value;
        break;
    }
    case String: {
        QString text = std::get<QString>(source.m_value);
        clear();
        m_value = std::move(text);
        break;
    }
    case EngineObject:
        // The setter adds an engine reference for the copy, so each copy of an object needs its
        // own clear().
        setValueWithCObjectX(source.pObjVal());
        break;
    case PlatformObject: {
        // Only the pointer is copied. Sharing works because the QVariant behind it is constant.
        auto object = std::get<std::shared_ptr<const QVariant>>(source.m_value);
        clear();
        m_value = std::move(object);
        break;
    }
    case Array:
        setValueWithCVarArrayX(*source.pvaArray());
        break;
    case DataTable:
        setValueWithDatatable(source.datatable());
        break;
    case DecimalNumber: {
        Decimal value = std::get<Decimal>(source.m_value);
        clear();
        m_value = std::move(value);
        break;
    }
    }
    return *this;
}

void VariantX::initValue()
{
    m_value = std::monostate();
    m_dwOption = 0;
}

void VariantX::clear()
{
    if (type() == Empty)
        return;
    // Has to be a copy, not a reference: pObjVal() refers into m_value, which initValue() resets.
    // The copy keeps the object alive until releaseRef() is done, and by then this value is
    // already Empty.
    const std::shared_ptr<CObjectX> object = pObjVal();
    initValue();
    if (object)
        object->releaseRef();
}

// An array that is already there is returned with its values. The reference is good only until
// this value is cleared or gets another array.
CVarArrayX &VariantX::makeVarArray()
{
    if (type() != Array)
        setValueWithCVarArrayX({});
    return *pvaArray();
}

VxDataTable &VariantX::makeDataTable()
{
    if (type() != DataTable)
        setValueWithDatatable(nullptr);
    return *datatable();
}

int VariantX::toInt() const
{
    switch (type()) {
    case Integer:
        return std::get<int>(m_value);
    case Double: {
        const double value = std::get<double>(m_value);
        const double least = std::numeric_limits<int>::min();
        const double most = std::numeric_limits<int>::max();
        // A conversion to int drops the fraction and is undefined outside the range of int or for
        // NaN, hence the test and the clamp. So -2.7 gives -2, 3e9 gives 2147483647 and NaN gives
        // 0.
        return std::isnan(value) ? 0 : int(std::clamp(value, least, most));
    }
    case String:
        return Kiss::toInt32(std::get<QString>(m_value));
    case DecimalNumber:
        return std::get<Decimal>(m_value).toInt();
    default:
        return 0;
    }
}

double VariantX::toDouble() const
{
    switch (type()) {
    case Integer:
        return std::get<int>(m_value);
    case Double:
        return std::get<double>(m_value);
    case String:
        return Kiss::toDouble(std::get<QString>(m_value));
    case DecimalNumber:
        return std::get<Decimal>(m_value).toDouble();
    default:
        return 0;
    }
}

Decimal VariantX::toDecimal() const
{
    switch (type()) {
    case Integer:
        return Decimal(std::get<int>(m_value));
    case Double:
        return Decimal(std::get<double>(m_value));
    case String:
        return Decimal(std::get<QString>(m_value));
    case DecimalNumber:
        return std::get<Decimal>(m_value);
    default:
        return {};
    }
}

// An engine object, a platform object, an array or a table counts as false even when it is there;
// use isExeServer() or type() to test for one.
bool VariantX::toBool() const
{
    switch (type()) {
    case Integer:
        return std::get<int>(m_value) != 0;
    case Double:
        return std::get<double>(m_value) != 0;
    case String: {
        const QString &text = std::get<QString>(m_value);
        return !text.isEmpty() && text != QLatin1String("0"); // " 0" and "0.0" are true
    }
    case DecimalNumber:
        return std::get<Decimal>(m_value).toInt64() != 0;
    default:
        return false;
    }
}

QString VariantX::toStringX() const
{
    switch (type()) {
    case Integer:
        return QString::number(std::get<int>(m_value));
    case Double:
        return Kiss::doubleToString(std::get<double>(m_value));
    case String:
        return std::get<QString>(m_value);
    case EngineObject:
        return pObjVal() ? pObjVal()->toString() : QStringLiteral("");
    case Array:
        // An array stands for its first value. The call recurses, so for an array in an array it
        // is the first value of the inner one.
        return (*pvaArray())[0].toStringX();
    case DecimalNumber:
        return std::get<Decimal>(m_value).toString();
    default:
        return QStringLiteral("");
    }
}

QVariant VariantX::getValue() const
{
    switch (type()) {
    case Integer:
        return std::get<int>(m_value);
    case Double:
        return std::get<double>(m_value);
    case DecimalNumber:
        return QVariant::fromValue(std::get<Decimal>(m_value));
    // Other kinds go out as text, so an Empty value becomes "" and not an invalid QVariant.
    default:
        return toStringX();
    }
}

QVariant VariantX::toObject() const
{
    const auto *object = std::get_if<std::shared_ptr<const QVariant>>(&m_value);
    return object ? **object : QVariant();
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
    // The method returns a reference, so other types need a null pointer that outlives the call.
    static const std::shared_ptr<CObjectX> none;
    const auto *object = std::get_if<std::shared_ptr<CObjectX>>(&m_value);
    return object ? *object : none;
}

// The value keeps ownership. The pointer allows changes although the method is const, and it
// dangles once the value is cleared or set to another array.
CVarArrayX *VariantX::pvaArray() const
{
    const auto *array = std::get_if<ArrayPointer>(&m_value);
    return array ? array->get() : nullptr;
}

VxDataTable *VariantX::datatable() const
{
    const auto *table = std::get_if<TablePointer>(&m_value);
    return table ? table->get() : nullptr;
}

VariantX::Type VariantX::getVariantXType(const QString &columnType)
{
    // The case of letters counts: "DECIMAL" is a double and "decimal" an exact number.
    static const QHash<QString, Type> types{
        {"int", Integer},    {"INTEGER", Integer}, {"float", Double},   {"double", Double},
        {"numeric", Double}, {"BIGINT", Double},   {"DECIMAL", Double}, {"decimal", DecimalNumber},
    };
    // A name that is not in the map, such as "varchar" or "Integer", gives String.
    return types.value(columnType, String);
}

// CVarArrayX is a complete type in this file, so delete runs its destructor; where it is only
// declared that would not be so.
void VariantX::Drop::operator()(CVarArrayX *array) const
{
    delete array;
}

void VariantX::Drop::operator()(VxDataTable *table) const
{
    delete table;
}
