#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/objects/ExeServer.h"

class CArchiveX;
class FormExe;

// The script container of one document: reads the compiled script and calls its handlers and functions.
class ScriptServer : public ExeServer
{
public:
    ScriptServer();
    ~ScriptServer() override;

    void serialize(CArchiveX &archive) override;

    // The document that owns the script. It passes null when it goes, which ends all links to it.
    void setDocument(CScriptDoc *document);
    CScriptDoc *getDocument() const { return m_pDoc.get(); }
    const DocumentLink &documentLink() const { return m_pDoc; }
    FormExe *getFormExe() const { return m_pFormExe.get(); } // null without a compiled script

    bool isOpen() const { return getOption(Open); }
    void setOpen(bool open) { setOption(Open, open); }
    bool hasScriptExe() const { return getOption(HasScriptExe); }
    bool hasScriptSource() const { return getOption(HasScriptSource); }
    bool hasIndexSource() const { return getOption(HasIndexSource); }
    bool isEBLScriptSource() const { return getOption(OneBased); } // positions count from 1
    bool getOption(int mask) const { return (m_dwOption & mask) != 0; }
    void setOption(int mask, bool value);

    // Makes the script ready without running its global statements.
    bool initScript(CScriptDoc *document);
    // Makes the script ready and runs its global statements.
    bool executeScript(CScriptDoc *document);

    // Runs an event's handler; false when the script has none. `value` receives the handler's result.
    // While a handler runs, only forced calls run another: those whose name begins with "@", and a few events.
    bool callMsgHandler(const QString &name, const CVarArrayX &args, VariantX &value);
    // Runs a function of the script, also while a handler runs.
    bool callFunction(const QString &name, const CVarArrayX &args, VariantX &value);

    bool isValidServer() override;
    ScriptResult action(int objectIndex, int propertyId, const CVarArrayX &args, VariantX &value) override;
    ScriptResult actionWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                   VariantX &value) override;

private:
    enum Option {
        Open = 0x1,
        HasScriptExe = 0x10000,
        HasScriptSource = 0x20000,
        HasIndexSource = 0x40000,
        OneBased = 0x100000,
    };

    bool prepare(CScriptDoc *document);

    int m_dwOption = 0;
    std::shared_ptr<FormExe> m_pFormExe; // kept by a running script too
    DocumentLink m_pDoc;
};
