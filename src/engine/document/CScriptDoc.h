#pragma once

#include "engine/document/QorDoc.h"
#include "engine/script/ScriptResult.h"

#include <map>

class CDataTableServer;
class CTransXMgr;
class CVarArrayX;
class DBMaster;
class FormController;
class ScriptServer;
class Symbol;
class VariantX;

namespace plat {
class View;
}

// A document with a compiled script: the one entry through which events of the form reach it.
class CScriptDoc : public QorDoc
{
    STORED_CLASS(CScriptDoc, QorDoc)
public:
    CScriptDoc();
    ~CScriptDoc() override;

    static void letGo(CScriptDoc *document); // by its last owner: it stays in memory until the present event is over

    bool serializeScript(CArchiveX &archive);

    // The document that opened this one.
    CScriptDoc *getParentDoc() const { return m_pParentDoc.get(); }
    bool setParentDoc(std::shared_ptr<CScriptDoc> parent);

    const QString &exeFormName() const { return m_strExeFormName; } // the name under which the form was opened
    void setExeFormName(const QString &name) { m_strExeFormName = name; }

    DBMaster *getDBMaster() const { return m_objDBMaster.get(); }
    void setDBMaster(std::shared_ptr<DBMaster> master) { m_objDBMaster = std::move(master); }
    bool canTrans() const { return m_bCanTrans; } // saves run in a transaction of the form
    void setCanTrans(bool can) { m_bCanTrans = can; }
    CTransXMgr *getTransXMgr() const { return m_pTransXMgr; } // the open transaction; belongs to the data binding
    void setTransXMgr(CTransXMgr *manager) { m_pTransXMgr = manager; }

    // The script
    ScriptServer *getScriptServer() const { return m_pScriptServer.get(); }
    bool isEblSource() const; // scripts count from one
    bool initScript();
    virtual bool executeScript(std::shared_ptr<CScriptDoc> parent = nullptr);  // the form opens
    virtual bool executeReadEnd(std::shared_ptr<CScriptDoc> parent = nullptr); // the form is read
    bool callMsgHandler(const QString &name, const CVarArrayX &args, VariantX &value);
    bool callFunction(const QString &name, const CVarArrayX &args, VariantX &value);
    // Calls the form's handler of an event. false: it left -1 in its result, and what would follow is cancelled.
    bool callMsgHandlerWithEventId(int eventId, const CVarArrayX &args, VariantX *value = nullptr);
    // Runs the no-code processing in front of (phase 0) or behind (1) an event. -1: the event is cancelled.
    virtual int processEvent(int phase, int eventId);

    int getSymbolType(int symbolId) const;
    QString getSymbolValue(int symbolId) const;
    void setSymbolValue(const VariantX &value, int symbolId);

    // Results of the script's queries
    void addQueryResult(int key, std::shared_ptr<CDataTableServer> table);
    CDataTableServer *findQueryResult(const QString &columnName) const; // nullptr: no result has that column

    // What the next database request is made for
    void setQueryInfo(const QString &properVar, int eventId);
    static QString getScriptMsgString(int eventId);

    // Members of the form and its widgets, by script index (-1: the form) or by name
    virtual ScriptResult getProperty(int index, int propertyId, VariantX &value);
    virtual ScriptResult getPropertyWithObjName(const QString &name, int propertyId, VariantX &value);
    virtual ScriptResult setProperty(int index, int propertyId, const CVarArrayX &args, const VariantX &value);
    virtual ScriptResult setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                                const VariantX &value);
    virtual ScriptResult action(int index, int propertyId, const CVarArrayX &args, VariantX &value);
    virtual ScriptResult actionWithString(const QString &name, int propertyId, const CVarArrayX &args, VariantX &value);
    virtual bool makeScriptIdList() { return false; }
    virtual int getAtomScriptIndex(const QString &) const { return -1; } // by variable name

    // The screen that shows the form, and the views into which its pages put their widgets
    virtual FormController *getUIViewController() const { return nullptr; }
    virtual void setUIViewController(FormController *) {}
    virtual plat::View *getUIView(int) const { return nullptr; }
    virtual void setUIView(plat::View *, int) {}
    virtual void setUIViewTop(plat::View *, int) {}
    virtual void setUIViewBottom(plat::View *, int) {}
    virtual void setUIViewQuickLink(plat::View *, int) {}

protected:
    explicit CScriptDoc(std::shared_ptr<ScriptServer> server); // for documents whose script has a container of its own

private:
    bool runScript(std::shared_ptr<CScriptDoc> parent, int eventId);
    Symbol *findSymbol(int symbolId) const;

    std::shared_ptr<CScriptDoc> m_pParentDoc;
    QString m_strExeFormName = "";
    std::shared_ptr<DBMaster> m_objDBMaster;
    bool m_bCanTrans = false;
    CTransXMgr *m_pTransXMgr = nullptr;
    std::shared_ptr<ScriptServer> m_pScriptServer;
    std::map<int, std::shared_ptr<CDataTableServer>> m_mapQueryResult;
};
