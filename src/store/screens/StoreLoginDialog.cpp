/*
 * Asks for an ID and a password, passes them to the market and reports a success or a tap on
 * "Cancel" to the opener. A refused login only shows a notice, and the dialog stays for another
 * try. The link in the heading leads to the enrolment form, which is presented above the screen
 * that holds this dialog.
 */
#include "store/screens/StoreLoginDialog.h"

#include "platform/controls/Button.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "store/market/MarketManager.h"
#include "store/screens/ScreenLook.h"
#include "store/screens/StoreEnrollUserViewController.h"

namespace {

constexpr double kSide = 250;
constexpr QColor kGrey(153, 153, 153);

} // namespace

StoreLoginDialog::StoreLoginDialog(std::shared_ptr<MarketManager> market, std::function<void(bool success)> didLogin)
    : StoreDialogBase({kSide, kSide}, plat::Bundle::text("Login")),
      m_pMarket(std::move(market)),
      m_didLogin(std::move(didLogin))
{
    addHeading();
    m_IDField = addField(43, plat::Bundle::text("ID"));
    m_IDField->setText(m_pMarket->typedId());
    m_passwordField = addField(83, plat::Bundle::text("PW"));
    m_passwordField->setSecret(true);
    m_autoLogin = addBox({15, 123, 40, 40}, plat::Bundle::text("AutoLogin"));
    m_saveID = addBox({130, 123, 40, 40}, plat::Bundle::text("Save e-mail"));
    StoreLook::linkLoginBoxes(*m_autoLogin, *m_saveID);
    // "Cancel" goes through finish, not straight to close as in the base's shorter overload, so
    // that the opener hears of it. The row of 150 with a gap of 5 gives each button 72.5.
    addButtons(
        {50, m_dialogBody->bounds().height() - 50, kSide - 100, 40}, 5, [this] { login(); }, [this] { finish(false); });
}

void StoreLoginDialog::addHeading()
{
    ScreenLook::addCaption(*m_dialogBody, {10, 10, 140, 20}, plat::Bundle::text("MEMBER LOGIN"), 12, Qt::black);
    const QRectF link(kSide - 90, 10, 80, 20);
    ScreenLook::addCaption(*m_dialogBody, link, plat::Bundle::text("Sign up"), 12, {143, 156, 217}, Qt::AlignRight);
    m_dialogBody->add<plat::Button>(link)->onTap = [this](plat::Button &) {
        plat::TextBox::leaveAll(this);
        controller()->present(std::make_shared<StoreEnrollUserViewController>(m_pMarket), true);
    };
    m_dialogBody->add(QRectF(15, 33, kSide - 30, 1))->setBackground(kGrey);
}

plat::TextBox *StoreLoginDialog::addField(double y, const QString &caption)
{
    ScreenLook::addCaption(*m_dialogBody, {15, y, 60, 30}, caption, 12, Qt::black);
    // Goes through the base's addTextField, so that the box rises for the keyboard.
    return addTextField({80, y, kSide - 105, 30});
}

plat::Button *StoreLoginDialog::addBox(const QRectF &frame, const QString &caption)
{
    auto *box = m_dialogBody->add<plat::Button>(frame);
    box->setIcon(plat::Bundle::image("button_check_off"));
    box->setIcon(plat::Bundle::image("button_check_on"), plat::Button::Selected);
    ScreenLook::addCaption(*m_dialogBody, {frame.x() + 45, frame.y(), 70, 40}, caption, 12, kGrey);
    return box;
}

void StoreLoginDialog::login()
{
    const auto answer = [this](const std::optional<QString> &refusal) {
        // No value means that the login succeeded. A null text stands for a missing connection,
        // and any other text, even an empty one, for a wrong login; the text itself is not shown.
        if (refusal)
            StoreLook::showNotice(refusal->isNull() ? StoreLook::noConnection() : StoreLook::wrongLogin());
        else
            finish(true);
    };
    m_load.cancel(); // a login that is still under way
    m_pMarket->login(m_load, m_IDField->text(), m_passwordField->text(), m_autoLogin->isSelected(),
                     m_saveID->isSelected(), answer);
}

void StoreLoginDialog::finish(bool success)
{
    // The opener is told before close removes the dialog, so the callback runs while the dialog is
    // still in its view.
    plat::notify(m_didLogin, success);
    close();
}
