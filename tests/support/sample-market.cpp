#include "support/MarketServer.h"

#include <QCoreApplication>
#include <QTextStream>

// sample-market [--first-generation]: runs the market of the tests until it is ended, for a person to try the store with.
int main(int count, char **words)
{
    QCoreApplication app(count, words);
    const bool isFirst = app.arguments().contains("--first-generation");
    const MarketServer market(isFirst ? MarketServer::FirstGeneration : MarketServer::Launcher);
    QTextStream(stdout) << "./run --setting engine.market_address=" << market.url() << '\n'
                        << "Log in as " << MarketServer::Member << " with the password " << MarketServer::Password
                        << '\n';
    return app.exec();
}
