#pragma once

#include "widgets/payment/BillingReply.h"
#include "widgets/payment/PaymentButton.h"

class PGAttrib;

// Pays by card through the relay: on the gateway's pages, or without any by a billing key.
class PGAtom : public PaymentButton
{
    STORED_CLASS(PGAtom, PaymentButton)
public:
    void paymentSuccessedEvent() override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    using Fields = QList<std::pair<const char *, QString>>; // names, and references to their values

    void onPayment() override;
    ScriptResult raw_BillingKeyIssue(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_BillingKeyPayment(const CVarArrayX &args, VariantX &value);
    QString getRequestBody(const PGAttrib &attrib) const;
    QString formText(const Fields &fields) const;
    // Blocks. Answers only a success; a refusal is raised as `refusalEvent`.
    std::optional<BillingReply> askRelay(const QString &page, const Fields &fields, int refusalEvent);
    void raiseLater(int eventId, const CVarArrayX &args); // when the calling script has ended

    static const ScriptAction<PGAtom> s_actions[];

    QString m_strOID; // the order of the last billing key
};
