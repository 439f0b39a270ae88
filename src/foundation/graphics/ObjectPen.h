/*
 * Holds the colour, dash style and width of a line. The width is stored as given, and only its
 * getter replaces 0.
 */
#pragma once

#include "foundation/graphics/Color.h"
#include "foundation/graphics/ObjectGDI.h"

// How a widget's lines are drawn.
class ObjectPen : public ObjectGDI
{
    STORED_CLASS(ObjectPen, ObjectGDI)
public:
    void serialize(CArchiveX &archive) override;
    void copy(const ObjectPen &other);

    const Color &getColor() const { return m_objColor; }
    void setColor(const Color &color) { m_objColor = color; }
    int getDashStyle() const { return m_nDashStyle; } // 1 dashed, 2 dotted, else solid
    void setDashStyle(int style) { m_nDashStyle = style; }
    // A new pen stores 0 and so draws 1 point wide until a width is set or read.
    float getWidth() const { return m_fWidth == 0 ? 1.0F : m_fWidth; } // points
    void setWidth(float width) { m_fWidth = width; }

private:
    Color m_objColor;
    int m_nDashStyle = 0;
    float m_fWidth = 0;
};
