#include "engine/app/AppManager.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/GZipArchive.h"
#include "host/ModelViewController.h"
#include "platform/core/Clock.h"
#include "samples/App.h"
#include "samples/customers/Customers.h"
#include "samples/widgets/Inputs.h"
#include "support/Fuzzer.h"
#include "support/ShopFile.h"
#include "support/TestForm.h"

#include <QDir>

// Reads damaged forms, opens what is left of them over the shop's database, draws it, touches it and types into it.
namespace {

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

// An app with that form and the shop's database, and with nothing of the form before.
std::shared_ptr<AppSetting> newApp(const QByteArray &form)
{
    static const QByteArray database = [] {
        QFile file(FileLib::getDocumentsDirectory() + "/shop.db");
        makeShopFile(file.fileName());
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }();
    FileLib::remove(FileLib::getDocumentsDirectory());
    const QString folder = AppManager::getAppsPath() + "/Shop";
    const QString models = folder + "/assets/model_archive";
    const QByteArray project = "com.tarnwick.vkandroid.project.commondb=1$Main$shop.db$SHOP$8$main\n"
                               "com.tarnwick.vkandroid.project.localqorcomm=1";
    const auto app = std::make_shared<AppSetting>();
    if (!QDir().mkpath(models) || !QDir().mkpath(folder + "/res/raw") ||
        !FileLib::makeFile(folder + "/res/raw/license_properties", "number=Shop") ||
        !FileLib::makeFile(folder + "/res/raw/project_properties", project) ||
        !FileLib::makeFile(models + "/shop.db", database) ||
        !FileLib::makeFile(models + "/Form.QPM", sample::gzip(form)) || !app->loadApp("Shop"))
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
    sample::Form old = sample::customerForm();
    for (int &version : old.versions)
        version -= version > 100 ? 2 : 0;
    QByteArrayList all{serviceForm().content(), tangledForm().content(), old.content()};
    for (const sample::App &app : sample::allApps()) {
        for (const auto &[name, file] : app.package.files.asKeyValueRange()) {
            if (name.endsWith(".QPM"))
                all << GZipArchive::gzipInflateWithData(file);
        }
    }
    for (int id = 0; id < RuntimeClasses::getCount(); ++id) {
        if (const std::shared_ptr<sample::Widget> widget = sample::makeWidget(id))
            all << formWith(widget);
    }
    return all;
}

void Fuzzer::take(const QByteArray &input)
{
    ModelViewController *controller = ModelViewController::openModel({.model = "Form", .appSetting = newApp(input)});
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
