#include "widgets/payment/PaymentNavigation.h"

#include "platform/io/Bundle.h"

#include <QUrl>

namespace {

const struct
{
    const char *start;
    int storeNumber; // 0: none
} g_cardApps[] = {
    {"ispmobile://", 369125087},
    {"kftc-bankpay://", 398456030},
    {"shinhan-sr-ansimclick://", 572462317},
    {"smshinhanansimclick://", 0},
    {"hdcardappcardansimclick://", 0},
    {"smhyundaiansimclick://", 0},
    {"mpocket.online.ansimclick://", 535125356},
    {"scardcertiapp://", 0},
    {"cloudpay://", 847268987},
    {"hanaskcardmobileportal://", 0},
    {"nonghyupcardansimclick://", 0},
    {"kb-acp://", 695436326},
    {"lotteappcard://", 688047200},
    {"lottesmartpay://", 0},
    {"kpay://", 0},
    {"payco://", 0},
    {"tswansimclick://", 430282710},
    {"nhallonepayansimclick://", 1177889176},
    {"citimobileapp://", 0},
    {"lpayapp://", 1036098908},
    {"lmslpay://", 473250588},
    {"kakaotalk://", 0},
    {"shinsegaeeasypayment://", 666237916},
    {"wooripay://", 1201113419},
    {"com.wooricard.wcard://", 1499598869},
    {"NewSmartPib://", 998256157},
    {"supertoss://", 839333328},
    {"hanawalletmembers://", 0},
    {"uppay://", 0},
};

const QString g_resultMark = "ZorelResult=";

} // namespace

PaymentNavigation PaymentNavigation::of(const QString &address)
{
    if (!address.startsWith("kftc-bankpay://") && address.contains("InipayMobile/mx_rreturn.jsp") &&
        address.contains("url=")) {
        const QString page = address.section('#', 0, 0).section('?', 1).remove("url=");
        if (!page.isEmpty())
            return {Return, page.contains("://") ? page : QUrl::fromPercentEncoding(page.toUtf8())};
    }
    const QString storeHost = plat::Bundle::property("payment.storeHost").toString();
    if (!storeHost.isEmpty() && address.contains(storeHost, Qt::CaseInsensitive))
        return {Store};
    QString last = address.section('/', -1);
    if (last.isEmpty())
        return {};
    if (last.startsWith(g_resultMark)) {
        last.remove(g_resultMark);
        return last.contains("?C=") ? PaymentNavigation{Result, QUrl::fromPercentEncoding(last.toUtf8())}
                                    : PaymentNavigation{};
    }
    for (const auto &[start, storeNumber] : g_cardApps) {
        if (!address.startsWith(QLatin1String(start), Qt::CaseInsensitive))
            continue;
        const QString store = plat::Bundle::property("payment.store").toString();
        return {CardApp, storeNumber && !store.isEmpty() ? store + "/kr/app/id" + QString::number(storeNumber) : ""};
    }
    return {};
}
