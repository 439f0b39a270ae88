/*
 * Writes compiled scripts into the folder of an app named "app" and checks how forms and C++ reach
 * them. The usual order is write(), then loadGlobalScript(), then scriptApp(), which also serves
 * when there is no global script. A service is opened under a name and keeps its variables until
 * it is opened with reload. Its handlers reach the form that opened it as `parent`. Each test
 * starts with a new bench and setting, so no script carries over.
 */
#include "ScriptForm.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/script/ScriptApp.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/objects/FuncServer.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QDir>
#include <QTest>

namespace {

// Opens the service "clock" with reload, for the document of the script that calls it. Called from
// the clock script itself, it asks for a service that is just being opened.
ScriptResult openClock(FuncServer &server, int, const CVarArrayX &, VariantX &)
{
    CScriptDoc *document = server.getDocument();
    document->appSetting()->scriptApp()->openServiceScriptServer(document, "clock", "clock.IVU", true);
    return ScriptResult::Done;
}

// Makes openClock() callable from scripts as system.9000().
const BuiltIns s_builtIns{{9000, "OpenClock", 0, 0, openClock}};

} // namespace

// Scripts that live outside the forms of an app.
class tst_ScriptApp : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();
    void noGlobalScript();
    void globalScript();
    void serviceScript();
    void reload();
    void serviceOutlivesItsForm();
    void serviceOpensItself();

private:
    void write(const QString &name, const QString &text);

    std::unique_ptr<plat::Bench> m_pBench;
    std::shared_ptr<AppSetting> m_pSetting;
};

void tst_ScriptApp::init()
{
    // The bench comes before the setting, and cleanup() goes the other way round, so the setting
    // never exists without it.
    m_pBench = std::make_unique<plat::Bench>();
    m_pSetting = std::make_shared<AppSetting>();
    m_pSetting->setAppId("app");
}

void tst_ScriptApp::cleanup()
{
    m_pSetting.reset();
    m_pBench.reset();
}

// Compiles the text and stores it where the app's scripts are looked up. The folder holds the id
// given in init(). A failed QVERIFY ends only this helper, not the test that called it.
void tst_ScriptApp::write(const QString &name, const QString &text)
{
    const QString folder = AppManager::getAppsPath() + "/app/assets/model_archive/";
    QVERIFY(QDir().mkpath(folder));
    QFile file(folder + name);
    QVERIFY(file.open(QIODevice::WriteOnly));
    // The file is closed when `file` goes out of scope, so its content is complete before a test
    // loads it.
    file.write(sample::Script{text}.globalFile());
}

void tst_ScriptApp::noGlobalScript()
{
    QVERIFY(!m_pSetting->loadGlobalScript());
    // Loading failed, yet the container is there and answers each request with false or null.
    ScriptApp &scripts = *m_pSetting->scriptApp();
    VariantX value;
    QVERIFY(!scripts.callMsgHandler(31, {}, value));
    QVERIFY(!scripts.callServerConnMsg("kim", "secret", 1, true));
    QVERIFY(!scripts.getScriptServer(""));
    QVERIFY(!scripts.openServiceScriptServer(nullptr, "none", "none.IVU", false));
    QVERIFY(!scripts.closeScriptServer("none"));
}

void tst_ScriptApp::globalScript()
{
    write("ZADUV.IVU",
          "var user = \"nobody\"; on 31(isThere, none, id, password, kind)"
          "{ user = isThere & none & id & password & kind; } function who(greeting) { return greeting & user; }");
    QVERIFY(m_pSetting->loadGlobalScript());
    ScriptForm form("function test() { return global.who(\"Hello \"); }");
    // The setting comes before executeScript(), as the form reaches `global` through its app.
    form.setAppSetting(m_pSetting);
    form.executeScript();
    QCOMPARE(form.call("test"), "Hello nobody");
    // Handler 31 gets 1 for true, an empty second value, then name, password and 5, joined to
    // "1kim-pw-5". The form sees it because the global script keeps `user` between calls.
    m_pSetting->scriptApp()->callServerConnMsg("kim", "-pw-", 5, true);
    QCOMPARE(form.call("test"), "Hello 1kim-pw-5");
}

void tst_ScriptApp::serviceScript()
{
    // The first symbol of a service is the service itself.
    write("clock.IVU",
          "var self; var starts = 0; on 1535(text) { parent.279 = text; }"
          "on 1534(text) { starts = starts + 1; parent.203 = text & starts; parent.1 = self; return starts; }");
    m_pSetting->loadGlobalScript();
    ScriptApp &scripts = *m_pSetting->scriptApp();
    // On a service, 845 runs its handler 1534 and returns the result; 846 runs 1535.
    ScriptForm form("function start(service) { return service.845(\"go\"); }"
                    "function stop(service) { service.846(\"bye\"); }");
    for (int i = 1; i <= 2; ++i) { // opened again, it goes on where it was
        VariantX service;
        // The path names a folder that write() did not make, and the script is found all the same.
        // In the second pass `starts` is already 1, so the call returns 2.
        service.setValueWithCObjectX(scripts.openServiceScriptServer(&form, "clock", "files/clock.IVU", false));
        QCOMPARE(form.call("start", {service}), QString::number(i));
        // `parent` is the form itself, whose members are kept under index -1.
        QCOMPARE(form.members["-1.203"].toStringX(), "go" + QString::number(i));
        QCOMPARE(form.members["-1.1"].pObjVal(), service.pObjVal());
        form.call("stop", {service});
        // Taken out, so that the second pass cannot pass with the first one's "bye".
        QCOMPARE(form.members.take("-1.279").toStringX(), "bye");
    }
    VariantX value;
    ScriptServer &service = *scripts.getScriptServer("clock");
    // An unknown member is not served. Member 3 refuses one argument and accepts two.
    QCOMPARE(service.action(-1, -1, {}, value), ScriptResult::NotServed);
    QCOMPARE(service.action(-1, 3, CVarArrayX::arguments({true}), value), ScriptResult::BadArguments);
    QCOMPARE(service.action(-1, 3, CVarArrayX::arguments({true, 2}), value), ScriptResult::Done);
}

void tst_ScriptApp::reload()
{
    write("clock.IVU", "var self; var runs = 0; on 1534() { runs = runs + 1; return runs; }"
                       "on 1535() { parent.1 = self; }");
    m_pSetting->loadGlobalScript();
    ScriptApp &scripts = *m_pSetting->scriptApp();
    ScriptForm form("");
    // Opens the service, runs handler 1534 through member 0 and returns how often this instance
    // has run.
    const auto start = [&](bool reload) {
        VariantX value;
        scripts.openServiceScriptServer(&form, "clock", "clock.IVU", reload)->action(-1, 0, {}, value);
        return value.toInt();
    };
    const std::shared_ptr<ScriptServer> first = scripts.openServiceScriptServer(&form, "clock", "clock.IVU", false);
    QCOMPARE(start(false), 1);
    QCOMPARE(start(false), 2);
    // Reload makes a new instance whose `runs` begins at 0 again, hence 1 and not 3.
    QCOMPARE(start(true), 1);
    QVERIFY(scripts.getScriptServer("clock") != first);
    VariantX value;
    first->action(-1, 0, {}, value); // who holds the former one still can use it
    QCOMPARE(value.toInt(), 3);
    first->action(-1, 1, {}, value);
    // The former instance still has itself in `self`, not the one that took its name.
    QCOMPARE(form.members["-1.1"].pObjVal().get(), first.get());
}

void tst_ScriptApp::serviceOutlivesItsForm()
{
    write("clock.IVU", "var self; on 1534() { parent.203 = 1; return 7; }");
    m_pSetting->loadGlobalScript();
    auto form = std::make_unique<ScriptForm>("");
    const auto service = m_pSetting->scriptApp()->openServiceScriptServer(form.get(), "clock", "clock.IVU", false);
    form.reset();
    VariantX value;
    // The write to `parent` has no form to go to any more, but the handler carries on to its
    // return.
    service->action(-1, 0, {}, value);
    QCOMPARE(value.toInt(), 7);
}

void tst_ScriptApp::serviceOpensItself()
{
    // The built-in call stands outside the handlers, so it runs while the service is still being
    // opened.
    write("clock.IVU", "var self; system.9000(); on 1534() { return 7; }");
    m_pSetting->loadGlobalScript();
    const auto service = m_pSetting->scriptApp()->openServiceScriptServer(nullptr, "clock", "clock.IVU", false);
    // The nested request must neither recurse without end nor leave another instance under the
    // name.
    QCOMPARE(m_pSetting->scriptApp()->getScriptServer("clock"), service);
    VariantX value;
    service->action(-1, 0, {}, value);
    QCOMPARE(value.toInt(), 7);
}

static const TestCase s_case = testCase<tst_ScriptApp>();
#include "tst_ScriptApp.moc"
