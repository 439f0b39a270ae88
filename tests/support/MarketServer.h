#pragma once

#include "foundation/io/SqliteLib.h"
#include "support/TestServer.h"

#include <QMap>

namespace sample {
struct Package;
}

// A market with its database, packages, pictures and payment pages. Like a real one it puts the conditions and orders
// of a request into its statements as they come. MarketStock.cpp says what it offers.
//
//     MarketServer market;
//     plat::Bundle::setProperty("engine.market_address", market.url());
//     ... the member buys the gallery ...
//     QCOMPARE(market.value("SELECT PID FROM purchase"), MarketServer::Gallery);
//
// Its payment pages have two links, with the ids "pay" and "cancel".
class MarketServer : public TestServer
{
public:
    // Each generation of screens has its own word for the platform of packages, and its own codes of categories.
    enum Generation { Launcher, FirstGeneration };
    explicit MarketServer(Generation generation = Launcher);
    ~MarketServer() override;

    static constexpr int PageSize = 10;
    static inline const QString Member = "ann@example.com", Password = "secret"; // as they are typed
    // Product numbers. The gallery costs money; the bundle holds hello and customers; the test app is the member's.
    static inline const QString Hello = "P1", Customers = "P2", Gallery = "P3", Moon = "P4", Bundle = "P5",
                                TestApp = "TA1";

    void run(const QString &sql, const QVariantList &values = {});
    QString value(const QString &sql);

    void publish(const sample::Package &package);                 // in place of the one with its id; sets the version
    void putFile(const QString &path, const QByteArray &bytes);   // "storefile/bundle.zip"
    void setParts(int count);                                     // in which packages come; 0: whole. At first 3
    void spoil(const QByteArray &inAddress, const Reply &answer); // the next query that holds this text gets it

private:
    void stock(Generation generation);
    QByteArray file(const QString &path); // null: there is none

    Reply answerQuery(const Request &request);
    Reply list(const Request &request);
    Reply products(const Request &request, const QString &among, const QVariantList &values = {});
    Reply markets(const Request &request);
    Reply table(const QString &columns, const QString &rest, const QVariantList &values = {});
    QString act(const Request &request);
    Reply download(const Request &request);
    Reply pay(const Request &request);

    SqliteLib m_db; // all members belong to the server's thread
    QMap<QString, QByteArray> m_files;
    int m_nParts = 3;
    QList<QPair<QByteArray, Reply>> m_spoiled;
};
