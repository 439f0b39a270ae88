#pragma once

#include "store/look/DOZStorePopupView.h"
#include "store/market/PageLoad.h"

class MarketManager;

namespace plat {
class Button;
class TextBox;
} // namespace plat

// Asks a member for ID and password, and logs in. It stays until that has succeeded, or until "Cancel".
class DOZStoreLoginView : public DOZStorePopupView
{
public:
    // Shows a login; `refusal`: the text for a wrong password. The calls are dropped when the asker has gone meanwhile.
    static DOZStoreLoginView *ask(QObject &asker, std::shared_ptr<MarketManager> market, const QString &refusal,
                                  std::function<void()> onLogin, std::function<void()> loginCancel = {});

    void touchEnded(const plat::Fingers &) override;
    void backKeyPressed() override { close(m_onCancel); }

private:
    DOZStoreLoginView(std::shared_ptr<MarketManager> market, const QString &refusal);
    plat::TextBox *addTextFeild(const QString &caption);
    plat::Button *addBox(double x, double width, const QString &caption);
    void loginConfirm();
    void close(const std::function<void()> &tell);

    std::shared_ptr<MarketManager> m_pMarket;
    QString m_strRefusal;
    QPointer<QObject> m_pAsker;
    std::function<void()> m_onLogin, m_onCancel;
    plat::TextBox *m_IDField, *m_passwordField; // all four belong to the box
    plat::Button *m_autoLogin, *m_saveID;
    PageLoad m_load;
};
