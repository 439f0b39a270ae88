/*
 * Builds the login popup from top to bottom along m_nYPos and carries the market's answer back to
 * the asker. OK leads to loginConfirm(), where a refusal or a failed connection gives a notice and
 * leaves the popup open. Success, Cancel and the back key meet in close(), which tells the asker,
 * if it still exists, and removes the popup.
 */
#include "store/tab/DOZStoreLoginView.h"

#include "platform/controls/Button.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreLook.h"
#include "store/market/MarketManager.h"

DOZStoreLoginView *DOZStoreLoginView::ask(QObject &asker, std::shared_ptr<MarketManager> market, const QString &refusal,
                                          std::function<void()> onLogin, std::function<void()> loginCancel)
{
    auto *popup = new DOZStoreLoginView(std::move(market), refusal);
    popup->m_pAsker = &asker;
    popup->m_onLogin = std::move(onLogin);
    popup->m_onCancel = std::move(loginCancel);
    popup->show();
    return popup;
}

void DOZStoreLoginView::touchEnded(const plat::Fingers &)
{
    plat::TextBox::leaveAll(this);
}

DOZStoreLoginView::DOZStoreLoginView(std::shared_ptr<MarketManager> market, const QString &refusal)
    : m_pMarket(std::move(market)), m_strRefusal(refusal)
{
    setTitle(plat::Bundle::text("MEMBER LOGIN"));
    m_IDField = addTextFeild(plat::Bundle::text("ID"));
    m_IDField->setText(m_pMarket->typedId());
    m_passwordField = addTextFeild(plat::Bundle::text("PW"));
    m_passwordField->setSecret(true);

    const double middle = m_dialogView->frame().width() / 2;
    // In a dialog 300 wide, half is 130: the boxes stand at 20 and 150, each with a label of 100.
    // addBox() leaves m_nYPos alone so that both share a row, and the step to the next row is made
    // here.
    const int half = int(middle - 20);
    m_autoLogin = addBox(20, half, plat::Bundle::text("AutoLogin"));
    m_saveID = addBox(20 + half, half, plat::Bundle::text("Save ID"));
    StoreLook::linkLoginBoxes(*m_autoLogin, *m_saveID);
    m_nYPos += 40;

    StoreLook::addOutlinedButton(*m_dialogView, QRectF(middle - 75, m_nYPos, 70, 40), plat::Bundle::text("OK"), 13,
                                 [this] { loginConfirm(); });
    StoreLook::addOutlinedButton(*m_dialogView, QRectF(middle + 5, m_nYPos, 70, 40), plat::Bundle::text("Cancel"), 13,
                                 [this] { close(m_onCancel); });
    m_nYPos += 60;
    setDialogHeight(m_nYPos);
}

plat::TextBox *DOZStoreLoginView::addTextFeild(const QString &caption)
{
    StoreLook::addLabel(*m_dialogView, QRectF(20, m_nYPos, 80, 30), caption, 15, StoreLook::blue);
    plat::TextBox *field =
        StoreLook::addTextField(*m_dialogView, QRectF(100, m_nYPos, m_dialogView->frame().width() - 120, 30));
    field->onBegin = [this] { avoidKeyboard(true); };
    field->onEnd = [this] { avoidKeyboard(false); };
    m_nYPos += 40;
    return field;
}

plat::Button *DOZStoreLoginView::addBox(double x, double width, const QString &caption)
{
    auto *box = m_dialogView->add<plat::Button>(QRectF(x, m_nYPos, 30, 30));
    box->setIcon(plat::Bundle::image("checkbox_config"));
    box->setIcon(plat::Bundle::image("checkbox_config_checked"), plat::Button::Selected);
    StoreLook::addLabel(*m_dialogView, QRectF(x + 30, m_nYPos, width - 30, 30), caption, 13, StoreLook::darkGrey);
    return box;
}

void DOZStoreLoginView::loginConfirm()
{
    plat::TextBox::leaveAll(this); // takes in a letter that is still being composed
    const auto answer = [this](const std::optional<QString> &refusal) {
        // No value means that the login succeeded. A null string stands for a failed connection;
        // any other string, even an empty one, is a refusal, for which the asker's own text is
        // shown.
        if (refusal)
            StoreLook::showNotice(refusal->isNull() ? StoreLook::noConnection() : m_strRefusal);
        else
            close(m_onLogin);
    };
    m_load.cancel(); // a login that is still under way
    m_pMarket->login(m_load, m_IDField->text(), m_passwordField->text(), m_autoLogin->isSelected(),
                     m_saveID->isSelected(), answer);
}

// `tell` refers to a member of this popup, so it is called before remove(). An asker that has gone
// is not told, but the popup closes all the same.
void DOZStoreLoginView::close(const std::function<void()> &tell)
{
    plat::TextBox::leaveAll(this);
    if (m_pAsker)
        plat::notify(tell);
    remove();
}
