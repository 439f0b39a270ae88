/*
 * Finds the installed face that fits a stored font name and style, and builds the QFont to draw
 * with. toQFont asks getFontName for a face, and fontOfFace splits that name again with faceNamed
 * to get the family and the style flags. Between these steps a face is one string, family and face
 * joined by a space, and an empty string means that the system font takes over. Sizes are kept in
 * points and become pixels in toQFont.
 */
#include "foundation/graphics/Font.h"

#include "platform/drawing/Drawing.h"

#include <algorithm>
#include <array>
#include <optional>

namespace {

// A family and one of its faces.
struct Face
{
    QString family;
    int style = plat::Regular;
};

QString squeezed(QStringView name)
{
    return name.toString().remove(u' ').toUpper();
}

// "Arial" is the plain face of that family, "Arial Bold Italic" and "Arial-BoldItalic" are one of the others.
std::optional<Face> faceNamed(const QString &name)
{
    // The whole name is tried as a family first, then each space or hyphen from the right. "Arial
    // Bold Italic" is tried as family "Arial Bold" with face "ITALIC", then as "Arial" with
    // "BOLDITALIC", so family names with spaces of their own are found too.
    if (name.isEmpty())
        return std::nullopt;
    if (!plat::facesOf(name).isEmpty())
        return Face{name};
    for (qsizetype i = name.size() - 1; i > 0; --i) {
        if (name[i] != u' ' && name[i] != u'-')
            continue;
        const QString family = name.left(i);
        const QString wanted = squeezed(QStringView(name).sliced(i + 1));
        for (const QString &face : plat::facesOf(family)) {
            if (squeezed(face) == wanted)
                return Face{family, (wanted.contains(u"BOLD") ? plat::Bold : 0) |
                                        (wanted.contains(u"ITALIC") ? plat::Italic : 0)};
        }
    }
    return std::nullopt;
}

} // namespace

// The name is mapped here but not in setName, which stores its argument as given.
Font::Font(const QString &name, int style, int size)
    : m_strName(replaceFontNameFromFontMap(name)), m_nStyle(style), m_nSize(size)
{}

QString Font::replaceFontNameFromFontMap(const QString &name)
{
    if (name == QLatin1String("Infinity Sans WM Bold"))
        return QStringLiteral("InfinitySansWM-Bold");
    if (name == QLatin1String("Infinity Sans WM Regular"))
        return QStringLiteral("InfinitySansWM-Regular");
    return name;
}

int Font::sizeFromFile(float size, int documentVersion)
{
    // The clamp comes before the cast because converting a float outside the range of int is
    // undefined. With version 501, 15 pixels give 11.25 and so 11 points.
    const int whole = int(std::clamp(double(size), -1e6, 1e6));
    return documentVersion >= 501 ? int(whole / 96.0 * 72) : whole;
}

QString Font::getFontName(int style) const
{
    // Only bold, italic and both together ask for another face; other style values keep the stored
    // name if it exists.
    const QString word = style == (Bold | Italic) ? QStringLiteral("BOLDITALIC")
                         : style == Italic        ? QStringLiteral("ITALIC")
                         : style == Bold          ? QStringLiteral("BOLD")
                                                  : QString();
    if (!word.isEmpty() && !m_strName.isEmpty()) {
        const QStringList faces = plat::facesOf(m_strName);
        // "Bold Italic" may stand before "Bold", which is the better answer for "BOLD".
        auto face = std::find_if(faces.begin(), faces.end(), [&](const QString &f) { return squeezed(f) == word; });
        if (face == faces.end())
            face =
                std::find_if(faces.begin(), faces.end(), [&](const QString &f) { return squeezed(f).contains(word); });
        if (face != faces.end())
            return m_strName + u' ' + *face;
    }
    return getFontNameCheck(m_strName);
}

QString Font::getFontNameCheck(const QString &name)
{
    return faceNamed(name) ? name : QStringLiteral("");
}

bool Font::isFontName() const
{
    static const std::array<QLatin1String, 4> s_families = {QLatin1String("NOTO SANS KR"), QLatin1String("ROBOTO"),
                                                            QLatin1String("BLACKADDER"),
                                                            QLatin1String("INFINITY SANS WM")};
    // A name that merely contains one of these families counts even if no face is found.
    // getFontName then returns an empty string, so toQFont still ends at the system font.
    return faceNamed(m_strName) || std::any_of(s_families.begin(), s_families.end(), [&](QLatin1String family) {
               return m_strName.contains(family, Qt::CaseInsensitive);
           });
}

QFont Font::toQFont() const
{
    const QString face = isFontName() ? getFontName(m_nStyle) : QString();
    QFont font = face.isEmpty() ? systemFont(m_nStyle, getPixelSize()) : fontOfFace(face, getPixelSize());
    font.setUnderline(m_nStyle == Underline);
    font.setStrikeOut(m_nStyle == StrikeThrough);
    return font;
}

QFont Font::systemFont(int style, double size)
{
    return plat::systemFont(size, style == Bold ? plat::Bold : style == Italic ? plat::Italic : plat::Regular);
}

QFont Font::fontOfFace(const QString &faceName, double size)
{
    // An unknown name leaves an empty family in the regular style.
    const Face face = faceNamed(faceName).value_or(Face());
    return plat::fontNamed(face.family, size, face.style);
}
