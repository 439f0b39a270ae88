#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <QImage>

class VxDrawView;

namespace plat {
class Button;
}

// A whole screen to sign on. It dismisses itself.
class UISignatureViewController : public plat::Controller, public plat::BackKeyTaker
{
public:
    explicit UISignatureViewController(bool isFolbry) : m_bFolbry(isFolbry) {} // whether the app is a book

    std::function<void(const QImage &)> saveSignatureImage; // cut to the strokes; null when there are none

    void loadView() override;
    void backKeyPressed() override { back(); }

private:
    plat::Button *addButton(const QRectF &frame, const QString &icon, void (UISignatureViewController::*tapped)());
    void back();
    void toggleLinePicker();
    void showColorPicker();
    void clear();
    void save();

    bool m_bFolbry;
    QPointer<VxDrawView> m_drawView;
    QPointer<plat::View> m_linePicker; // while it shows
};
