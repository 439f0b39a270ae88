#pragma once

#include "foundation/Decimal.h"

#include <QString>
#include <QStringList>
#include <QVariant>

#include <memory>
#include <variant>

class CObjectX;
class CStringArray;
class CVarArrayX;
class VxDataTable;

// The one value type of scripts: a number, text, object, list or table. Conversions never fail: what does not apply
// gives 0, "" or nothing.
class VariantX
{
public:
    enum Type {
        Empty = 0,
        Integer = 1, // booleans too, as 0 and 1
        Double = 2,
        String = 3,
        EngineObject = 4,   // may hold no object
        PlatformObject = 5, // anything else, such as the bytes of a picture
        Array = 6,
        DataTable = 8,
        DecimalNumber = 9
    };

    VariantX() = default;
    VariantX(int value) : m_value(value) {}
    VariantX(bool value) : m_value(int(value)) {}
    VariantX(double value) : m_value(value) {}
    VariantX(const Decimal &value) : m_value(value) {}
    VariantX(const QString &text) : m_value(text) {}
    VariantX(const CVarArrayX &values) { setValueWithCVarArrayX(values); }
    VariantX(const CStringArray &texts) { setValueWithCStringArray(texts); }
    explicit VariantX(const QVariant &platformObject) { setValueWithObject(platformObject); }
    explicit VariantX(const VxDataTable *table) { setValueWithDatatable(table); }
    template <class T> VariantX(T *) = delete; // a literal or an address would become the number 1

    // A copy has no option bits; a value that moves takes them along.
    VariantX(const VariantX &source) { copyWith(source); }
    VariantX(VariantX &&source) noexcept;
    VariantX &operator=(const VariantX &source) { return copyWith(source); }
    VariantX &operator=(VariantX &&source) noexcept;
    ~VariantX() = default; // gives back no engine reference: clear() does

    Type type() const
    {
        const size_t index = m_value.index();
        return Type(index < DataTable - 1 ? index : index + 1); // there is no 7
    }
    bool isVarArray() const { return type() == Array; }
    bool isDatatable() const { return type() == DataTable; }
    bool isExeServer() const { return pObjVal() != nullptr; } // holds an engine object

    void setValueWithInt(int value)
    {
        if (type() != Integer)
            clear();
        m_value = value;
    }
    void setValueWithBool(bool value) { setValueWithInt(value); }
    void setValueWithDouble(double value);
    void setValueWithDecimal(const Decimal &value);
    void setValueWithString(const QString &text);
    void setValueWithCObjectX(std::shared_ptr<CObjectX> object); // takes an engine reference
    void setValueWithObject(const QVariant &platformObject);
    void setValueWithCVarArrayX(const CVarArrayX &values);
    void setValueWithCStringArray(const CStringArray &texts);
    void setValueWithDatatable(const VxDataTable *table); // a copy; an empty table for null
    void setValueWithVariantX(const VariantX &source) { copyWith(source); }
    VariantX &copyWith(const VariantX &source);

    void initValue();             // empty, without giving back the engine reference
    void clear();                 // empty; option bits of an empty value stay
    CVarArrayX &makeVarArray();   // turns another kind into an empty array
    VxDataTable &makeDataTable(); // turns another kind into an empty table

    int toInt() const;
    double toDouble() const;
    Decimal toDecimal() const;
    bool toBool() const;
    QString toStringX() const;
    QVariant getValue() const;            // a plain number or text for outside code
    QVariant toObject() const;            // the platform object
    QStringList toArray() const;          // the texts of an array's values
    QList<QStringList> toObArray() const; // the same for an array of arrays

    // What a value of that type holds; null for other types.
    const std::shared_ptr<CObjectX> &pObjVal() const;
    template <class T> T *objectAs() const { return dynamic_cast<T *>(pObjVal().get()); }
    CVarArrayX *pvaArray() const;
    VxDataTable *datatable() const;

    // Marks an argument that the called function wrote, so that the caller's variable takes its value.
    bool isOutputParam() const { return getOption(1); }
    void setOutputParam(bool output) { setOption(1, output); }
    bool getOption(int mask) const { return m_dwOption & mask; }
    void setOption(int mask, bool value) { m_dwOption = value ? m_dwOption | mask : m_dwOption & ~mask; }

    static Type getVariantXType(const QString &columnType); // the type of a database column's values

private:
    friend class InPlace; // the script machine's short way to numbers and texts

    struct Drop // lets the two classes below stay declared only
    {
        void operator()(CVarArrayX *array) const;
        void operator()(VxDataTable *table) const;
    };
    using ArrayPointer = std::unique_ptr<CVarArrayX, Drop>;
    using TablePointer = std::unique_ptr<VxDataTable, Drop>;

    // In the order of Type.
    std::variant<std::monostate, int, double, QString, std::shared_ptr<CObjectX>, std::shared_ptr<const QVariant>,
                 ArrayPointer, TablePointer, Decimal>
        m_value;
    int m_dwOption = 0;
};

static_assert(sizeof(VariantX) <= 48);
