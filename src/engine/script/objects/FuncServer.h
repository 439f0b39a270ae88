#pragma once

#include "engine/script/DocumentLink.h"
#include "engine/script/objects/ExeServer.h"

#include <typeindex>
#include <unordered_map>

class AppSetting;

namespace plat {
class View;
}

// The library of built-in functions as one script sees it, bound to the script's document.
// The functions themselves are rows of BuiltIns.
class FuncServer : public ExeServer
{
public:
    void setDocument(CScriptDoc *document) { m_pDoc = document; }
    CScriptDoc *getDocument() const { return m_pDoc.get(); } // null once the document is closed
    AppSetting *appSetting() const;                          // of the document; null without one
    // Where the script may show something. nullptr: its app was left, and it goes on as a service.
    plat::View *screen() const;

    // What a group of built-ins remembers between the calls of one script; made at first use.
    template <class State> State &state()
    {
        std::shared_ptr<void> &entry = m_states[typeid(State)];
        if (!entry)
            entry = std::make_shared<State>();
        return *static_cast<State *>(entry.get());
    }

    void showAlertMessage(const QString &text) const; // with the button "OK"; the script goes on

    bool isValidServer() override { return true; }
    ScriptResult setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value) override;

private:
    DocumentLink m_pDoc;
    std::unordered_map<std::type_index, std::shared_ptr<void>> m_states;
};
