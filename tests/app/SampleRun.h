#pragma once

#include "AppDelegate.h"
#include "support/Bench.h"
#include "support/MarketServer.h"

// For the long runs: the whole program with one sample app in its library, a server for that app, and a market.
class SampleRun
{
public:
    static inline const QString Store = "store"; // in the place of an app: the launcher's tab
    static QStringList ids();                    // of all sample apps, and Store

    // Runs this program with each of these command lines, a few at a time, and prints what the failed ones said at last.
    // Answers whether all ended well.
    static bool startEach(const QList<QStringList> &commands);

    explicit SampleRun(const QString &id); // ends the program when there is no such app
    ~SampleRun();
    bool hasApp() const { return !m_strPackage.isEmpty(); }
    void install() const; // unless it is there
    void forgetRequests();

    QStringList start; // steps of the driver: from the library into the app
    QStringList steps; // from the library through all forms and back

private:
    const plat::Bench m_bench;
    TestServer m_server;
    std::unique_ptr<MarketServer> m_pMarket;
    QString m_strId;
    QString m_strPackage; // "": the store needs none
    AppDelegate m_delegate;
};
