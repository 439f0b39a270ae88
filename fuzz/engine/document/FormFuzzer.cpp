#include "engine/app/AppManager.h"
#include "engine/script/PhoneScripts.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/GZipArchive.h"
#include "host/ModelViewController.h"
#include "platform/core/Clock.h"
#include "samples/App.h"
#include "samples/bees/BeesApp.h"
#include "samples/customers/Customers.h"
#include "samples/widgets/Inputs.h"
#include "support/Fuzzer.h"
#include "support/TestForm.h"

#include <QDir>

// Reads damaged forms and pages of books, opens what is left of them over the database of a sample, draws it, touches
// it and types into it. The first byte says which, the second one chooses the database.
namespace {

enum Kind : char { Whole = 'f', BookPage = 'p' };

// One widget, which a script and steps without code work on.
QByteArray formWith(const std::shared_ptr<sample::Widget> &widget)
{
    sample::Form form("One");
    widget->record()->name = "ONE";
    widget->rect = {20, 20, 440, 60};
    form.add(widget);
    form.script.text = "var text; function get(a) { return ONE.value & a; }"
                       "on open() { ONE.value = \"12\"; ONE.hidden = 0; text = ONE.title; }";
    sample::Entry &entry = form.processing.after(34);
    entry.conditions = {{"ONE", sample::Condition::NotEqual, "\"x\""}};
    entry.step<sample::WidgetStep>("ONE", 203).input = "7";
    entry.step<sample::ScriptStep>("get", QStringList{"1"}).output = "text";
    entry.step<sample::BuiltInStep>(26, QStringList{"-1"}).output = "ONE";
    return form.content();
}

// It finds widgets and a screen, unlike those that run alone.
QByteArray formWith(const char *script)
{
    sample::Form form("Phone");
    form.add<sample::Action>("버튼_Execute");
    form.script.text = script + QString("on open() { run(); }");
    return form.content();
}

sample::Form serviceForm()
{
    using Node = sample::DataNode;
    sample::ServiceCall call{.name = "Call", .regNum = "R1", .parameters = {{"a", "#A"}}};
    for (const Node::Format format : {Node::Json, Node::Xml, Node::Text, Node::Bytes})
        call.receive << Node{.format = format,
                             .name = "r",
                             .valueType = Node::Group,
                             .children = {{.format = format, .name = "a", .variable = "#A"}}};
    call.send = call.receive;
    sample::Form form("Services");
    form.serviceCalls = {call};
    return form;
}

// What chance hardly makes: a widget that stands in the file more than once, and widgets that have one record.
sample::Form tangledForm()
{
    sample::Form form("Tangled");
    form.addPage();
    auto &input = form.add<sample::Input>("INPUT");
    form.data.tie(input, {"CUSTOMER", "NAME"});
    auto &popup = form.add<sample::BindPopup>("POPUP", {20, 100, 440, 60});
    popup.bind(input);
    popup.bind(popup);
    form.add(std::make_shared<sample::Input>(input));
    for (const auto &widget : std::vector(form.page().widgets)) {
        form.page(0).widgets.push_back(widget);
        form.page(1).widgets.push_back(widget);
    }
    // The last to read the record is a widget that stands on no page.
    auto &chart = form.add<sample::Action>("CHART", {20, 200, 440, 60});
    chart.attrib.action = 8;
    chart.attrib.chartItems = {std::make_shared<sample::Input>(input)};
    return form;
}

struct Database
{
    QByteArray moduleKey;
    QByteArray file;
};

// Of all samples, with no more rows than a screen shows.
const QList<Database> &databases()
{
    static const QList<Database> all = [] {
        QList<Database> databases;
        for (const sample::App &app : sample::allApps()) {
            const sample::DataSource &source = app.package.common;
            const QByteArray fewer = source.moduleKey == "STOCK" ? "DELETE FROM ITEM WHERE ROWID > 30;"
                                                                   "DELETE FROM MOVES WHERE NO > 30; VACUUM;"
                                                                 : "";
            databases.append({source.moduleKey.toLatin1(),
                              sample::makeDatabase(fewer, app.package.files.value(source.database))});
        }
        return databases;
    }();
    return all;
}

QByteArray bookWith(const QByteArray &page)
{
    static const QMap<QString, QByteArray> book = sample::bees().package.files;
    QMap<QString, QByteArray> files = book;
    files["Pages/page1.QEBP"] = page;
    return sample::zip(files);
}

// An app with nothing but that file and a database.
std::shared_ptr<AppSetting> newApp(const QString &name, const QByteArray &file, const Database &database)
{
    FileLib::remove(FileLib::getDocumentsDirectory());
    const QString folder = AppManager::getAppsPath() + "/Shop";
    const QString models = folder + "/assets/model_archive";
    const QByteArray project = "com.tarnwick.vkandroid.project.commondb=1$Main$app.db$" + database.moduleKey +
                               "$8$main\ncom.tarnwick.vkandroid.project.localqorcomm=1";
    const auto app = std::make_shared<AppSetting>();
    if (!QDir().mkpath(models) || !QDir().mkpath(folder + "/res/raw") ||
        !FileLib::makeFile(folder + "/res/raw/license_properties", "number=Shop") ||
        !FileLib::makeFile(folder + "/res/raw/project_properties", project) ||
        !FileLib::makeFile(models + "/app.db", database.file) || !FileLib::makeFile(models + '/' + name, file) ||
        !app->loadApp("Shop"))
        std::abort();
    return app;
}

QList<QPointF> placesOfWidgets(const VudirERer &document)
{
    QList<QPointF> places;
    for (const auto &atom : document.getAllChildren()) {
        if (const plat::View *view = atom->getAtomView())
            places << view->map(view->bounds().center(), nullptr);
    }
    return places.mid(0, 20);
}

void touch(QPointF at)
{
    plat::Screen::press(at);
    plat::Clock::step(0.05);
    plat::Screen::release();
    plat::Clock::step(0.05);
    plat::Screen::type("1");
    Fuzzer::closeAlerts();
}

} // namespace

QByteArrayList Fuzzer::seeds()
{
    QByteArrayList all;
    char database = 0;
    for (const sample::App &app : sample::allApps()) {
        for (const auto &[name, file] : app.package.files.asKeyValueRange()) {
            if (name.endsWith(".QPM"))
                all << Whole + (database + GZipArchive::gzipInflateWithData(file));
            else if (name.endsWith(".QEBP"))
                all << BookPage + (database + file);
        }
        ++database;
    }
    sample::Form old = sample::customerForm();
    for (int &version : old.versions)
        version -= version > 100 ? 2 : 0;
    QByteArrayList forms{serviceForm().content(), tangledForm().content(), old.content()};
    for (int id = 0; id < RuntimeClasses::getCount(); ++id) {
        if (const std::shared_ptr<sample::Widget> widget = sample::makeWidget(id))
            forms << formWith(widget);
    }
    for (const char *script : phoneScripts)
        forms << formWith(script);
    for (const QByteArray &form : forms)
        all << Whole + ('\1' + form); // the shop's database
    return all;
}

void Fuzzer::take(const QByteArray &input)
{
    const bool isPage = input[0] == BookPage;
    const QString name = isPage ? "Form.QEB" : "Form.QPM";
    const QByteArray form = input.mid(2);
    const Database &database = databases()[uchar(input.left(2).back()) % databases().size()];
    const auto app = newApp(name, isPage ? bookWith(form) : sample::gzip(form), database);
    ModelViewController *controller = ModelViewController::openModel({.model = name, .appSetting = app});
    if (const std::shared_ptr<VudirERer> document = controller ? controller->vudirERer() : nullptr) {
        plat::Clock::step(0.5);
        plat::Screen::picture();
        for (const QPointF at : placesOfWidgets(*document))
            touch(at);
        document->closeModel();
    }
    closeAlerts();
    plat::Controller::setRoot(nullptr);
    plat::Screen::cancel();
    while (!bench().screen().views().empty())
        bench().screen().views().back()->remove();
    plat::Clock::step(1); // what the closed form had put off
}
