/*
 * Runs small scripts through the engine and compares what the built-in functions return, change or
 * ask of their surroundings. Plain expressions go through ScriptBench::valueOf, whose results
 * start with "=" when a value came back. Scripts that need functions of their own become a form
 * and are called by name, or are reached by message numbers such as 42. The tests for forms and
 * for another department put their own hosts in place of the real one and record what reaches
 * them. Where a test changes state that outlives its bench, such as the host maker or the module
 * keys, its last lines put that back.
 */
#include "ScriptBench.h"
#include "engine/app/AppHost.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/ModuleKeyManager.h"
#include "engine/script/objects/FormServer.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/script/objects/MapServer.h"
#include "engine/widget/bases/Land.h"
#include "platform/io/Net.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestOpener.h"
#include "widgets/input/InputClasses.h"

#include <QTest>

// Objects that scripts create, and what they know of the user, the databases and the reader.
class tst_ObjectBuiltIns : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test calls this once before the first test, so that the input classes are known before a
    // form with an Input is built.
    void initTestCase() { registerInputClasses(); }
    void objects();
    void forms();
    void widgets();
    void loginInfo_data();
    void loginInfo();
    void otherDepartment_data();
    void otherDepartment();
    void moduleKey();
    void readingHistory();
};

namespace {

// The LoginInfo rows and the check of a refused department read these fields back: department "10"
// and "Sales", database "shop", key "SHOP". The index given here is the one under which each test
// stores the source.
std::shared_ptr<DataSourceInfo> makeSource(int index)
{
    return std::make_shared<DataSourceInfo>("10", "Sales", "shop", "SHOP", "dbo.", DataSourceInfo::MySql, index);
}

// Hands back the variant itself and not its text, so that a test can ask for its type or the
// object inside. The argument list is empty, so the function must work without arguments.
VariantX resultOf(CScriptDoc &document, const char *function)
{
    VariantX value;
    document.callFunction(function, {}, value);
    return value;
}

} // namespace

void tst_ObjectBuiltIns::objects()
{
    const ScriptBench phone;
    phone.write(phone.model() + "/a.png", "bytes");
    phone.setting->setDataSourceInfo(0, makeSource(0));
    // GetDatabase takes a key or an index. The only source is stored at 0, yet an index of 0 - 5 =
    // -5 must still give a database object, while the unknown key "OTHER" must not.
    const auto form = phone.form("function picture() { return CreateObject(1004, \"a.png\"); }"
                                 "function noPicture() { return CreateObject(1004, \"../../../../a.png\"); }"
                                 "function map() { return CreateHashTable(); }"
                                 "function service() { return CreateObject(1373, \"clock.IVU\"); }"
                                 "function source() { return GetDatabase(\"SHOP\"); }"
                                 "function first() { return GetDatabase(0 - 5); }"
                                 "function none() { return GetDatabase(\"OTHER\"); }");
    QCOMPARE(resultOf(*form, "picture").objectAs<ImageServer>()->getLongBinary(), "bytes");
    // A path that climbs out of the model folder still gives an ImageServer. Only its bytes are
    // missing, and they are null, not merely empty.
    QVERIFY(resultOf(*form, "noPicture").objectAs<ImageServer>()->getLongBinary().isNull());
    QVERIFY(resultOf(*form, "map").objectAs<MapServer>());
    QVERIFY(resultOf(*form, "source").isExeServer());
    QVERIFY(resultOf(*form, "first").isExeServer());
    // A miss still has the type EngineObject, so the type alone does not tell whether a database
    // was found. isExeServer does.
    for (const char *function : {"service", "none"}) {
        const VariantX empty = resultOf(*form, function);
        QCOMPARE(empty.type(), VariantX::EngineObject);
        QVERIFY(!empty.isExeServer());
    }
}

namespace {

// Remembers the path of the last model that was opened on top and does nothing else. It has no
// setting and refuses every login, so a test that needs a login overrides that method, as Login
// does further down.
struct Host : AppHost
{
    AppSetting *getAppSetting() const override { return nullptr; }
    void createTopModelView(const QString &path) override { top = path; }
    bool login(const QString &, const QString &) override { return false; }
    void exitApp() override {}
    QString top;
};

// Both pointers are borrowed. What they point to has to live as long as a form uses this screen.
struct HostedScreen : TestScreen
{
    AppHost *pAppViewController() const override { return host; }
    VudirERer *document() const override { return form; }
    AppHost *host = nullptr;
    VudirERer *form = nullptr;
};

} // namespace

void tst_ObjectBuiltIns::forms()
{
    sample::Form design("Caller");
    // The variable stands outside the handler, so that the opened object is still held after
    // message 42 has been handled.
    design.script.text = "var opened; on 42(kind, path, mode) { opened = CreateObject(kind, path, mode); }"
                         "on 43() { CreateObject(1000, \"@PATH:/plain.QPM\"); }";
    TestForm caller(std::move(design));
    sample::Form other("Other");
    other.script.text = "var begun = \"yes\"; function state() { return begun; }";
    // The opened form is built by hand from the bytes of its design. The archive is read in order:
    // the version map comes first, and the form can only be read after it.
    const auto opened = std::make_shared<VudirERer>();
    CArchiveX archive(other.content());
    archive.serializeVersionMap();
    opened->serialize(archive);

    Host host;
    HostedScreen screen;
    screen.host = &host;
    screen.form = opened.get();
    caller.document->setUIViewController(&screen);
    TestOpener opener;
    opener.form = &screen;

    // Without a mode the model goes straight to the opener, and the "@PATH:/" in front of its name
    // is gone by then.
    caller.document->onCallMsgHandler(43, {});
    QCOMPARE(opener.models, QStringList("plain.QPM"));
    // Mode 1051 goes to the host instead of the opener, and not at once: the path is still empty
    // when the handler returns and is there after a step of 0.2.
    caller.document->onCallMsgHandler(42, CVarArrayX::arguments({1000, QString("top.QPM"), 1051}));
    QCOMPARE(host.top, "");
    caller.bench.step(0.2);
    QCOMPARE(host.top, "top.QPM");

    caller.document->onCallMsgHandler(42, CVarArrayX::arguments({1000, QString("other.QPM"), 1203}));
    QCOMPARE(opener.models.last(), "other.QPM");
    // The answer "yes" shows that the opened form's script has set its variables, since state()
    // only returns what the line outside the functions assigned.
    QCOMPARE(resultOf(*opened, "state").toStringX(), "yes");
    // screen is declared after caller and so is destroyed before it. The form gets its own screen
    // back here, so that it does not keep a pointer to a dead one.
    caller.document->setUIViewController(&caller.screen);
}

void tst_ObjectBuiltIns::widgets()
{
    sample::Form design("Widgets");
    design.add<sample::Input>("NAME", {0, 0, 100, 20});
    // The number of arguments decides what CreateVariableServer does: a name alone gives the
    // widget as an object, a property number reads that property, and a third argument sets it.
    design.script.text = "function width(name) { return CreateVariableServer(name, 251); }"
                         "function hide(name) { CreateVariableServer(name, 286, 1); }"
                         "function hidden(name) { return CreateVariableServer(name, 286); }"
                         "function wrong(name) { return CreateVariableServer(name, 0 - 1); }"
                         "function object(name) { return CreateVariableServer(name); }"
                         "function move(name) { return ExecuteVariableServer(name, 306, 5, 7); }";
    TestForm form(std::move(design));
    form.open();
    const auto call = [&form](const char *function, const char *name = "NAME") {
        VariantX value;
        form.document->callFunction(function, CVarArrayX::arguments({QString(name)}), value);
        return value;
    };
    QCOMPARE(call("hidden").toStringX(), "0");
    call("hide");
    QCOMPARE(call("hidden").toStringX(), "1");
    // An unknown widget gives empty text and not "0", so a script can tell it from a visible one.
    QCOMPARE(call("hidden", "NOBODY").toStringX(), "");
    QVERIFY(!call("wrong").isExeServer());
    QVERIFY(call("object").isExeServer());
    const CAtom *atom = form.document->getAtomByVaName("NAME");
    // This is a copy, so it keeps the old place when the widget moves. The two numbers of the call
    // are distances and not a position: 5 is added to the left edge and 7 to the top.
    const VxRectangle before = atom->getOriginalRectangle();
    call("move");
    QCOMPARE(atom->getOriginalRectangle().Left(), before.Left() + 5);
    QCOMPARE(atom->getOriginalRectangle().Top(), before.Top() + 7);
}

void tst_ObjectBuiltIns::loginInfo_data()
{
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("value");
    const auto row = [](const char *expression, const char *value) {
        QTest::newRow(expression) << expression << value;
    };
    // Most of these values come from makeSource. The ones for 1058 and 1069 come from the user
    // data that the test fills in: "kim" and level 4.
    row("LoginInfo(0, 1056)", "=10");
    // The key finds the same source as index 0 does.
    row("LoginInfo(\"SHOP\", 1057)", "=Sales");
    row("LoginInfo(0, 1058)", "=kim");
    row("LoginInfo(0, 1063)", "=shop.");
    row("LoginInfo(0, 1064)", "=5");
    row("LoginInfo(0, 1065)", "=shop");
    row("LoginInfo(0, 1067)", "=SHOP");
    // No source is stored at 3. That gives an empty value, "=", whereas the call without its
    // second argument in the last row gives no "=" at all.
    row("LoginInfo(3, 1067)", "=");
    row("LoginInfo(0, 1069)", "=4");
    row("LoginInfo(0, 1060)", "=0");
    row("LoginInfo(0)", "");
}

void tst_ObjectBuiltIns::loginInfo()
{
    QFETCH(QString, expression);
    QFETCH(QString, value);
    const ScriptBench phone;
    phone.setting->setDataSourceInfo(0, makeSource(0));
    phone.setting->loggedinUserData() = {.userId = "kim", .docLevel = "4"};
    QCOMPARE(phone.valueOf(expression), value);
}

// A login that succeeds leaves the new department and clears the database name. One that fails
// must leave both as makeSource set them.
void tst_ObjectBuiltIns::otherDepartment_data()
{
    QTest::addColumn<bool>("isAccepted");
    QTest::addColumn<QString>("department");
    QTest::addColumn<QString>("database");
    QTest::newRow("accepted") << true << "20"
                              << "";
    QTest::newRow("refused") << false << "10"
                             << "shop"; // nothing has changed
}

void tst_ObjectBuiltIns::otherDepartment()
{
    QFETCH(bool, isAccepted);
    QFETCH(QString, department);
    QFETCH(QString, database);
    // A local class cannot use the automatic variables of the function around it, so these two are
    // static. They keep their values from row to row, which is why accepts is set anew each time.
    static bool accepts;
    static QString asked;
    accepts = isAccepted;
    struct Login : Host
    {
        explicit Login(const std::shared_ptr<AppSetting> &setting) : setting(setting) {}
        bool login(const QString &user, const QString &password) override
        {
            // Notes the department as it is during the login. "kimpw20" therefore proves that the
            // new department is already in the setting when the host is asked, and that a refusal
            // has to put "10" back.
            asked = user + password + setting->getDataSourceInfoWithDBIndex(1)->depCode();
            return accepts;
        }
        std::shared_ptr<AppSetting> setting;
    };
    // ModifyServer gets its host from this maker. The host shares the bench's setting, so it sees
    // the change while it is being made.
    AppHost::setMaker([](const std::shared_ptr<AppSetting> &setting) -> std::unique_ptr<AppHost> {
        return std::make_unique<Login>(setting);
    });
    const ScriptBench phone;
    phone.setting->setDataSourceInfo(1, makeSource(1));
    QCOMPARE(phone.valueOf(R"(ModifyServer("kim", "pw", "20"))"), isAccepted ? "=1" : "=0");
    QCOMPARE(asked, "kimpw20");
    QCOMPARE(phone.setting->getDataSourceInfoWithDBIndex(1)->depCode(), department);
    QCOMPARE(phone.setting->getDataSourceInfoWithDBIndex(1)->dbName(), database);
    // The maker belongs to the whole process. Without this line later tests would get a Login too.
    AppHost::setMaker(nullptr);
}

void tst_ObjectBuiltIns::moduleKey()
{
    const ScriptBench phone;
    // Makes the bench's app the current one until the test ends, so that the script and the direct
    // question below are about the same app.
    const plat::Net::AppScope app(phone.setting->appId());
    phone.valueOf(R"(DatabaseChangeModuleKey("SHOP", "SHOP2"))");
    QCOMPARE(ModuleKeyManager::sharedInstance().getModuleKey("SHOP"), "SHOP2");
    // The manager is shared by the whole process and outlives the bench, so the new key would
    // otherwise be seen by later tests.
    ModuleKeyManager::sharedInstance().clearModulKey();
}

void tst_ObjectBuiltIns::readingHistory()
{
    ScriptBench phone;
    BookmarkManager *history = phone.setting->bookmarkManager();
    history->OpenModelHistory("book", 0);
    history->OpenPageHistory("book", 3);
    // 3725 seconds are 1 * 3600 + 2 * 60 + 5, hence "01:02:05" below and "02" for the minutes. The
    // step has to lie between opening and closing, as that is the time that counts.
    phone.bench.step(3725);
    history->CloseModelHistory("book");
    QCOMPARE(phone.valueOf(R"(BookmartTimeSpan("book", 1034))"), "=01:02:05");
    QCOMPARE(phone.valueOf(R"(BookmartTimeSpan("book", 1036))"), "=02");
    QCOMPARE(phone.valueOf(R"(BookmartTimeSpan("book", 1038))"), "=0");
    // A book that was never opened has an empty time, but its recent page is 1, so a script can go
    // there without a check.
    QCOMPARE(phone.valueOf(R"(BookmartTimeSpan("other", 1034))"), "=");
    QCOMPARE(phone.valueOf(R"(BookmarkRecentPage("book"))"), "=3");
    QCOMPARE(phone.valueOf(R"(BookmarkRecentPage("other"))"), "=1");
}

// Q_OBJECT stands in a source file here, not in a header, so the file that moc generates is
// included at the end, after the class.
static const TestCase s_case = testCase<tst_ObjectBuiltIns>();
#include "tst_ObjectBuiltIns.moc"
