/*
 * Sets up the whole program for one sample app or for the store, and can also start this program
 * several times side by side. The constructor brings up the app's server, the runtime and the
 * market, then installs the sample, and launches the program last, when the market's address is
 * set and the app is in place. The steps it leaves in start and steps are for a driver to carry
 * out.
 */
#include "SampleRun.h"

#include "RuntimeStart.h"
#include "engine/app/AppManager.h"
#include "foundation/io/FileLib.h"
#include "platform/io/Bundle.h"
#include "samples/App.h"

#include <QCoreApplication>
#include <QProcess>
#include <QThreadPool>

#include <atomic>

namespace {

TestServer::Reply answerLogin(const TestServer::Request &request)
{
    TestServer::Reply reply = "3"; // the key
    // A request that carries a password gets the user's record; one without it gets the key.
    if (!request.value("password").isNull())
        reply = QJsonObject{{"RESULT_CODE", "1000"}, {"USER", QJsonObject{{"userName", "Kim"}}}};
    return reply.with("Connection", "close"); // else Qt keeps up to six of them, as chance has it
}

} // namespace

QStringList SampleRun::ids()
{
    QStringList ids{Store};
    for (const sample::App &app : sample::allApps())
        ids << app.package.id;
    return ids;
}

bool SampleRun::startEach(const QList<QStringList> &commands)
{
    // The tasks on the pool's threads write to this flag, hence the atomic. They hold it by
    // reference, so waitForDone() must come before the return.
    std::atomic<bool> isWell = true;
    QThreadPool pool;
    pool.setMaxThreadCount(4);
    for (const QStringList &words : commands) {
        pool.start([&isWell, words] {
            QProcess run;
            run.start(QCoreApplication::applicationFilePath(), words);
            const bool passed = run.waitForFinished(-1) && run.exitStatus() == QProcess::NormalExit && !run.exitCode();
            const QByteArray log = passed ? QByteArray() : run.readAllStandardError().right(12000);
            // One call prints the report of a run, so that the reports of parallel runs do not
            // mix.
            std::printf("== %s %s\n%s%s", qPrintable(words.join(' ')), passed ? "passed" : "FAILED",
                        run.readAllStandardOutput().constData(), log.constData());
            std::fflush(stdout);
            if (!passed)
                isWell = false;
        });
    }
    pool.waitForDone();
    return isWell;
}

SampleRun::SampleRun(const QString &id) : m_strId(id)
{
    m_server.on("/ups/*", answerLogin);
    startRuntime();
    m_pMarket = std::make_unique<MarketServer>();
    plat::Bundle::setProperty("engine.market_address", m_pMarket->url());
    if (id == Store)
        steps = {"press 스토어", "press 더보기 ❯", "press 보관함"};
    // The samples are made with the address of this object's server, so their requests arrive
    // there.
    for (const sample::App &app : sample::allApps(m_server.url())) {
        if (app.package.id != id)
            continue;
        steps = app.round();
        // Keeps the steps up to and including the press on the app's name: if that is at index 2,
        // the first three. If it is missing, indexOf() gives -1 and start stays empty.
        start = steps.first(steps.indexOf("press " + app.package.name) + 1);
        m_strPackage = plat::Device::temporary() + '/' + id + ".apk";
        FileLib::makeFile(m_strPackage, app.package.file());
        install();
    }
    if (steps.isEmpty())
        qFatal("There is no sample %s", qPrintable(id));
    m_delegate.didFinishLaunching("", "", "");
}

SampleRun::~SampleRun()
{
    // This runs before the members are destroyed, so the screens go while the servers and the
    // delegate still exist.
    plat::Controller::setRoot(nullptr);
}

void SampleRun::install() const
{
    if (hasApp() && !AppManager().getInstalledApp(m_strId) && !AppManager().install(m_strPackage))
        qFatal("%s cannot be installed", qPrintable(m_strPackage));
}

void SampleRun::forgetRequests()
{
    m_server.forget();
    m_pMarket->forget();
}
