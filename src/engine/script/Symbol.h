#pragma once

#include "foundation/VariantX.h"

class CArchiveX;

// What a symbol of a compiled script stands for.
enum class SymbolKind {
    Variable, // also the four server symbols
    Constant,
    Function, // its value is the function's last result
    Temp,
    Field, // a form field; holds a FieldServer once it is used
};

// A global value of a script with its kind and name.
class Symbol : public VariantX
{
public:
    explicit Symbol(SymbolKind kind = SymbolKind::Variable) : m_kind(kind) {}

    void serialize(CArchiveX &archive);

    SymbolKind getSymbolKind() const { return m_kind; }
    const QString &name() const { return m_strName; } // of a function or a field
    int getFuncExeId() const { return m_wExeId; }     // statement of a function's FuncExe

private:
    SymbolKind m_kind;
    int m_wExeId = -1;
    QString m_strName;
};
