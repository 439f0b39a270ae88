/*
 * Starts a KakaoPay payment through the relay and shows how it ended. onPayment puts the order
 * into a query for a web screen, and that screen later calls openApproval or openFail. The receipt
 * takes its number from m_strOrderID, so onPayment sets that before the screen starts.
 */
#include "widgets/payment/KakaoPayAtom.h"

#include "foundation/io/AES128.h"
#include "foundation/text/URLEncoding.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "widgets/payment/KakaoPayApprovalView.h"
#include "widgets/payment/KakaoPayFailView.h"
#include "widgets/payment/KakaoWebViewController.h"
#include "widgets/payment/PaymentAttribs.h"

#include <QRandomGenerator>

namespace {

QString newOrderId()
{
    const QDateTime now = plat::Device::now();
    // At 15:04:05 the text ends in "030405 PM", and left(14) cuts off the space and the PM.
    const QString time = now.toString("yyyyMMddhhmmss AP").left(14); // "AP" makes the hours run from 1 to 12
    // The draw is 0 to 999, so the tail is a multiple of ten up to 9990 and its length varies.
    return "KAKAOPA" + time + QString::number(QRandomGenerator::global()->bounded(1000) * 10);
}

} // namespace

void KakaoPayAtom::openApproval()
{
    if (const auto *attrib = getAttrib<KakaoPayAttrib>()) {
        present(std::make_shared<KakaoPayApprovalView>(KakaoPayApprovalView::Order{
            m_strOrderID, getValueWithProperty(attrib->KakaoUID), getValueWithProperty(attrib->KakaoProName),
            getValueWithProperty(attrib->KakaoMoney)}));
    }
}

void KakaoPayAtom::openFail(const QString &message)
{
    present(std::make_shared<KakaoPayFailView>(message.isEmpty() ? plat::Bundle::text("Payment cancelled") : message));
}

void KakaoPayAtom::onPayment()
{
    const auto *attrib = getAttrib<KakaoPayAttrib>();
    if (!attrib)
        return;
    const QString relay = plat::Bundle::property("payment.kakaoRelay").toString();
    if (relay.isEmpty()) {
        openFail(plat::Bundle::text("No payment service"));
        return;
    }
    // The encrypted text is escaped once more below, since it becomes a value in the query.
    const QString adminKey = AES128::AES128EncryptString(encodedValue(attrib->ADMINKEY),
                                                         plat::Bundle::property("foundation.aesKey").toString());
    m_strOrderID = encodedValue(newOrderId());
    // One arg() call fills all the places in a single pass. With chained calls, a "%20" inside an
    // encoded value could be taken for a place to fill.
    const QString query =
        QString("cid=%1&admin_key=%2&item_name=%3&total_amount=%4&partner_user_id=%5&partner_order_id=%6"
                "&quantity=1&tax_free_amount=1")
            .arg(encodedValue(attrib->CID), URLEncoding::escaped(adminKey, "_"), encodedValue(attrib->KakaoProName),
                 encodedValue(attrib->KakaoMoney), encodedValue(attrib->KakaoUID), m_strOrderID);
    const auto screen = std::make_shared<KakaoWebViewController>(this);
    present(screen);
    screen->start(relay + "/ups/sys/kakao/kakaopay/QU_kakaopay_ready.jsp?platform=ios&" + query);
}
