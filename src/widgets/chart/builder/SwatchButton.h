#pragma once

#include "platform/controls/Button.h"

// A button that shows the colours of a series palette or of a colour template. Its tag is their number.
class SwatchButton : public plat::Button
{
public:
    enum Kind { Palette, Template };

    // Shows the first `count` colours, beginning `inset` from its left edge.
    SwatchButton(const QRectF &frame, Kind kind, int number, double inset, int count);

    void showColours(int number);
    bool isChosen = false; // the user has picked these colours

private:
    Kind m_kind;
    QList<plat::View *> m_swatches; // they belong to this view
};
