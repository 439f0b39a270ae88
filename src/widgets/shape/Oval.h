/*
 * Fills in the hooks that Shape leaves to its kinds: the outline, the font of the text and the
 * script members to refuse.
 */
#pragma once

#include "engine/widget/MemberId.h"
#include "widgets/shape/Shape.h"

// An ellipse with a text.
class Oval : public Shape
{
    STORED_CLASS(Oval, Shape)
public:
    bool hitTestEnded(const plat::Fingers &touches) override;

protected:
    void drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const override;
    Font textFont(const Font &font) const override { return {"", font.style(), font.size()}; } // the system's
    // Shape lists the text colour in its table, but scripts get NotServed for it here.
    bool lacksMember(int id) const override { return id == MemberId::TextColour; }
};
