#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

namespace plat {
class Label;
}

// A white screen with bold texts and a button that closes it.
class KakaoPayResultView : public plat::Controller, public plat::BackKeyTaker
{
public:
    void loadView() override;
    void backKeyPressed() override { dismiss(false); }

protected:
    static constexpr double BorderWidth = 1.5;

    virtual void addTexts(double width, double height) = 0;                          // of the screen
    plat::Label *addText(const QRectF &frame, const QString &text, double fontSize); // smaller where the room is short

    plat::View *m_pSheet = nullptr; // below the status bar; belongs to the view
};
