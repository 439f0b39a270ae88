#pragma once

#include <QString>

// An error inside a script call. The expression that made the call yields nothing, and the script goes on
// with its next statement.
class ScriptError
{
public:
    explicit ScriptError(const QString &name) : m_name(name) {}
    virtual ~ScriptError() = default;

    const QString &name() const { return m_name; }

private:
    QString m_name;
};
