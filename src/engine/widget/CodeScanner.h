#pragma once

#include "platform/Controller.h"

#include <QStringList>

namespace plat {
class Button;
class ImageView;
class Label;
} // namespace plat

// A full screen with the camera's picture that closes as soon as it has read a QR or bar code.
class CodeScanner : public plat::Controller
{
public:
    explicit CodeScanner(const QStringList &kinds = {}); // as plat::readCode() names them; none: all
    ~CodeScanner() override;

    std::function<void(const QString &text)> onCode; // after the screen has closed; never when the user cancels

    void loadView() override;
    void didShow() override;
    void willHide() override;
    void resized() override;

private:
    plat::Button *addButton(const QString &title, const QString &icon, const std::function<void()> &tapped);
    void start();
    void stop();
    void look(const QImage &image);

    QStringList m_saKinds;
    bool m_bRunning = false;
    bool m_bFront = false; // the camera at the user's side
    bool m_bTorch = false;
    plat::ImageView *m_pPicture = nullptr; // these belong to the view
    plat::Label *m_pMessage = nullptr;
    plat::Button *m_pCancel = nullptr;
    plat::Button *m_pSwitch = nullptr;
    plat::Button *m_pTorch = nullptr;
};
