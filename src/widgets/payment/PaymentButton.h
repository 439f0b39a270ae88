#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Label.h"

namespace plat {
class Controller;
}

// What all payment widgets share: the button, its tap and the ways in which a payment reports back.
class PaymentButton : public Label
{
    STORED_CLASS(PaymentButton, Label)
public:
    virtual void paymentSuccessedEvent() {}
    void paymentFailedEvent(const QString &text = {});
    void openPage(const QString &result); // "Form?C=A,B": opens the form shortly, with the values of widgets A and B

    void initControl() override;
    void drawItem() override;
    void closeAtom() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    virtual void onAction();     // the tap: lazyOnAction() follows shortly, under the busy indicator
    virtual void lazyOnAction(); // the click event, with the payment after its handler
    void pay();                  // unless a payment is open already: a tap and its handler may both start one
    virtual ScriptResult raw_PG(const CVarArrayX &args, VariantX &value);
    virtual bool usesOpacity() const { return false; }

    void present(const std::shared_ptr<plat::Controller> &page);
    bool isHorizontal() const;
    QString encodedValue(const QString &reference) const; // for a query or a sent form

private:
    virtual void onPayment() {}
    void endWait();

    static const ScriptMember<PaymentButton> s_members[];
    static const ScriptAction<PaymentButton> s_actions[];

    bool m_bWaiting = false; // from the tap to the end of the click event
};
