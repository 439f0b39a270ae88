#include "Row.h"
#include "engine/app/AppManager.h"
#include "foundation/io/FileLib.h"
#include "samples/hello/Hello.h"
#include "store/market/MarketRows.h"
#include "support/Bench.h"

#include <QJsonDocument>

namespace {

QByteArray listReply(int count)
{
    const QByteArray names = R"(["NUMB","APP_ID","ITEM_NAME","SALES_PRICE","SELLER_ID","ITEM_SUMMARY","DOWNLOAD_URL",
        "VERSION","ITEM_ICON","ITEM_GROUP","USER_SCORE","POINTSALE_LIMIT","DV_TOOL"])";
    const QByteArray row = R"(["P#","app#","가계부 #","3000","seller@example.com","수입과 지출을 한눈에 보여 줍니다",
        "storefile/app#.apk$app#.apk","1.1","icon#.png$icon.png","101","4.5","-1","Zorel"])";
    QByteArrayList rows;
    for (int i = 0; i < count; ++i)
        rows << QByteArray(row).replace('#', QByteArray::number(i));
    return R"({"RESULT_CODE":"1000","RESULT_COLUMN_NAME":)" + names + R"(,"RESULT_COLUMN_TYPE":)" + names +
           R"(,"RESULT_DATA":[)" + rows.join(',') + "]}";
}

double listRatio()
{
    plat::Bench bench;
    const QString path = FileLib::getDocumentsDirectory() + "/app.apk";
    sample::Package package = sample::hello();
    package.common = {"hello.db", "HELLO"}; // else each app tells the log that it has none
    for (int i = 0; i < 200; ++i) {
        package.id = "app" + QString::number(i);
        if (!FileLib::makeFile(path, package.file()) || !AppManager().install(path))
            qFatal("An app was not installed");
    }
    const QByteArray reply = listReply(5000);
    return compare([&] { MarketRows::apps(reply); }, [&] { QJsonDocument::fromJson(reply); });
}

const Row s_list("5,000 apps of a market with 200 installed, against the JSON alone", 3, listRatio, "x");

} // namespace
