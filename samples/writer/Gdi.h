#pragma once

#include "samples/writer/Archive.h"

namespace sample {

struct Pen
{
    int color = argb(0, 0, 0);
    int dashStyle = 0; // 1 dashed, 2 dotted
    float width = 1;
};

struct Brush
{
    int color = argb(255, 255, 255);
    int hatchStyle = 0;
};

struct TextFont
{
    Font font;
    int color = argb(0, 0, 0);
};

struct Picture
{
    QByteArray data; // the bytes of the image file; null when the form only names it
    QString path;
    bool fromWeb = false;
};

// The pens, brushes, fonts and pictures of a form. Widgets name them by the key that add() answers.
class Gdi
{
public:
    int add(const Pen &pen);
    int add(const Brush &brush);
    int add(const TextFont &font);
    int add(const Picture &picture);
    void write(Archive &archive) const;

private:
    ObjectMap m_pens, m_brushes, m_fonts, m_pictures;
};

} // namespace sample
