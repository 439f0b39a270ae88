#pragma once

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/widget/Events.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "samples/widgets/Speeches.h"
#include "support/DeviceFiles.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"
#include "widgets/speech/SpeechClasses.h"
#include "widgets/speech/VerbalAtom.h"

#include <QDir>

// The texts that were spoken, each behind its language.
inline QStringList spoken()
{
    return deviceCalls().split('\n').filter("speak ").replaceInStrings("speak ", "");
}

// An open form of an app that has the file "note.txt". The widget under test has the name "IT".
class SpeechForm : public TestForm
{
public:
    static void registerClasses()
    {
        registerInputClasses();
        registerShapeClasses();
        registerSpeechClasses();
    }

    explicit SpeechForm(sample::Form form) : TestForm(std::move(form))
    {
        appSetting->setAppId("app");
        QDir().mkpath(folder());
        FileLib::makeFile(folder() + "/note.txt", QByteArray("\xff\xfen\0o\0t\0e\0", 10));
        FileLib::makeFile(folder() + "/../secret.txt", "secret");
        open();
        bench.step();
    }

    static QString folder() { return AppManager::getAppsPath() + "/app/assets/model_archive"; }
    VerbalAtom &it() const { return *find<VerbalAtom>("IT"); }
    QString text(const QString &name) const { return find<CAtom>(name)->getContentString(true); }
    void tap() { bench.tap(it().getAtomView()); }
    ScriptResult run(int id, std::initializer_list<VariantX> args = {}) const
    {
        VariantX answer;
        return it().action(id, CVarArrayX::arguments(args), answer);
    }
};
