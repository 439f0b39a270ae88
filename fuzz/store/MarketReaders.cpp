/*
 * Registers two readers for data of the market. takeTable gives one reply to several parsers of
 * MarketRows, while takeLogin saves the bytes as the StoreProperty file, from which MarketLogin
 * loads them.
 */
#include "foundation/io/FileLib.h"
#include "store/market/MarketLogin.h"
#include "store/market/MarketRows.h"
#include "support/Fuzzer.h"
#include "support/Reader.h"

// Takes damaged tables of a market, and damaged files of a saved login.
namespace {

QByteArrayList tableSeeds()
{
    // After a full row come one with wrong types and a column missing, one with a single number
    // and an empty one.
    return {R"({"RESULT_CODE":"1000",
        "RESULT_COLUMN_NAME":["N","APP_ID","DOWNLOAD_URL","ITEM_ICON","ITEM_SCRSHOT1","SALES_PRICE","VERSION"],
        "RESULT_COLUMN_TYPE":["c","c","c","c","c","c","c"],
        "RESULT_DATA":[["P1","a","dir/a.apk$a.apk","i$j","$","3000","1.0"],["TA2",null,"$",{},[],1e300],[7],[]]})"};
}

void takeTable(const QByteArray &bytes)
{
    Fuzzer::bench();
    const QString reply = QString::fromUtf8(bytes);
    // Without rows value(0) gives a default app, so readDetails still has one to fill.
    MarketAppInfo app = MarketRows::apps(bytes).value(0);
    MarketRows::readDetails(reply, app);
    MarketRows::screenShots(reply);
    MarketRows::member(reply);
    MarketRows::getMarketListWithResult(reply);
    MarketRows::reviews(reply);
}

QByteArrayList loginSeeds()
{
    return {"82ann|Y|aGVsbG8=|Y", "82ann|Y||Y", "|N||N"};
}

void takeLogin(const QByteArray &bytes)
{
    Fuzzer::bench();
    FileLib::makeFile(FileLib::getDocumentsDirectory() + "/StoreProperty", bytes);
    MarketLogin::loadProperty().typedId();
}

const Reader s_readers[] = {
    {"market login", loginSeeds, takeLogin},
    {"market table", tableSeeds, takeTable},
};

} // namespace
