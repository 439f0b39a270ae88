/*
 * Holds a fill colour and a hatch style as plain values. It does not override compare, so a brush
 * added at run time gets a key of its own even if an equal one exists.
 */
#pragma once

#include "foundation/graphics/Color.h"
#include "foundation/graphics/ObjectGDI.h"

// How a widget's area is filled.
class ObjectBrush : public ObjectGDI
{
    STORED_CLASS(ObjectBrush, ObjectGDI)
public:
    void serialize(CArchiveX &archive) override;
    void copy(const ObjectBrush &other);

    const Color &getColor() const { return m_objColor; }
    void setColor(const Color &color) { m_objColor = color; }
    int getHatchStyle() const { return m_nHatchStyle; }
    void setBrushStyle(int style) { m_nHatchStyle = style; }

private:
    Color m_objColor;
    int m_nHatchStyle = 0;
};
