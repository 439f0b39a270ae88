#pragma once

#include "engine/script/DocumentLink.h"

#include <QString>

// A function of a script that a button or a later moment calls. Nothing happens when its form has gone by then.
class ScriptFunction
{
public:
    ScriptFunction(CScriptDoc *document, const QString &name) : m_pDoc(document), m_strName(name) {}

    bool isEmpty() const { return m_strName.isEmpty(); }
    void call() const;
    void callAfter(double seconds) const;

private:
    DocumentLink m_pDoc;
    QString m_strName;
};
