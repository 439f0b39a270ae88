#include "engine/data/structured/AuthorizationDialog.h"
#include "foundation/dialogs/VxWaitView.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/WebView.h"
#include "platform/io/Bundle.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"

#include <QDir>
#include <QTest>

// The permission of the video service, on pages of a server that plays it.
class tst_YoutubeService : public QObject
{
    Q_OBJECT

private slots:
    void permission_data();
    void permission();
    void failedPage();
    void closedPage();
    void otherServices();
};

namespace {

sample::Form writtenForm()
{
    sample::Form form("Permission");
    form.script.text = R"(
        var codes = "";
        on 96(code) { codes = codes & "[" & code & "]"; }
        function ask(service) { OpenAuthorization(service, "abc", "h1dden"); })";
    return form;
}

// A form on the screen, and settings that name the server in place of the real service.
struct PermissionForm : TestForm
{
    PermissionForm() : TestForm(writtenForm())
    {
        const QString usual = plat::Bundle::folder();
        for (const char *folder : {"res", "texts"})
            QFile::link(usual + '/' + folder, m_bundle.filePath(folder));
        QDir(m_bundle.path()).mkdir("settings");
        const QString settings = "videoAuthorization = %1/o/oauth2/auth\nvideoApprovalPage = %1/o/oauth2/approval?\n"
                                 "videoScope = https://127.0.0.1/videos\n";
        if (!FileLib::makeFile(m_bundle.filePath("settings/data.properties"), settings.arg(server.url()).toUtf8()))
            qFatal("Cannot write the settings");
        plat::Bundle::setFolder(m_bundle.path());
        server.on("/o/oauth2/auth", "<h1>May the app use your videos?</h1><a id='yes' href='approval?x=1'>Yes</a>");
        plat::Controller::setRoot(screen.screen()->shared_from_this());
    }
    ~PermissionForm()
    {
        plat::Controller::setRoot(nullptr);
        plat::Bundle::setFolder({});
    }
    void ask(const QString &service)
    {
        VariantX unused;
        document->callFunction("ask", CVarArrayX::arguments({service}), unused);
        bench.step(1);
        bench.settle();
    }
    AuthorizationDialog *dialog() { return dynamic_cast<AuthorizationDialog *>(plat::Controller::top()); }

    TestServer server;

private:
    QTemporaryDir m_bundle;
};

} // namespace

void tst_YoutubeService::permission_data()
{
    QTest::addColumn<QString>("page");
    QTest::addColumn<QString>("codes");
    QTest::newRow("the page holds the code") << "<input id='code' value='4/xyz'>"
                                             << "[4/xyz]";
    QTest::newRow("a page without code") << "<p>Done</p>"
                                         << "[]";
}

void tst_YoutubeService::permission()
{
    QFETCH(QString, page);
    QFETCH(QString, codes);
    PermissionForm form;
    form.server.on("/o/oauth2/approval", page);
    const QString log = FileLib::getDocumentsDirectory() + "/log.txt";
    QVERIFY(FileLib::makeFile(log));
    form.ask("Youtube");
    QVERIFY(form.dialog());
    QCOMPARE(form.server.requests("/o/oauth2/auth").value(0).address,
             "/o/oauth2/auth?client_id=abc&redirect_uri=urn:ietf:wg:oauth:2.0:oob&scope=https://127.0.0.1/videos"
             "&response_type=code");
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
    QCOMPARE(form.value("codes"), "");

    form.dialog()->page()->run("document.getElementById('yes').click()");
    form.bench.settle();
    form.bench.step(1);
    QVERIFY(!form.dialog());
    QCOMPARE(form.value("codes"), codes);
    QFile written(log);
    QVERIFY(written.open(QIODevice::ReadOnly));
    const QByteArray lines = written.readAll();
    QVERIFY2(!lines.contains("h1dden") && !lines.contains("4/xyz"), lines);
}

void tst_YoutubeService::failedPage()
{
    PermissionForm form;
    form.server.on("/o/oauth2/auth", TestServer::Reply::fault(TestServer::Reply::Dropped));
    form.ask("Youtube");
    QVERIFY(form.dialog()); // for the user to close
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
    QCOMPARE(form.value("codes"), "");
}

void tst_YoutubeService::closedPage()
{
    PermissionForm form;
    form.server.on("/o/oauth2/auth", TestServer::Reply("late").late(3));
    VariantX unused;
    form.document->callFunction("ask", CVarArrayX::arguments({QString("Youtube")}), unused);
    form.bench.step(1);
    QVERIFY(form.dialog());
    QCOMPARE(VxWaitView::sharedInstance()->count(), 1);
    form.bench.tap(form.dialog()->view()->views().front());
    form.bench.step(1);
    QVERIFY(!form.dialog());
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
    QCOMPARE(form.value("codes"), "");
}

void tst_YoutubeService::otherServices()
{
    PermissionForm form;
    form.ask("Facebook");
    form.ask("Twitter");
    QVERIFY(!form.dialog());
    QCOMPARE(form.value("codes"), "");
}

static const TestCase s_case = testCase<tst_YoutubeService>();
#include "tst_YoutubeService.moc"
