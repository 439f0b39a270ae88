#pragma once

#include "engine/script/Symbol.h"

#include <memory>
#include <vector>

class CArchiveX;
class CScriptDoc;
class CVarArrayX;

// The compiled script of one document.
class FormExe
{
public:
    FormExe();
    ~FormExe();

    void serialize(CArchiveX &archive);

    // The first four symbols: the built-in functions, the app's global script, this form and its parent form.
    // false: the script has fewer than four symbols and cannot run.
    bool initServerSymbol(CScriptDoc *document);
    bool setParentForm(CScriptDoc *parent);

    bool useEBLSource() const { return m_bUseEBLSource; } // positions count from 1
    void setUseEBLSource(bool oneBased) { m_bUseEBLSource = oneBased; }

    Symbol *getSymbol(int id); // of the form's global table; null outside

private:
    bool m_bUseEBLSource = false;
};
