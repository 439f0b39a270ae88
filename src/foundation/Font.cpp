/*
 * Font names and sizes: the methods pass their name to notBuilt and then return a default.
 */
#include "foundation/Font.h"

#include "platform/NotBuilt.h"

// Takes its arguments without storing them; the members keep their default values.
Font::Font(const QString &, int, int) {}

QString Font::replaceFontNameFromFontMap(const QString &)
{
    notBuilt("Font::replaceFontNameFromFontMap");
    return {};
}

int Font::sizeFromFile(float, int)
{
    notBuilt("Font::sizeFromFile");
    return {};
}

QString Font::getFontName(int) const
{
    notBuilt("Font::getFontName");
    return {};
}

QString Font::getFontNameCheck(const QString &)
{
    notBuilt("Font::getFontNameCheck");
    return {};
}

bool Font::isFontName() const
{
    notBuilt("Font::isFontName");
    return {};
}
