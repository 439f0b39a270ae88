#pragma once

#include "engine/widget/bases/LookAttrib.h"
#include "engine/widget/bases/ShapeText.h"

// The record of a rectangle with a text in it, and of the other shapes.
class SquareAttrib : public LookAttrib
{
    STORED_CLASS(SquareAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    bool assignCopy(const Attrib *source, CopyOption copyOption) override;
    int getGDIKey(int kind) const override;
    bool setGDIKeyWithKind(int kind, int key) override;

    ShapeText *shapeText() override { return &m_text; }
    const ShapeText &text() const { return m_text; }

private:
    struct Link // kept, but followed by no shape
    {
        int type = 0;
        QString formName = "";
        QString formFullPath = "";
        QString urlPath = "";
        bool isNewWindow = false;
        QString dataToConn = "";
    };

    int m_nFontKey = 0;
    ShapeText m_text;
    Link m_link;
};

class OvalAttrib : public SquareAttrib
{
    STORED_CLASS(OvalAttrib, SquareAttrib)
};

class RoundSquareAttrib : public SquareAttrib
{
    STORED_CLASS(RoundSquareAttrib, SquareAttrib)
};
