#pragma once

#include "store/screens/StoreDialogBase.h"

class MarketManager;

namespace plat {
class Button;
}

// Asks a member for address and password, and logs in. A link leads to the enrolment, over the dialog's screen.
class StoreLoginDialog : public StoreDialogBase
{
public:
    // `didLogin` hears false after "Cancel", and nothing of the cross.
    StoreLoginDialog(std::shared_ptr<MarketManager> market, std::function<void(bool success)> didLogin);

private:
    void addHeading();
    plat::TextBox *addField(double y, const QString &caption);
    plat::Button *addBox(const QRectF &frame, const QString &caption);
    void login();
    void finish(bool success);

    std::shared_ptr<MarketManager> m_pMarket;
    std::function<void(bool success)> m_didLogin;
    plat::TextBox *m_IDField, *m_passwordField; // all four belong to the body
    plat::Button *m_autoLogin, *m_saveID;
};
