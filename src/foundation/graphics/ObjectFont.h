/*
 * Keeps a font and its text colour together, so that one key gives a widget both. Objects are
 * handed out by pointer, so a setter changes the text of every widget with that key.
 */
#pragma once

#include "foundation/graphics/Color.h"
#include "foundation/graphics/Font.h"
#include "foundation/graphics/ObjectGDI.h"

// The font and colour of a widget's text.
class ObjectFont : public ObjectGDI
{
    STORED_CLASS(ObjectFont, ObjectGDI)
public:
    void serialize(CArchiveX &archive) override;

    const Font &getFont() const { return m_objFont; }
    void setFont(const Font &font) { m_objFont = font; }
    const Color &getColor() const { return m_objColor; }
    void setColor(const Color &color) { m_objColor = color; }

private:
    Font m_objFont;
    Color m_objColor;
};
