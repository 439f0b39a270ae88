#pragma once

#include "foundation/dialogs/ZXingViewController.h"

// The scanner screen for a single code: it closes as soon as it has read one. The user can change the camera and switch
// on its light.
class CodeScanner : public ZXingViewController, private ZXingViewDelegate
{
public:
    explicit CodeScanner(const QStringList &kinds = {}); // as plat::readCode() names them; none: all
    std::function<void(const QString &text)> onCode;     // after the screen has closed; never when the user cancels

    void loadView() override;
    void resized() override;

private:
    void zxingViewController(ZXingViewController &controller, const QString &result) override;

    plat::Button *m_pSwitch = nullptr; // belongs to the view, as the next one does
    plat::Button *m_pTorch = nullptr;
};
