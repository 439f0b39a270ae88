#pragma once

#include "engine/widget/Attrib.h"

// The record of a widget that is drawn with a pen.
class DecorAttrib : public Attrib
{
    STORED_CLASS(DecorAttrib, Attrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    int getGDIKey(int kind) const override;
    bool setGDIKeyWithKind(int kind, int key) override;

    int getPenKey() const { return m_nPenKey; }
    int getShadowWidth() const { return m_nShadowWidth; }
    bool getPenFill() const { return m_bPenFill; } // the outline is drawn
    void setPenFill(bool fill) { m_bPenFill = fill; }

private:
    int m_nPenKey = 0;
    int m_nShadowWidth = 0;
    bool m_bPenFill = false;
};
