#pragma once

#include "foundation/dialogs/VxModalView.h"

namespace plat {
class Label;
}

// The frame of the store's popups: a white box with a blue title in the middle of the dimmed window.
class DOZStorePopupView : public VxModalView
{
public:
    explicit DOZStorePopupView(QSizeF size = {0, 0}); // of the box; 0: the usual width or height

    void setTitle(const QString &title, Qt::Alignment alignment = Qt::AlignLeft);
    void show(); // the screen in front owns the popup from then on
    const plat::View &dialogView() const { return *m_dialogView; }

    void touchEnded(const plat::Fingers &) override { remove(); }

protected:
    void setDialogHeight(double height); // centres the box again, too
    void avoidKeyboard(bool isShown);

    plat::View *m_dialogView; // belongs to this view
    int m_nYPos = 66;         // the next free place in the box

private:
    plat::Label *m_titleLabel;
};
