#pragma once

#include <memory>

class CScriptDoc;

// Points at a document as long as it lives; for script objects that may outlive it.
class DocumentLink
{
public:
    DocumentLink() = default;
    DocumentLink(CScriptDoc *document); // the link that the document's script server keeps

    CScriptDoc *get() const { return m_target ? *m_target : nullptr; }
    explicit operator bool() const { return get() != nullptr; }
    CScriptDoc *operator->() const { return get(); }

private:
    friend class ScriptServer;

    std::shared_ptr<CScriptDoc *> m_target;
};
