/*
 * Opens a sample form as an installed app and gives tests short calls that act on its widgets by
 * name, with "IT" as the default.
 */
#pragma once

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/widget/CAtom.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/screen/Controller.h"
#include "samples/widgets/Devices.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/device/DeviceClasses.h"

#include <QDir>
#include <QTest>

// An open form of an installed app. The widget under test has the name "IT".
class DeviceForm : public TestForm
{
public:
    explicit DeviceForm(sample::Form form) : TestForm(std::move(form))
    {
        // Both the app id and the archive folder are in place before open(); the id matches the
        // "app" part of folder().
        appSetting->setAppId("app");
        QDir().mkpath(folder());
        open();
    }

    static QString folder() { return AppManager::getAppsPath() + "/app/assets/model_archive"; }

    // The found pointer is dereferenced at once, so the name must belong to a CAtom of the form.
    CAtom &it(const QString &name = "IT") const { return *find<CAtom>(name); }
    QString text(const QString &name) const { return it(name).getContentString(true); }
    void tap(const QString &name = "IT") { bench.tap(it(name).getAtomView()); }
    plat::Controller *presented() { return screen.screen()->presented(); }
    VariantX run(int id, std::initializer_list<VariantX> args = {}, const QString &name = "IT") const
    {
        VariantX answer;
        it(name).action(id, CVarArrayX::arguments(args), answer);
        return answer;
    }
    void set(int id, const VariantX &value) const { it().setProperty(id, {}, value); }
};
