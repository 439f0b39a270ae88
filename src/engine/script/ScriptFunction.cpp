#include "engine/script/ScriptFunction.h"

#include "engine/document/CScriptDoc.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Calls.h"

void ScriptFunction::call() const
{
    VariantX unused;
    if (m_pDoc && !isEmpty())
        m_pDoc->callMsgHandler(m_strName, {}, unused);
}

void ScriptFunction::callAfter(double seconds) const
{
    static plat::Calls later;
    later.after(seconds, [self = *this] { self.call(); });
}
