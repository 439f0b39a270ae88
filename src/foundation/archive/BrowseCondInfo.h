#pragma once

#include "foundation/graphics/Color.h"
#include "foundation/graphics/Font.h"

// The look that a list gives the cells for which a condition holds.
class BrowseCondInfo
{
public:
    BrowseCondInfo() = default;
    BrowseCondInfo(const QString &condition, Color color, Color cellColor, const Font &font)
        : m_strCondition(condition), m_fontColor(color), m_cellColor(cellColor), m_font(font)
    {}

    const QString &condition() const { return m_strCondition; }
    Color fontColor() const { return m_fontColor; }
    Color cellColor() const { return m_cellColor; }
    const Font &font() const { return m_font; }

private:
    QString m_strCondition;
    Color m_fontColor;
    Color m_cellColor;
    Font m_font;
};
