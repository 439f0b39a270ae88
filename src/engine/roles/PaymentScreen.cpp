#include "engine/roles/PaymentScreen.h"

#include "platform/io/Bundle.h"

#include <QUrl>

bool PaymentScreen::isPaymentHost(const QUrl &address)
{
    const QString host = address.host().toLower();
    QStringList settings = plat::Bundle::property("payment.gateways").toString().split(u' ');
    for (const char *key : {"payment.relay", "payment.inicis", "payment.kcp"})
        settings << plat::Bundle::property(key).toString();
    for (const QString &setting : std::as_const(settings)) {
        const QString known = (setting.contains("//") ? QUrl(setting).host() : setting).toLower();
        if (!known.isEmpty() && (host == known || host.endsWith('.' + known)))
            return true;
    }
    return false;
}
