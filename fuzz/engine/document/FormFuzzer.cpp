/*
 * Opens damaged forms and book pages inside a small app on disk and works on them. seeds() builds
 * the inputs from the samples and from forms made here for cases the samples lack; take() packs
 * one input again, writes it beside a database, loads the app, opens the model, draws, touches and
 * types, then clears the screen. Both must agree on the two leading bytes and on the order of
 * allApps(), by which databases() is indexed.
 */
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
#include "samples/widgets/EBookPictures.h"
#include "samples/widgets/Inputs.h"
#include "support/Fuzzer.h"
#include "support/Packing.h"
#include "support/TestForm.h"

#include <QBuffer>
#include <QFile>

#include <filesystem>

// Reads damaged forms and pages of books, opens what is left of them over the database of a sample, draws it, touches
// it and types into it. The first byte says which, the second one chooses the database.
namespace {

enum Kind : char { Whole = 'f', BookPage = 'p' };

// A form with one widget, which a script and steps without code work on.
QByteArray formWith(const std::shared_ptr<sample::Widget> &widget)
{
    sample::Form form("One");
    // The widget passed in is changed itself. Its name must be ONE, as the script, the condition
    // and the steps below refer to it by that name.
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

// A form whose script finds widgets and a screen, unlike scripts that run alone.
QByteArray formWith(const char *script)
{
    sample::Form form("Phone");
    form.add<sample::Action>("버튼_Execute");
    // The given script must define run(), which the appended handler calls as the form opens.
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
    // The same trees describe what is sent, so that both directions cover the four formats.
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
    // The popup is bound to itself too, which makes a circle for code that follows bindings.
    popup.bind(popup);
    form.add(std::make_shared<sample::Input>(input));
    // Loops over a copy, because push_back() on a page's own list could invalidate the iterators.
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

// The picture widgets of books with a picture that takes no time. Those of the samples are too large for a search.
sample::Form picturePage()
{
    QByteArray file;
    QBuffer buffer(&file);
    QImage picture(6, 4, QImage::Format_RGB32);
    picture.fill(Qt::red);
    picture.save(&buffer, "PNG");

    using Show = sample::EBookSlideImageAttrib;
    sample::Form page("Pictures");
    page.isBookPage = true;
    const int key = page.gdi.add(sample::Picture{file, "red.png"});
    int top = 20;
    for (const auto transition : {Show::Slide, Show::Cube, Show::Covers}) {
        auto &slides = page.add<sample::EBookSlideImage>("SHOW", {20, top, 200, 100}).attrib;
        slides.transition = transition;
        slides.buttons = Show::Thumbnails;
        // Style, fit and angle vary together: style 2 has fit 3 and an angle of 60.
        for (int style = 0; style < 4; ++style)
            slides.entries.append(sample::ImageInfo{.key = key, .fit = 1 + style, .angle = 30 * style, .style = style});
        top += 120;
    }
    page.add<sample::EBookSingleImage>("ONE", {20, top, 200, 100}).attrib.entries.append(sample::ImageInfo{.key = key});
    return page;
}

struct Database
{
    QByteArray moduleKey;
    QByteArray file;
};

// The databases of all samples, with no more rows than a screen shows.
const QList<Database> &databases()
{
    // Made on the first call and kept, as preparing the databases for each input would be slow.
    // The order is that of allApps(), and seeds() counts on it.
    static const QList<Database> all = [] {
        QList<Database> databases;
        for (const sample::App &app : sample::allApps()) {
            const sample::DataSource &source = app.package.common;
            // Only the STOCK database has rows deleted; VACUUM then shrinks its file, as deleting
            // alone leaves the freed pages in it.
            const QByteArray fewer = source.moduleKey == "STOCK" ? "DELETE FROM ITEM WHERE ROWID > 30;"
                                                                   "DELETE FROM MOVES WHERE NO > 30; VACUUM;"
                                                                 : "";
            databases.append(
                {source.moduleKey.toLatin1(), sample::makeDatabase(fewer, app.package.files.value(source.database))});
        }
        return databases;
    }();
    return all;
}

// A book with that page first. Of the sample's own pages only the smallest one follows.
QByteArray bookWith(const QByteArray &page)
{
    static const QMap<QString, QByteArray> rest = [] {
        QMap<QString, QByteArray> files = sample::bees().package.files;
        QByteArray second;
        // keys() returns a list of its own, so taking entries out of the map does not disturb the
        // loop.
        for (const QString &name : files.keys()) {
            if (!name.startsWith("Pages/"))
                continue;
            const QByteArray other = files.take(name);
            if (second.isEmpty() || other.size() < second.size())
                second = other;
        }
        files["Pages/page2.QEBP"] = second;
        return files;
    }();
    QMap<QString, QByteArray> files = rest;
    files["Pages/page1.QEBP"] = page;
    return storedZip(files);
}

void write(const QString &path, const QByteArray &bytes)
{
    QFile file(path);
    // Unbuffered, so a failed write shows in the result of write() and not later on closing.
    // Aborting keeps a full disk from looking like a damaged form.
    if (!file.open(QIODevice::WriteOnly | QIODevice::Unbuffered) || file.write(bytes) != bytes.size())
        std::abort();
}

// An app with nothing but one file and a database.
std::shared_ptr<AppSetting> newApp(const QString &name, const QByteArray &file, const Database &database)
{
    // The folder is emptied first, so that files of the last input cannot reach this one.
    std::filesystem::remove_all(FileLib::getDocumentsDirectory().toStdString()); // faster than Qt's way
    const QString folder = AppManager::getAppsPath() + "/Shop";
    const QString models = folder + "/assets/model_archive";
    // Names the file app.db written below and the module key that belongs to the chosen database.
    const QByteArray project = "com.tarnwick.vkandroid.project.commondb=1$Main$app.db$" + database.moduleKey +
                               "$8$main\ncom.tarnwick.vkandroid.project.localqorcomm=1";
    std::filesystem::create_directories(models.toStdString());
    std::filesystem::create_directories((folder + "/res/raw").toStdString());
    write(folder + "/res/raw/license_properties", "number=Shop");
    write(folder + "/res/raw/project_properties", project);
    write(models + "/app.db", database.file);
    write(models + '/' + name, file);
    const auto app = std::make_shared<AppSetting>();
    if (!app->loadApp("Shop"))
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
    // At most 20 places, which bounds the time spent on one input; mid() copes with shorter lists.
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
    // Counts the apps in the order of databases(), so a file is paired with the database of its
    // own app.
    char database = 0;
    for (const sample::App &app : sample::allApps()) {
        for (const auto &[name, file] : app.package.files.asKeyValueRange()) {
            // QPM files are inflated so that changes hit the form and not its compression; take()
            // packs them again. The parentheses matter: without them the kind and the index would
            // be added as numbers.
            if (name.endsWith(".QPM"))
                all << Whole + (database + GZipArchive::gzipInflateWithData(file));
            else if (name.endsWith(".QEBP"))
                all << BookPage + (database + file);
        }
        ++database;
    }
    sample::Form old = sample::customerForm();
    // Lowers versions above 100 by two, 115 to 113 for example, so that older versions are read as
    // well; smaller numbers stay.
    for (int &version : old.versions)
        version -= version > 100 ? 2 : 0;
    QByteArrayList forms{serviceForm().content(), tangledForm().content(), old.content()};
    for (int id = 0; id < RuntimeClasses::getCount(); ++id) {
        if (const std::shared_ptr<sample::Widget> widget = sample::makeWidget(id))
            forms << formWith(widget);
    }
    for (const char *script : phoneScripts)
        forms << formWith(script);
    all << BookPage + ('\1' + picturePage().content());
    for (const QByteArray &form : forms)
        all << Whole + ('\1' + form); // the shop's database
    return all;
}

void Fuzzer::take(const QByteArray &input)
{
    const bool isPage = input[0] == BookPage;
    const QString name = isPage ? "Form.QEB" : "Form.QPM";
    const QByteArray form = input.mid(2);
    // left(2).back() is the second byte, or the first if there is only one; an empty input must
    // not get here. uchar keeps bytes above 127 from becoming negative, and the remainder picks a
    // list entry: with 5 databases, 255 gives 0.
    const Database &database = databases()[uchar(input.left(2).back()) % databases().size()];
    const auto app = newApp(name, isPage ? bookWith(form) : storedGzip(form), database);
    ModelViewController *controller = ModelViewController::openModel({.model = name, .appSetting = app});
    // A form too damaged to open may leave no controller or document; the clean-up below still
    // runs then.
    if (const std::shared_ptr<VudirERer> document = controller ? controller->vudirERer() : nullptr) {
        plat::Clock::step(0.5);
        plat::Screen::picture();
        // The places are collected before the first touch, since a touch may move or remove
        // widgets.
        for (const QPointF at : placesOfWidgets(*document))
            touch(at);
        document->closeModel();
    }
    closeAlerts();
    // The root, a pending touch and remaining views would otherwise carry over to the next input,
    // which uses the same bench.
    plat::Controller::setRoot(nullptr);
    plat::Screen::cancel();
    while (!bench().screen().views().empty())
        bench().screen().views().back()->remove();
    plat::Clock::step(1); // what the closed form had put off
}
