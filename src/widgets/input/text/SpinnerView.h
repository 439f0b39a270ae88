#pragma once

#include "platform/view/View.h"

namespace plat {
class Button;
class TextBox;
} // namespace plat

// A number between a minus and a plus button.
class SpinnerView : public plat::View
{
public:
    SpinnerView();
    std::function<void(int way)> onStep; // -1 or 1
    plat::TextBox &number() const { return *m_pNumber; }
    void setColour(const QColor &colour); // of the buttons' signs
    void setEnabled(bool on);

    void layout() override;
    void paint(QPainter &painter) override;

private:
    plat::Button *m_pMinus; // buttons and text box belong to this view
    plat::Button *m_pPlus;
    plat::TextBox *m_pNumber;
};
