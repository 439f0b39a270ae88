#pragma once

#include "foundation/Color.h"
#include "foundation/Font.h"
#include "foundation/ObjectGDI.h"

// A font and the colour of its text.
class ObjectFont : public ObjectGDI
{
    STORED_CLASS(ObjectFont, ObjectGDI)
public:
    void serialize(CArchiveX &archive) override;

    const Font &getFont() const { return m_objFont; } // Font() when none was set
    void setFont(const Font &font) { m_objFont = font; }
    Color getColor() const { return m_objColor; }
    void setColor(Color colour) { m_objColor = colour; }

private:
    Font m_objFont;
    Color m_objColor;
};
