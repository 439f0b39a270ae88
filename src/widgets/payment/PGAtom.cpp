/*
 * Takes card payments through the relay in two ways. onPayment opens the gateway's pages on a
 * screen, which later reports success or failure to this widget. The two billing key actions
 * instead post a form and wait in askRelay, then raise the outcome through raiseLater, so that the
 * calling script ends first. m_strOID carries the order number from a key request to a later
 * charge.
 */
#include "widgets/payment/PGAtom.h"

#include "engine/widget/Events.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "widgets/payment/PGWebViewController.h"
#include "widgets/payment/PaymentAttribs.h"

namespace {

QString relay()
{
    return plat::Bundle::property("payment.relay").toString();
}

QString newBillingOrderId() // with the seconds since the year 1
{
    const QDateTime now = plat::Device::now();
    // Whole days times 86400, plus the time of day rounded to the nearest second: 1499
    // milliseconds count as 1 and 1500 as 2. daysTo() gives 64 bits, which the product needs.
    const qint64 seconds = QDate(1, 1, 1).daysTo(now.date()) * 86400 + (now.time().msecsSinceStartOfDay() + 500) / 1000;
    return "Inicis_Card_" + QString::number(seconds);
}

} // namespace

const ScriptAction<PGAtom> PGAtom::s_actions[] = {
    {3, 576, &PGAtom::raw_BillingKeyIssue},
    {4, 577, &PGAtom::raw_BillingKeyPayment},
};

void PGAtom::paymentSuccessedEvent()
{
    const auto *attrib = getAttrib<PGAttrib>();
    if (!attrib)
        return;
    // The values are read from the record when the event is raised, not from the gateway's answer.
    // Handlers get them by position, so their order must stay.
    raiseNestedEvent(
        WidgetEvent::PaymentSucceeded,
        CVarArrayX::arguments({getValueWithProperty(attrib->productName), getValueWithProperty(attrib->price),
                               getValueWithProperty(attrib->SID), getValueWithProperty(attrib->consumerName),
                               getValueWithProperty(attrib->phone)}));
}

ScriptResult PGAtom::action(int id, const CVarArrayX &args, VariantX &value)
{
    // Ids outside the table go to the base class, which keeps the actions common to payment
    // buttons working.
    return findMember(s_actions, id) ? runAction(*this, s_actions, id, args, value)
                                     : PaymentButton::action(id, args, value);
}

void PGAtom::onPayment()
{
    const auto *attrib = getAttrib<PGAttrib>();
    if (!attrib)
        return;
    if (relay().isEmpty()) {
        // Put off so that the failure is raised after onPayment has returned, as it is when a
        // screen reports it.
        m_calls.after(0, [this] { paymentFailedEvent(); });
        return;
    }
    // Without the bar the screen has no close button, so a page that does not load then ends the
    // payment as failed.
    const bool hasBar = getValueWithProperty(attrib->PGPayment).toUpper() != "HPP";
    const auto screen = std::make_shared<PGWebViewController>(this, hasBar, isHorizontal());
    present(screen);
    screen->start(relay() + "/PayForward.do?JspName=mx_startweb.jsp&" + getRequestBody(*attrib));
}

ScriptResult PGAtom::raw_BillingKeyIssue(const CVarArrayX &, VariantX &)
{
    const auto *attrib = getAttrib<PGAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    // Stored before the relay is asked, so the number stays for raw_BillingKeyPayment even if this
    // request is refused.
    m_strOID = newBillingOrderId();
    const Fields fields{
        {"apiKey", attrib->apiKey},
        {"apiIv", attrib->apiIv},
        {"mid", attrib->SID_R},
        {"moid", m_strOID},
        {"goodName", attrib->productName},
        {"buyerName", attrib->consumerName},
        {"buyerEmail", attrib->email},
        {"price", attrib->price},
        {"cardNumber", attrib->cardNumber},
        {"cardExpire", attrib->cardExprieDate},
        {"regNo", attrib->regNo},
        {"cardPw", attrib->cardPassword},
    };
    if (const auto reply = askRelay("/IniBillingKeyIssue.do", fields, WidgetEvent::BillingKeyFailed)) {
        // Key, price and time come from the relay's reply; the other values come from the record
        // and the stored order number.
        raiseLater(WidgetEvent::BillingKeyIssued,
                   CVarArrayX::arguments({reply->billingKey, getValueWithProperty(attrib->productName), reply->price,
                                          m_strOID, getValueWithProperty(attrib->consumerName),
                                          getValueWithProperty(attrib->phone), reply->timestamp}));
    }
    // Done says only that the request was made. It is returned after a refusal or a missing answer
    // too, and the script learns of a refusal from BillingKeyFailed.
    return ScriptResult::Done;
}

ScriptResult PGAtom::raw_BillingKeyPayment(const CVarArrayX &, VariantX &)
{
    const auto *attrib = getAttrib<PGAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    // The charge goes under the order number of the last key request. If this widget has made
    // none, a new number is used for this call and not stored.
    const Fields fields{
        {"apiKey", attrib->apiKey},
        {"signKEY", attrib->signKey_R},
        {"mid", attrib->SID_R},
        {"moid", m_strOID.isEmpty() ? newBillingOrderId() : m_strOID},
        {"goodName", attrib->productName},
        {"buyerName", attrib->consumerName},
        {"price", attrib->price},
        {"billKey", attrib->billingKey},
    };
    if (const auto reply = askRelay("/IniBillingPayment.do", fields, WidgetEvent::BillingPaymentFailed))
        raiseLater(WidgetEvent::BillingPaymentSucceeded,
                   CVarArrayX::arguments({reply->billingKey, reply->price, reply->timestamp}));
    return ScriptResult::Done;
}

QString PGAtom::getRequestBody(const PGAttrib &attrib) const
{
    // For a payment of CARD this gives INICIS_CARD_ and 17 digits, down to the millisecond.
    const QString orderId =
        "INICIS_" + getValueWithProperty(attrib.PGPayment) + '_' + plat::Device::now().toString("yyyyMMddHHmmsszzz");
    const Fields fields{
        {"P_OID", orderId},
        {"P_PRICE", attrib.price},
        {"P_UNAME", attrib.consumerName},
        {"P_GOODS", attrib.productName},
        {"P_PAYMETHOD", attrib.PGPayment},
        {"P_MOBILE", attrib.phone},
        {"P_MID", attrib.SID},
        {"P_PLATFORM", "mobile"},
        {"P_HPPMETHOD", attrib.hppMethod},
        {"P_INI_PAYMENT", "CARD"},
        {"P_EMAIL", attrib.email},
        {"P_SIGNKEY", attrib.signKey},
    };
    // Only the host of the relay's address is sent, without scheme, port or path.
    return formText(fields) + "&P_DOMAIN=" + QUrl(relay()).host() +
           "&P_URL_SCHEMES=" + encodedValue(plat::Bundle::property("payment.urlScheme").toString());
}

QString PGAtom::formText(const Fields &fields) const
{
    QStringList pairs;
    // The names go in as they stand; only the values are encoded, so an "&" or "=" between pairs
    // keeps its meaning.
    for (const auto &[name, reference] : fields)
        pairs.append(QString(name) + '=' + encodedValue(reference));
    return pairs.join('&');
}

std::optional<BillingReply> PGAtom::askRelay(const QString &page, const Fields &fields, int refusalEvent)
{
    QString text;
    if (!relay().isEmpty())
        text = HttpLib()
                   .post(relay() + page, formText(fields), HttpLib::Text,
                         {.contentType = "application/x-www-form-urlencoded"})
                   .toString();
    if (text.isEmpty()) { // no event: nobody knows whether the card was charged
        VxLog::error("PGAtom: the payment service does not answer");
        return std::nullopt;
    }
    const auto reply = BillingReply::read(text.toUtf8());
    // A reply that cannot be read comes back as nothing and raises no event, since it leaves the
    // outcome open just as silence does. Only a readable reply without success goes on to the
    // refusal event.
    if (!reply || reply->isSuccess)
        return reply;
    raiseLater(refusalEvent, CVarArrayX::arguments({reply->resultMsg}));
    return std::nullopt;
}

void PGAtom::raiseLater(int eventId, const CVarArrayX &args)
{
    // The arguments are copied into the call, because the caller's list is gone by the time it
    // runs.
    m_calls.after(0, [this, eventId, args] { raiseNestedEvent(eventId, args); });
}
