#pragma once

#include "foundation/values/VariantX.h"

class CArchiveX;

// What a symbol of a compiled script stands for.
enum class SymbolKind {
    None = -1, // an empty place of the table
    Variable,  // also the four server symbols
    Constant,
    Function, // its value is the function's last result
    Temp,
    Field, // a form field; holds a FieldServer once it is used
};

// A global value of a script with its kind and name.
class Symbol : public VariantX
{
public:
    Symbol() = default;
    explicit Symbol(SymbolKind kind) : m_kind(kind) {}

    static Symbol read(CArchiveX &archive);

    SymbolKind getSymbolKind() const { return m_kind; }
    const QString &name() const { return m_strName; } // of a function or a field
    int getFuncExeId() const { return m_wExeId; }     // the statement that is the function

    void setValueWithVariantX(const VariantX &value) // a constant keeps its value
    {
        if (m_kind != SymbolKind::Constant)
            copyWith(value);
    }

    // True for a function whose last result is read outside it.
    bool isResultKept() const { return m_bKeepResult; }
    void keepResult() { m_bKeepResult = true; }

private:
    SymbolKind m_kind = SymbolKind::None;
    bool m_bKeepResult = false;
    int m_wExeId = -1;
    QString m_strName;
};
