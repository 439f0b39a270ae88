/*
 * Writes a one-form app into the apps folder, opens the form through ModelViewController and holds
 * it by a weak pointer, so that isOpen() turns false once the form itself is gone. The constructor
 * starts the runtime, sets a root controller and empties the log that faults() reads later.
 * begin() leaves the form on its way in, and open() adds rest(). document() and find() need a form
 * that is still open.
 */
#include "support/AppBench.h"

#include "RuntimeStart.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "foundation/io/FileLib.h"
#include "host/ModelViewController.h"
#include "platform/screen/Alert.h"
#include "samples/writer/Menu.h"

#include <QDir>

namespace {

const QString g_app = "app", g_form = "form";

QString logFile()
{
    return FileLib::getDocumentsDirectory() + "/log.txt";
}

} // namespace

AppBench::AppBench()
{
    startRuntime();
    plat::Controller::setRoot(std::make_shared<plat::Controller>());
    if (!FileLib::makeFile(logFile(), {}))
        qFatal("%s cannot be written", qPrintable(logFile()));
}

AppBench::~AppBench()
{
    // Both steps belong here and not in the base destructor, which clears the screen and restarts
    // the timeline.
    plat::Controller::setRoot(nullptr);
    step(1); // what the closed form had put off
}

void AppBench::open(const sample::Form &form)
{
    begin(form);
    rest();
}

void AppBench::begin(const sample::Form &form)
{
    const QString folder = AppManager::getAppsPath() + '/' + g_app + "/assets/model_archive";
    sample::Menu menu;
    menu.root.items = {{.title = "Form", .form = g_form + ".QPM"}};
    if (!QDir().mkpath(folder) || !FileLib::makeFile(folder + "/Main.QMU", menu.file()) ||
        !FileLib::makeFile(folder + '/' + g_form + ".QPM", form.file()))
        qFatal("The form cannot be written");
    const auto setting = std::make_shared<AppSetting>();
    setting->setAppId(g_app);
    ModelViewController *opened = ModelViewController::openModel(
        {.model = g_form, .appSetting = setting, .fromController = plat::Controller::top()});
    if (!opened)
        qFatal("The form cannot be opened");
    m_pForm = std::static_pointer_cast<ModelViewController>(opened->shared_from_this());
}

void AppBench::close()
{
    plat::Screen::cancel();
    // An answer may bring up the next alert, so this goes on until none is shown.
    while (plat::shownAlert())
        plat::answer(0);
    if (plat::Controller *above = isOpen() ? m_pForm.lock()->presented() : nullptr)
        above->presenter()->dismiss(false);
    if (const auto form = m_pForm.lock())
        form->closeInFront();
    rest();
}

void AppBench::rest()
{
    step(2);
    settle();
}

VudirERer &AppBench::document() const
{
    return *m_pForm.lock()->vudirERer();
}

CAtom *AppBench::find(const QString &name) const
{
    return document().getAtomByVaName(name);
}

QStringList AppBench::faults() const
{
    QFile file(logFile());
    const QString log = file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
    // Keeps the lines that contain the mark. A log that cannot be read gives no faults.
    return log.split('\n').filter("[ERROR]");
}
