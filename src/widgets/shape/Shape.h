#pragma once

#include "engine/widget/Look.h"
#include "engine/widget/ScriptMember.h"
#include "foundation/Draw.h"
#include "foundation/Font.h"

class SquareAttrib;

// What all shapes do: draw themselves with the form's pen and brush, show a text or a number, and answer a touch.
class Shape : public Look
{
public:
    void initControl() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;

    QString getDisplayValue() const; // the title; a number in its format

protected:
    virtual void drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const = 0;
    virtual Font textFont(const Font &font) const { return font; }

private:
    void draw(QPainter &painter, const QRectF &rect) const;
};
