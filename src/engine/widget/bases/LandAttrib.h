/*
 * Keeps the font key, colours and border of a widget for the archive, for scripts and for drawing.
 * The font can be reached by its kind through getGDIKey(), so RectX::getFont() works on a plain
 * Attrib, while the colours have accessors of their own.
 */
#pragma once

#include "engine/widget/Attrib.h"
#include "foundation/graphics/Color.h"

#include <optional>

// The record of a widget with a text and a frame: font, colours, border.
class LandAttrib : public Attrib
{
    STORED_CLASS(LandAttrib, Attrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    int getGDIKey(int kind) const override;
    bool setGDIKeyWithKind(int kind, int key) override;

    int getFontKey() const { return m_nFontKey; }
    Color getColorFore() const { return m_colorFore; }
    void setForeColor(Color colour) { m_colorFore = colour; }
    Color getColorBack() const { return m_colorBack; }
    void setBackColor(Color colour) { m_colorBack = colour; }
    const std::optional<Color> &getColorBorder() const { return m_colorBorder; } // older forms have none
    Color borderOrGrey() const { return m_colorBorder.value_or(Color(204, 204, 204)); }
    void setBoderColor(Color colour) { m_colorBorder = colour; }
    int getEffectStyle() const { return m_nEffectStyle; } // 1: a ripple at each touch
    int getBorderStyle() const { return m_nBorderStyle; } // 0 (none) to 2
    // Stores any number; RectX checks the range before it passes on a script's style.
    void setNBorderStyle(int style) { m_nBorderStyle = style; }
    bool getRightToLeft() const { return m_bRightToLeft; }

private:
    int m_nFontKey = 0;
    Color m_colorFore;
    Color m_colorBack;
    std::optional<Color> m_colorBorder;
    int m_nEffectStyle = 0;
    int m_nBorderStyle = 0;
    bool m_bRightToLeft = false;
};
