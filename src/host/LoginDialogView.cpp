#include "host/LoginDialogView.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

constexpr QSizeF size(290, 245);
constexpr double margin = 24;
constexpr double rowHeight = 40;

} // namespace

LoginDialogView::LoginDialogView(const QString &userId)
    : DialogView({{0, 0}, size}), m_pUserId(addBox(72, "User ID")), m_pPassword(addBox(122, "Password"))
{
    static constexpr double height = 0.36; // of the screen: the keyboard leaves the dialog free
    m_dialogView->setPosition({bounds().width() / 2, bounds().height() * height});
    setIconImageName("ic_login");
    setDialogTitle(plat::Bundle::text("Login"));
    modifyLayout();

    m_pUserId->setText(userId);
    m_pUserId->onReturn = [this] {
        m_pPassword->focus();
        return false;
    };
    m_pPassword->setSecret(true);
    m_pPassword->onReturn = [this] {
        submit();
        return true;
    };

    const double width = (size.width() - 2 * margin - 10) / 2;
    addButton({margin, 178, width, rowHeight}, "Cancel")->onTap = [this](plat::Button &) { onCancel(); };
    addButton({size.width() - margin - width, 178, width, rowHeight}, "OK")->onTap = [this](plat::Button &) {
        submit();
    };
}

plat::TextBox *LoginDialogView::addBox(double y, const char *hint)
{
    auto *box = m_dialogView->add<plat::TextBox>(QRectF(margin, y, size.width() - 2 * margin, rowHeight));
    box->setHint(plat::Bundle::text(hint));
    box->setFont(plat::systemFont(16));
    box->setPadding({10, 0, 10, 0});
    box->setBackground(Qt::white);
    box->setBorder(1, QColor(200, 200, 200));
    box->setCorner(6);
    return box;
}

plat::Button *LoginDialogView::addButton(const QRectF &place, const char *title)
{
    auto *button = m_dialogView->add<plat::Button>(place, plat::Bundle::text(title));
    button->label().setFont(plat::systemFont(16));
    button->setBackground(QColor(240, 240, 240));
    button->setCorner(6);
    return button;
}

void LoginDialogView::begin()
{
    (m_pUserId->text().isEmpty() ? m_pUserId : m_pPassword)->focus();
}

void LoginDialogView::clearPassword()
{
    m_pPassword->setText({});
}

void LoginDialogView::submit()
{
    plat::TextBox::leaveAll(this);
    onLogin(m_pUserId->text(), m_pPassword->text());
}
