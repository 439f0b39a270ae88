#pragma once

#include "foundation/dialogs/DialogView.h"

#include <functional>

namespace plat {
class Button;
class TextBox;
} // namespace plat

// Asks for a user id and a password. It stays until somebody removes it.
class LoginDialogView : public DialogView
{
public:
    explicit LoginDialogView(const QString &userId);

    std::function<void(const QString &userId, const QString &password)> onLogin;
    std::function<void()> onCancel;

    void begin(); // the user can type at once
    void clearPassword();
    void backKeyPressed() override { onCancel(); }

private:
    plat::TextBox *addBox(double y, const char *hint);
    plat::Button *addButton(const QRectF &place, const char *title);
    void submit();

    plat::TextBox *m_pUserId;
    plat::TextBox *m_pPassword;
};
