#pragma once

#include "engine/roles/PaymentScreen.h"
#include "foundation/dialogs/BusyIndicator.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <optional>

namespace plat {
class WebView;
}

// Shows the market's page on which a member buys an app or charges cash, until it or a payment app names a result.
class PaymentViewController : public plat::Controller, public plat::BackKeyTaker, public PaymentScreen
{
public:
    ~PaymentViewController() override;

    const QString &url() const { return m_strUrl; }
    void setUrl(const QString &url) { m_strUrl = url; }
    // Hears of a success. That is a hint and no proof: ask the market before anything is delivered.
    void setCalbackView(std::function<void()> onPaid) { m_onPaid = std::move(onPaid); }

    void onActionClose();
    void onSuccessForPayment();
    void calledByJavascrip(const QString &escapedResult);

    void loadView() override;
    void backKeyPressed() override { onActionClose(); }
    bool isPrivate() const override { return true; }
    void reloadWebpageURL(const QString &) override {} // the market's pages need no way back from a bank
    void didRecievedZorelResult(const QString &result) override;

private:
    void addPage(const QRectF &frame);
    bool mayOpen(const QString &address);
    void stopListening();

    QString m_strUrl;
    std::function<void()> m_onPaid;
    QPointer<plat::WebView> m_pPage; // belongs to the view
    std::optional<BusyIndicator> m_busy;
    plat::Calls m_calls;
};
