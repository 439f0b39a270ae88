#pragma once

#include "engine/widget/bases/DecorAttrib.h"

struct ShapeText;

// The record of a widget that is drawn with a pen and filled with a brush.
class LookAttrib : public DecorAttrib
{
    STORED_CLASS(LookAttrib, DecorAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    int getGDIKey(int kind) const override;
    bool setGDIKeyWithKind(int kind, int key) override;

    int getBrushKey() const { return m_nBrushKey; }
    bool getBrushFill() const { return m_bBrushFill; }
    void setBrushFill(bool fill) { m_bBrushFill = fill; }

    virtual ShapeText *shapeText() { return nullptr; } // of shapes that show a text

private:
    int m_nBrushKey = 0;
    bool m_bBrushFill = false;
};
