#pragma once

#include "foundation/values/Decimal.h"

#include <QString>
#include <QStringList>
#include <QVariant>

#include <memory>

class CObjectX;
class CStringArray;
class CVarArrayX;
class VxDataTable;

// The one value type of scripts: a number, text, object, list or table. Conversions never fail: what does not apply
// gives 0, "" or nothing.
class VariantX
{
public:
    enum Type : int {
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

    VariantX() {}
    VariantX(int value) : m_nVal(value), m_vt(Integer) {}
    VariantX(bool value) : m_nVal(value), m_vt(Integer) {}
    VariantX(double value) : m_dblVal(value), m_vt(Double) {}
    VariantX(const Decimal &value) : m_dcmVal(value), m_vt(DecimalNumber) {}
    VariantX(const QString &text) { setValueWithString(text); }
    VariantX(const CVarArrayX &values) { setValueWithCVarArrayX(values); }
    VariantX(const CStringArray &texts) { setValueWithCStringArray(texts); }
    explicit VariantX(const QVariant &platformObject) { setValueWithObject(platformObject); }
    explicit VariantX(const VxDataTable &table) { setValueWithDatatable(&table); }
    template <class T> VariantX(T *) = delete; // a literal or an address would become the number 1

    // A copy has no option bits; a value that moves takes them along.
    VariantX(const VariantX &source) { copyWith(source); }
    VariantX(VariantX &&source) noexcept { take(source); }
    VariantX &operator=(const VariantX &source) { return copyWith(source); }
    VariantX &operator=(VariantX &&source) noexcept;
    ~VariantX() { drop(); } // gives back no engine reference: clear() does

    Type type() const { return m_vt; }
    bool isVarArray() const { return m_vt == Array; }
    bool isDatatable() const { return m_vt == DataTable; }
    bool isExeServer() const { return pObjVal() != nullptr; } // holds an engine object

    void setValueWithInt(int value)
    {
        if (m_vt != Integer)
            clear();
        m_nVal = value;
        m_vt = Integer;
    }
    void setValueWithBool(bool value) { setValueWithInt(value); }
    void setValueWithDouble(double value)
    {
        if (m_vt != Double)
            clear();
        m_dblVal = value;
        m_vt = Double;
    }
    void setValueWithDecimal(const Decimal &value);
    void setValueWithString(const QString &text);
    void setValueWithCObjectX(std::shared_ptr<CObjectX> object); // takes an engine reference
    void setValueWithObject(const QVariant &platformObject);
    void setValueWithCVarArrayX(const CVarArrayX &values);
    void setValueWithCStringArray(const CStringArray &texts);
    void setValueWithDatatable(const VxDataTable *table); // a copy; an empty table for null
    void setValueWithVariantX(const VariantX &source) { copyWith(source); }
    VariantX &copyWith(const VariantX &source);

    void initValue() // empty, without giving back the engine reference
    {
        drop();
        m_dwOption = 0;
    }
    void clear() // empty; option bits of an empty value stay
    {
        if (m_vt == EngineObject)
            releaseObject();
        else if (m_vt != Empty)
            initValue();
    }
    CVarArrayX &makeVarArray();   // turns another kind into an empty array
    VxDataTable &makeDataTable(); // turns another kind into an empty table

    int toInt() const { return m_vt == Integer ? m_nVal : convertToInt(); }
    double toDouble() const { return m_vt == Double ? m_dblVal : convertToDouble(); }
    Decimal toDecimal() const;
    bool toBool() const;
    QString toStringX() const;
    QVariant getValue() const;            // a plain number or text for outside code
    QVariant toObject() const;            // the platform object
    QStringList toArray() const;          // the texts of an array's values
    QList<QStringList> toObArray() const; // the texts of each array in an array

    // The object, array or table that this value holds; null for a value of another type.
    const std::shared_ptr<CObjectX> &pObjVal() const;
    template <class T> T *objectAs() const { return dynamic_cast<T *>(pObjVal().get()); }
    CVarArrayX *pvaArray() const { return m_vt == Array ? m_pvaArray : nullptr; }
    VxDataTable *datatable() const { return m_vt == DataTable ? m_datatable : nullptr; }

    // Marks an argument that the called function wrote, so that the caller's variable takes its value.
    bool isOutputParam() const { return getOption(1); }
    void setOutputParam(bool output) { setOption(1, output); }
    bool getOption(int mask) const { return m_dwOption & mask; }
    void setOption(int mask, bool value) { m_dwOption = value ? m_dwOption | mask : m_dwOption & ~mask; }

    static Type getVariantXType(const QString &columnType); // the type of a database column's values

private:
    friend class InPlace; // the script machine's short way to numbers and texts

    int convertToInt() const;
    double convertToDouble() const;
    void releaseObject();

    // `value` is a copy, since the source may lie in what this object holds so far.
    template <class T> void put(T &place, T value, Type type)
    {
        clear();
        new (&place) T(std::move(value));
        m_vt = type;
    }
    void take(VariantX &source) noexcept; // into an empty value; the source is empty after it
    void drop()
    {
        if (m_vt > Double)
            dropObject();
        m_vt = Empty;
    }
    void dropObject();

    // What the type says is in here. All types share one place, since scripts copy and drop values all the time.
    union
    {
        int m_nVal;
        double m_dblVal;
        QString m_strVal;
        std::shared_ptr<CObjectX> m_pObjVal;
        std::shared_ptr<const QVariant> m_pObject;
        CVarArrayX *m_pvaArray;   // owned
        VxDataTable *m_datatable; // owned
        Decimal m_dcmVal;
    };
    Type m_vt = Empty;
    int m_dwOption = 0;
};

static_assert(sizeof(VariantX) <= 48);
