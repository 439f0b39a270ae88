/*
 * Runs small sample apps in the host and checks which forms lie on the screen. A test describes a
 * package, App installs and presents it, the test opens, closes or scripts forms, lets time pass
 * with bench.step(), and compares shown(), the titles from back to front. Forms take time to come
 * and go, so a check of the outcome needs a step before it. The login tests put a TestServer
 * behind the app, which answers by session or by user.
 */
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/action/Action.h"
#include "foundation/dialogs/DialogView.h"
#include "foundation/dialogs/VxWaitView.h"
#include "foundation/io/FileLib.h"
#include "host/AppViewController.h"
#include "host/HostStart.h"
#include "host/LoginDialogView.h"
#include "host/ModelViewController.h"
#include "platform/controls/TextBox.h"
#include "platform/core/AppEvents.h"
#include "platform/screen/Alert.h"
#include "platform/scroll/ScrollView.h"
#include "samples/writer/Menu.h"
#include "samples/writer/Package.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"

#include <QTest>

// An app runs: its first form, the forms above it, and the way back.
class tst_AppViewController : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        TestForm::registerClasses();
        startHost();
    }
    void firstForm_data();
    void firstForm();
    void names_data();
    void names();
    void closesForms();
    void topForm_data();
    void topForm();
    void scriptsChangeForms_data();
    void scriptsChangeForms();
    void noTopFormOnceTheAppEnds();
    void formIsCoveredBeforeItShows();
    void formInsideAnother();
    void opensNothingOverOthers();
    void asksForLoginOnce();
    void endedSessionLeavesTheFormOpen();
    void buttonsFollowTheUser();
    void keyboard();
};

namespace {

// The step before 35 runs mayClose, and its -1 keeps the form open: in closesForms() the back key
// leaves "A B Stay" as it was.
sample::Form hesitantForm()
{
    sample::Form form("Stay");
    form.processing.before(35).step<sample::ScriptStep>("mayClose");
    form.script.text = "function mayClose() { return -1; }";
    return form;
}

// An installed app, open on the screen.
struct App
{
    // Every package gets the id "app", because the lookups here and in names() ask for the app by
    // that id. The step of 2 gives the first form time to open. A package that cannot be installed
    // ends the whole test program.
    explicit App(sample::Package package)
    {
        package.id = "app";
        const QString path = plat::Device::temporary() + "/app.apk";
        FileLib::makeFile(path, package.file());
        if (!AppManager().install(path))
            qFatal("The app cannot be installed");
        plat::Controller::setRoot(launcher);
        host = std::make_shared<AppViewController>(AppManager().getInstalledApp("app"));
        launcher->present(host, false);
        bench.step(2);
    }
    App() : App(letters()) {}
    ~App() { plat::Controller::setRoot(nullptr); }

    static sample::Package letters()
    {
        sample::Package package;
        for (const char *name : {"A", "B", "C", "D"})
            package.add(name, sample::Form(name));
        package.add("Stay", hesitantForm());
        return package;
    }
    // The new form goes over whatever is on top. The result is null if the model cannot be opened,
    // which names() checks; the pointer owns nothing, so it must not be used once the form has
    // closed.
    ModelViewController *open(const QString &name)
    {
        ModelViewController *form = ModelViewController::openModel(
            {.model = name, .appSetting = host->sharedSetting(), .fromController = plat::Controller::top()});
        bench.step(1);
        return form;
    }
    // Null unless the dialog is the last view of the top controller. logIn() uses the result
    // unchecked, so the dialog must be open before it.
    LoginDialogView *dialog() const
    {
        const auto &views = plat::Controller::top()->view()->views();
        return views.empty() ? nullptr : dynamic_cast<LoginDialogView *>(views.back());
    }
    void logIn(const QString &user)
    {
        dialog()->onLogin(user, "secret");
        bench.step(2);
    }
    // Walks from the top controller down through the presenters: with B on A it collects "B ",
    // then "A B ", and trims the last space. Screens that are no ModelViewController are passed
    // over, so the result is empty when only launcher, host or menu are there.
    QString shown() const // from the back to the front
    {
        QString names;
        for (plat::Controller *screen = plat::Controller::top(); screen; screen = screen->presenter()) {
            if (auto *form = dynamic_cast<ModelViewController *>(screen))
                names.prepend(form->vudirERer()->getFormTitle() + ' ');
        }
        return names.trimmed();
    }

    // Declared first, so it is built before the controllers and destroyed after them, when ~App()
    // has already taken the screens off.
    plat::Bench bench;
    std::shared_ptr<plat::Controller> launcher = std::make_shared<plat::Controller>();
    std::shared_ptr<AppViewController> host;
};

} // namespace

void tst_AppViewController::firstForm_data()
{
    QTest::addColumn<QString>("startForm");
    QTest::addColumn<bool>("hasMenu");
    QTest::addColumn<QString>("shown");
    QTest::newRow("the one that the package names") << "C" << true << "C";
    // The menu is a screen over the host but no form, so shown() is empty here; firstForm() proves
    // its presence by the top controller, whose presenter is the host.
    QTest::newRow("else the menu") << "" << true << "";
    QTest::newRow("else the first one by name") << "" << false << "A";
    QTest::newRow("a name without a form") << "X" << false << "A";
}

void tst_AppViewController::firstForm()
{
    QFETCH(QString, startForm);
    QFETCH(bool, hasMenu);
    QFETCH(QString, shown);
    sample::Package package = App::letters();
    package.startForm = startForm;
    if (hasMenu) {
        sample::Menu menu;
        menu.root.items = {sample::MenuItem{.title = "A"}};
        package.files["Menu.QMU"] = menu.file();
    }
    App app(package);
    QCOMPARE(app.shown(), shown);
    QVERIFY(plat::Controller::top() != app.host.get());
    QCOMPARE(plat::Controller::top()->presenter(), app.host.get());
}

void tst_AppViewController::names_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<bool>("exists");
    // Each spelling must lead to B: with either suffix, with a path prefix, with "&&3" behind it.
    // "1. B" is a form of its own whose title is also B, so the expected "A B" is the same.
    for (const char *name : {"B", "B.QPM", "B.QPG", "DB:/B", "@PATH:/B", "B&&3", "1. B"})
        QTest::newRow(name) << name << true;
    // Neither the path that climbs into another app's folder nor the absolute one may open a form.
    // The empty name needs a label for its row.
    for (const char *name : {"X", "", "../../../other/assets/model_archive/B", "/etc/passwd"})
        QTest::newRow(*name ? name : "no name") << name << false;
}

void tst_AppViewController::names()
{
    QFETCH(QString, name);
    QFETCH(bool, exists);
    sample::Package package = App::letters();
    package.add("1. B", sample::Form("B"));
    package.startForm = "A";
    // A is named as the start form because otherwise the first one by name opens, and "1. B" sorts
    // before "A".
    App app(package);
    QCOMPARE(app.open(name) != nullptr, exists);
    QCOMPARE(app.shown(), exists ? "A B" : "A");
    QCOMPARE(plat::shownAlert() == nullptr, exists);
    if (exists)
        QCOMPARE(app.open(AppManager::getModelPath("C.QPM", "app"))->vudirERer()->getFormTitle(), "C"); // a whole path
}

void tst_AppViewController::closesForms()
{
    App app;
    ModelViewController *b = app.open("B");
    app.open("C")->backKeyPressed();
    app.bench.step(2);
    QCOMPARE(app.shown(), "A B");
    app.open("Stay")->backKeyPressed();
    app.bench.step(2);
    QCOMPARE(app.shown(), "A B Stay");

    // A form that closes under another one goes as soon as it shows again.
    b->vudirERer()->closeModel();
    app.bench.step(2);
    QCOMPARE(app.shown(), "A B Stay");
    // Removes Stay without its consent; B, whose close was already asked for, goes with it, and
    // only A is left.
    plat::Controller::top()->dismiss(false);
    app.bench.step(2);
    QCOMPARE(app.shown(), "A");

    dynamic_cast<ModelViewController *>(plat::Controller::top())->backKeyPressed();
    // The test gives up its own reference, so the weak pointer expires only if nothing else keeps
    // the host alive after the last form has closed.
    const std::weak_ptr<AppViewController> host = app.host;
    app.host.reset();
    app.bench.step(2);
    QCOMPARE(plat::Controller::top(), app.launcher.get());
    QVERIFY(host.expired());
}

void tst_AppViewController::topForm_data()
{
    QTest::addColumn<QStringList>("opened"); // above A
    QTest::addColumn<QString>("wanted");
    QTest::addColumn<QString>("shown");
    QTest::newRow("open") << QStringList{"B", "C", "D"} << "B"
                          << "A B";
    QTest::newRow("in front already") << QStringList{"B"} << "B"
                                      << "A B";
    // Since D is not open, all forms go, even A, and D starts alone.
    QTest::newRow("not open") << QStringList{"B", "C"} << "D"
                              << "D";
    // Forms close from the front: C goes, Stay refuses, and what lies below it stays as well, so
    // the wanted A is not reached.
    QTest::newRow("one stays") << QStringList{"B", "Stay", "C"} << "A"
                               << "A B Stay";
    QTest::newRow("unknown") << QStringList{"B"} << "X"
                             << "A B";
}

void tst_AppViewController::topForm()
{
    QFETCH(QStringList, opened);
    QFETCH(QString, wanted);
    QFETCH(QString, shown);
    App app;
    for (const QString &name : opened)
        app.open(name);
    app.host->createTopModelView(wanted);
    app.bench.step(3);
    QCOMPARE(app.shown(), shown);
    QVERIFY(dynamic_cast<ModelViewController *>(plat::Controller::top())->isOpen());
}

void tst_AppViewController::scriptsChangeForms_data()
{
    QTest::addColumn<bool>("isFirst"); // else the form with the script lies on A
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("shown");
    QTest::addColumn<QString>("shownAfterBack");
    // The short words stand for script calls: "on open() { close; open; }" becomes "on open() {
    // form.233(); CreateObject(1000, "B"); }". The handler's name survives because only "open;"
    // with its semicolon is replaced.
    const auto row = [](const char *name, bool isFirst, QString script, const char *shown, const char *afterBack) {
        script.replace("close;", "form.233();").replace("open;", R"(CreateObject(1000, "B");)");
        script.replace("top;", R"(CreateObject(1000, "D", 1051);)");
        QTest::newRow(name) << isFirst << script << shown << afterBack;
    };
    // S asks to close and then opens B over itself, so it waits below B; the back key takes B away
    // and S follows, which leaves A.
    row("closes, then opens", false, "on open() { close; open; }", "A S B", "A");
    row("the first form closes, then opens", true, "on open() { close; open; }", "S B", "");
    row("asks for a top form, then closes", false, "on open() { top; close; }", "D", "");
    row("the first form closes, then asks for a top form", true, "on open() { close; top; }", "D", "");
    row("asks for a top form while it slides away", false,
        R"(on open() { close; form.267(1101, 1, 450); } on 39() { form.267(0, 1); top; })", "D", "");
    row("switches the busy indicator off while it shows", false, "on open() { form.561 = 0; }", "A S", "A");
}

void tst_AppViewController::scriptsChangeForms()
{
    QFETCH(bool, isFirst);
    QFETCH(QString, script);
    sample::Form form("S");
    form.script.text = script;
    sample::Package package = App::letters();
    package.add("S", form);
    package.startForm = isFirst ? "S" : "A";
    App app(package);
    if (!isFirst)
        app.open("S");
    app.bench.step(3);
    QTEST(app.shown(), "shown");
    QCOMPARE(app.launcher->presented(), app.host.get());
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);

    dynamic_cast<ModelViewController *>(plat::Controller::top())->backKeyPressed();
    app.bench.step(3);
    QTEST(app.shown(), "shownAfterBack");
}

void tst_AppViewController::noTopFormOnceTheAppEnds()
{
    App app;
    // No step lies between the two calls, so the request for D meets an app that is on its way
    // out. It must not bring the app back: the launcher is on top at the end.
    app.host->exitApp();
    app.host->createTopModelView("D"); // while A slides away
    app.bench.step(3);
    QCOMPARE(plat::Controller::top(), app.launcher.get());
}

// An input loses the focus because a form opens, and its handler opens one too.
void tst_AppViewController::formIsCoveredBeforeItShows()
{
    App app;
    auto *input = plat::Controller::top()->view()->add<plat::TextBox>(QRectF(10, 100, 200, 40));
    // Runs while C is being opened, and names no controller to start from. B must end up between A
    // and C, and the busy indicator's count must come back to 0.
    input->onEnd = [&] { ModelViewController::openModel({.model = "B", .appSetting = app.host->sharedSetting()}); };
    QVERIFY(input->focus());
    ModelViewController *c = app.open("C");
    QCOMPARE(app.shown(), "A B C");
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
    c->backKeyPressed();
    app.bench.step(2);
    QVERIFY(dynamic_cast<ModelViewController *>(plat::Controller::top())->isLoadedForm());
}

void tst_AppViewController::formInsideAnother()
{
    App app;
    auto *outer = dynamic_cast<ModelViewController *>(plat::Controller::top());
    auto *place = outer->view()->add<plat::View>(QRectF(10, 100, 200, 300));
    // A view given as the place makes the form part of the outer screen: it fills that view, and
    // the outer form remains the top controller. The back key removes just the inner form.
    ModelViewController *inner = ModelViewController::openModel({.model = "B",
                                                                 .appSetting = app.host->sharedSetting(),
                                                                 .fromView = place,
                                                                 .fromController = outer,
                                                                 .isProperBntExec = true});
    QVERIFY(inner);
    app.bench.step(1);
    QCOMPARE(plat::Controller::top(), outer);
    QCOMPARE(inner->view()->frame(), place->bounds());
    QVERIFY(inner->pAppViewController());
    inner->backKeyPressed();
    app.bench.step(1);
    QVERIFY(place->views().empty());
    QCOMPARE(app.shown(), "A");
}

void tst_AppViewController::opensNothingOverOthers()
{
    App app;
    const auto other = std::make_shared<AppSetting>(); // of an app that was left, and whose service goes on
    other->setAppId("other");
    // The model exists in the other app's folder, so the refusal that follows cannot come from a
    // missing file.
    FileLib::makeFile(AppManager::getAppsPath() + "/other/assets/model_archive/B.QPM", sample::Form("B").file());
    QVERIFY(!ModelViewController::openModel({.model = "B", .appSetting = other}));
    QVERIFY(ModelViewController::openModel({.model = "B", .appSetting = app.host->sharedSetting()}));
    app.bench.step(1);
    QCOMPARE(app.shown(), "A B");

    // While a private screen is up no form may cover it, whether the caller names the form below
    // as its start or names none.
    struct Payment : plat::Controller
    {
        bool isPrivate() const override { return true; }
    };
    plat::Controller *form = plat::Controller::top();
    const auto payment = std::make_shared<Payment>();
    form->present(payment, true);
    app.bench.step(1);
    QVERIFY(!ModelViewController::openModel(
        {.model = "C", .appSetting = app.host->sharedSetting(), .fromController = form}));
    QVERIFY(!ModelViewController::openModel({.model = "C", .appSetting = app.host->sharedSetting()}));
    QCOMPARE(plat::Controller::top(), payment.get());
    form->dismiss(true);
    app.bench.step(1);
    QVERIFY(app.open("C"));
}

void tst_AppViewController::asksForLoginOnce()
{
    sample::Package package = App::letters();
    package.project["uselogin"] = "1";
    App app(package);
    // Counts in the host's own view, where the dialog lies as long as no form is open.
    const auto dialogs = [&] {
        const auto &views = app.host->view()->views();
        return std::count_if(views.begin(), views.end(), [](auto *view) { return dynamic_cast<DialogView *>(view); });
    };
    QCOMPARE(dialogs(), 1);
    plat::AppEvents::send("needUserLogin");
    QCOMPARE(dialogs(), 1);
    QCOMPARE(plat::Controller::top(), app.host.get()); // no form opens before
}

// After a long rest the login dialog opens while the request still goes out in the old session.
void tst_AppViewController::endedSessionLeavesTheFormOpen()
{
    TestServer server;
    // Without a password the answer is just "7"; with one the login succeeds and hands out the
    // session S1, the only one that the query service below accepts.
    server.on("/ups/Login.do", [](const TestServer::Request &request) -> TestServer::Reply {
        if (request.value("password").isNull())
            return "7";
        return TestServer::Reply(R"({"RESULT_CODE": "1000"})").with("Jsessionid", "S1");
    });
    server.on("/ups/PortalGlobalInfoService.do", "");
    server.on("/ups/WebQueryService.do", [](const TestServer::Request &request) -> TestServer::Reply {
        return request.value("jsessionid") == "S1" ? "<Response><Result>1</Result></Response>"
                                                   : "<Result><Error><Reason>&#49464;션종료</Reason></Error></Result>";
    });
    sample::Package package = App::letters();
    package.project["serveruri"] = QString::fromLatin1(server.url().toUtf8().toHex());
    package.project["uselogin"] = "1";
    package.dataSources = {{.database = "SALES", .moduleKey = "K1", .kind = sample::DataSource::MySql}};
    App app(package);
    const std::shared_ptr<AppSetting> setting = app.host->sharedSetting();
    DataSourceInfo source("", "", "SALES", "K1", "", DataSourceInfo::MySql, 1);
    const auto save = [&] { return DbHandler(setting.get()).execute("UPDATE T SET A = 1", source, RequestInfo()); };
    app.logIn("kim");
    QCOMPARE(app.shown(), "A");
    QVERIFY(save());

    // The app now sends S0, which the query service turns down. The save after the rest fails and
    // leaves an alert; answering it opens the login dialog over A.
    setting->setJsessionid("S0");
    app.bench.step(601);
    QVERIFY(!save());
    plat::answer(0);
    app.bench.step(1);
    QVERIFY(app.dialog());
    app.dialog()->onCancel();
    QVERIFY(!save()); // the next save asks for a login again
    plat::answer(0);
    app.bench.step(1);
    app.logIn("kim");
    QVERIFY(!app.dialog());
    QCOMPARE(app.shown(), "A");
    QVERIFY(save());

    for (const bool isOver : {false, true}) { // with the session ends what the server keeps for a form
        ModelViewController *form = app.open("B");
        // Clears the record after the form has opened, so the count below covers what closing
        // sends: one request in a live session, none after a rest of 601.
        server.forget();
        app.bench.step(isOver ? 601 : 1);
        form->backKeyPressed();
        app.bench.step(1);
        QCOMPARE(app.shown(), "A");
        QVERIFY(!app.dialog());
        QCOMPARE(server.requests("/ups/PortalService.do").size(), isOver ? 0 : 1);
    }
}

void tst_AppViewController::buttonsFollowTheUser()
{
    TestServer server;
    server.on("/ups/Login.do", [](const TestServer::Request &request) -> TestServer::Reply {
        if (request.value("password").isNull())
            return "7";
        // The button's docLevel is 3. The boss has 1 and may press it, the clerk has 5 and may
        // not, so a lower number means more rights.
        const QJsonObject user{{"docLevel", request.value("userid") == "boss" ? 1 : 5}};
        return QJsonObject{{"RESULT_CODE", "1000"}, {"USER", user}};
    });
    server.on("/ups/PortalGlobalInfoService.do", "");
    sample::Form form("A");
    form.add<sample::Action>("PAY", {20, 200, 200, 60}).attrib.docLevel = 3;
    sample::Package package;
    package.add("A", form);
    package.project["serveruri"] = QString::fromLatin1(server.url().toUtf8().toHex());
    package.project["uselogin"] = "1";
    App app(package);
    // The clerk comes twice, so the button has to change in both directions. Each round ends by
    // asking for a login, which opens the dialog that the next round needs.
    for (const QString user : {"clerk", "boss", "clerk"}) {
        QVERIFY(app.dialog());
        app.logIn(user);
        const auto *shown = dynamic_cast<ModelViewController *>(plat::Controller::top());
        const auto *pay = shown ? dynamic_cast<Action *>(shown->vudirERer()->getAtomByVaName("PAY")) : nullptr;
        QVERIFY(pay);
        QCOMPARE(pay->Button()->isEnabled(), user == "boss");
        plat::AppEvents::send("needUserLogin"); // the server has forgotten the session
        app.bench.step(1);
    }
}

void tst_AppViewController::keyboard()
{
    App app;
    auto *form = dynamic_cast<ModelViewController *>(plat::Controller::top());
    const QRectF before = form->scrollView()->frame();
    const double scale = form->initialScale();
    static constexpr int keys = 260;
    QCOMPARE(form->moveViewPosition(100, keys), 0); // stands above the keyboard
    // The last place above the keyboard, in screen units; dividing by the scale turns it into the
    // form's units. At 50 below it the form goes up by 80, the 50 and 30 more. At 900 below, the
    // lift stops at the keyboard's height, 260.
    const double limit = app.bench.screen().bounds().height() - keys - plat::Device::current().statusBar;
    QCOMPARE(form->moveViewPosition((limit + 50) / scale, keys), 80);
    QCOMPARE(form->moveViewPosition((limit + 900) / scale, keys), keys);
    // The lift counts from the resting place: after 80 and then 260 the frame is 260 higher, not
    // 340.
    QCOMPARE(form->scrollView()->frame(), before.translated(0, -keys));
    form->restoreViewPosition();
    QCOMPARE(form->scrollView()->frame(), before);

    const double height = form->contentHeight();
    form->autoSizeChanged(50);
    QCOMPARE(form->contentHeight(), height + 50);
    form->autoSizeChanged(-50);
    QCOMPARE(form->contentHeight(), height);
}

static const TestCase s_case = testCase<tst_AppViewController>();

#include "tst_AppViewController.moc"
