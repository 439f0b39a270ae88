#include "engine/script/objects/FuncServer.h"

#include "engine/app/AppHost.h"
#include "engine/document/CScriptDoc.h"
#include "engine/roles/FormController.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/machine/InPlace.h"
#include "engine/script/machine/ScriptOperators.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/dialogs/VxModalView.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"

AppSetting *FuncServer::appSetting() const
{
    return m_pDoc ? m_pDoc->appSetting() : nullptr;
}

plat::View *FuncServer::screen() const
{
    FormController *form = m_pDoc ? m_pDoc->getUIViewController() : nullptr;
    if (!form && !appSetting())
        return nullptr;
    plat::Controller *screen = form ? form->screen() : AppHost::frontScreen(*appSetting());
    return screen ? VxModalView::placeFor(*screen) : nullptr;
}

void FuncServer::showAlertMessage(const QString &text) const
{
    if (screen())
        VxAlertView::showSimpleAlertViewWithTitle("", text, plat::Bundle::text("OK"));
}

ScriptResult FuncServer::setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value)
{
    VxLog::debug(QStringLiteral("wProId : %1").arg(propertyId));
    const BuiltIn *builtIn = BuiltIns::find(propertyId);
    if (!builtIn || !builtIn->set)
        return ScriptResult::NotServed;
    return args.argCount() < builtIn->needed ? ScriptResult::BadArguments
                                             : builtIn->set(*this, builtIn->code, args, value);
}

ScriptResult FuncServer::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    const BuiltIn *builtIn = BuiltIns::find(propertyId);
    if (!builtIn)
        return ScriptResult::NotServed;
    const int count = args.argCount();
    if (count < builtIn->needed)
        return ScriptResult::BadArguments;
    // Unlike members of objects, built-ins get no list when there are no arguments.
    const ScriptResult result = builtIn->call(*this, builtIn->code, count > 0 ? args : CVarArrayX(), value);
    if (const QString *text = InPlace::text(value))
        checkLength(text->size());
    return result;
}
