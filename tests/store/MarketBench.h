/*
 * Runs a market client against a test server and turns answers that come by callback into plain
 * return values. A request makes a PageLoad, asks the client, lets settle() finish the work and
 * then reads a local variable. Apart from the automatic login, which takes the client to use,
 * requests go through the shared market client.
 */
#pragma once

#include "foundation/dialogs/VxWaitView.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "store/market/AppDownloader.h"
#include "store/market/MarketManager.h"
#include "store/market/PageLoad.h"
#include "support/Bench.h"
#include "support/MarketServer.h"

// A test bench whose public market is a MarketServer, with a client that is not logged in.
struct MarketBench : plat::Bench
{
    explicit MarketBench(MarketServer::Generation generation = MarketServer::Launcher) : server(generation)
    {
        // The address is set before the manager is made, so it holds even if the manager reads it
        // on construction.
        plat::Bundle::setProperty("engine.market_address", server.url());
        market = std::make_shared<MarketManager>();
    }

    [[nodiscard]] std::optional<QString> logIn(const QString &id, const QString &password, bool autoLogin, bool saveID)
    {
        // "waits" stands for a login without an answer. An empty optional means success, so the
        // shorter overload counts silence as a failure.
        std::optional<QString> refusal = "waits";
        PageLoad load;
        market->login(load, id, password, autoLogin, saveID, [&refusal](const auto &answer) { refusal = answer; });
        settle();
        return refusal;
    }
    [[nodiscard]] bool logIn(bool autoLogin = false, bool saveID = false)
    {
        return !logIn(MarketServer::Member, MarketServer::Password, autoLogin, saveID);
    }
    [[nodiscard]] bool logsInAutomatically(MarketManager &client)
    {
        PageLoad load;
        client.loginAutomatically(load);
        settle();
        return client.isLogin();
    }
    // What a page reads in the background.
    template <class Record> Record loaded(const std::function<void(PageLoad &, Record &)> &ask, Record record = {})
    {
        // The answer is written into the record by reference; without one, the record comes back
        // as it was given.
        PageLoad load;
        ask(load, record);
        settle();
        return record;
    }
    // The market's short answer.
    MarketReply reply(const std::function<void(PageLoad &, const MarketManager::Answer &)> &ask)
    {
        return loaded<MarketReply>(
            [&ask](auto &load, auto &reply) { ask(load, [&reply](const MarketReply &answer) { reply = answer; }); });
    }
    MarketAppInfo details(const QString &number)
    {
        return loaded<MarketAppInfo>([this](auto &load, auto &app) { market->getAppDetailInfo(load, app); },
                                     {.appNumber = number});
    }
    QString download(const QString &number) // the package's path
    {
        // details() settles by itself first, so the downloader starts from its result. The path
        // stays null if onEnd isn't called.
        AppDownloader download(market, details(number));
        QString package;
        download.onEnd = [&](const QString &path) { package = path; };
        download.download();
        settle();
        return package;
    }
    static int busyCount() { return VxWaitView::sharedInstance()->count(); }
    static QString alertText() { return plat::shownAlert() ? plat::shownAlert()->text : QString(); }

    // Declared before the client, so it is built first and outlives this bench's hold on the
    // client.
    MarketServer server;
    std::shared_ptr<MarketManager> market;
};
