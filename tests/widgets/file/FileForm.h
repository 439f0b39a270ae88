#pragma once

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/widget/Events.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/FileFields.h"
#include "support/DeviceFiles.h"
#include "support/TestForm.h"
#include "widgets/file/FileClasses.h"

#include <QDir>

// An open form of an app with a folder. The widget under test has the name "IT".
template <class Kind> class FileForm : public TestForm
{
public:
    explicit FileForm(sample::Form form) : TestForm(std::move(form))
    {
        appSetting->setAppId("app");
        QDir().mkpath(folder());
        FileLib::makeFile(folder() + "/../secret.txt", "secret");
        open();
        bench.step();
    }

    static QString folder() { return AppManager::getAppsPath() + "/app/assets/model_archive"; }
    Kind &it() const { return *find<Kind>("IT"); }
    void tap() { bench.tap(it().getAtomView()); }
    void answer(int button)
    {
        bench.step(0.5);
        plat::answer(button);
        bench.step(0.5);
    }
    ScriptResult run(int id, std::initializer_list<VariantX> args = {}) const
    {
        VariantX answer;
        return it().action(id, CVarArrayX::arguments(args), answer);
    }
};
