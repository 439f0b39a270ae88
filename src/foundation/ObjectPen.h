/*
 * Keeps the colour, dash style and width of a line. It inherits compare(), so even equal pens do
 * not share a key.
 */
#pragma once

#include "foundation/Color.h"
#include "foundation/ObjectGDI.h"

// How lines are drawn.
class ObjectPen : public ObjectGDI
{
    STORED_CLASS(ObjectPen, ObjectGDI)
public:
    void serialize(CArchiveX &archive) override;
    void copy(const ObjectPen &other);

    Color getColor() const { return m_objColor; }
    void setColor(Color colour) { m_objColor = colour; }
    int getDashStyle() const { return m_nDashStyle; } // 1 dashed, 2 dotted, else solid
    void setDashStyle(int style) { m_nDashStyle = style; }
    // A width of 0, as in a new pen, counts as 1; 0.5 stays 0.5.
    float getWidth() const { return m_fWidth == 0 ? 1 : m_fWidth; } // points
    void setWidth(float width) { m_fWidth = width; }

private:
    Color m_objColor;
    int m_nDashStyle = 0;
    float m_fWidth = 0;
};
