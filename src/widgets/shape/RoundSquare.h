/*
 * Builds on Oval for its touch handling, but replaces its outline and its choices of font and
 * script members.
 */
#pragma once

#include "engine/widget/MemberId.h"
#include "widgets/shape/Oval.h"

// A rectangle with rounded corners and a text.
class RoundSquare : public Oval
{
    STORED_CLASS(RoundSquare, Oval)
public:
    void serialize(CArchiveX &archive) override;
    void drawItem() override;

protected:
    void drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const override;
    // Undoes the override in Oval, so the text is painted in the record's own font.
    Font textFont(const Font &font) const override { return font; }
    bool lacksMember(int id) const override
    {
        // This replaces Oval's answer and does not add to it: the text colour is served here, the
        // number format is not.
        return id == MemberId::DecimalPlaces || id == MemberId::ThousandsSeparators || id == MemberId::HidesZero;
    }
};
