#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

// One piece of a compiled formula: a name, a constant, an operator or a function.
class Token : public CObjectX
{
    STORED_CLASS(Token, CObjectX)
public:
    enum Kind { None = -1, Name = 50, Text = 51, Number = 52, Boolean = 53, Operator = 100, Function = 200 };

    Token() = default;
    Token(const QString &text, int kind) : m_strToken(text), m_nTokenKind(kind) {}

    void serialize(CArchiveX &archive) override;

    const QString &getTokenString() const { return m_strToken; }
    void setTokenString(const QString &text) { m_strToken = text; }
    int getTokenKind() const { return m_nTokenKind; } // one of Kind, else the operator's own type code
    void setTokenKind(int kind) { m_nTokenKind = kind; }

private:
    QString m_strToken = "";
    int m_nTokenKind = None;
};
