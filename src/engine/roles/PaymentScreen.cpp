#include "engine/roles/PaymentScreen.h"

#include "platform/io/Bundle.h"

#include <QUrl>

bool PaymentScreen::isPaymentHost(const QUrl &address)
{
    const QString host = address.host().toLower();
    for (const char *key : {"payment.relay", "payment.inicis", "payment.kcp"}) {
        const QString setting = plat::Bundle::property(key).toString();
        const QString known = (setting.contains("//") ? QUrl(setting).host() : setting).toLower();
        if (!known.isEmpty() && (host == known || host.endsWith('.' + known)))
            return true;
    }
    return false;
}
