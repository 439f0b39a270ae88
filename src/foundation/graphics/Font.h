#pragma once

#include <QFont>
#include <QString>

// A font as forms store it: face name, style and size in points.
class Font
{
public:
    enum Style { Bold = 1, Italic = 2, Underline = 4, StrikeThrough = 8 };

    Font() = default;
    Font(const QString &name, int style, int size);

    static QString replaceFontNameFromFontMap(const QString &name);
    // The size of a font in a form file, in points. Forms of document version 501 and later hold pixels.
    static int sizeFromFile(float size, int documentVersion);

    const QString &name() const { return m_strName; }
    void setName(const QString &name) { m_strName = name; }
    int style() const { return m_nStyle; }
    int getStyle() const { return m_nStyle; }
    void setStyle(int style) { m_nStyle = style; }
    int size() const { return m_nSize; }
    int getSize() const { return m_nSize; }
    void setSize(int size) { m_nSize = size; }
    int getPixelSize() const { return int(qint64(m_nSize) * 96 / 72); }

    QString getFontName(int style) const;                 // the face to draw with; "": the system font
    static QString getFontNameCheck(const QString &name); // "": no such font
    bool isFontName() const;
    // What texts in this font are drawn with: its face, else the system font in its style.
    QFont toQFont() const;
    // Bold or italic only where that is the whole style.
    static QFont systemFont(int style, double size);
    // The font with exactly this face, such as "Arial Bold"; the system font when there is none.
    static QFont fontOfFace(const QString &faceName, double size);

    bool operator==(const Font &) const = default;

private:
    QString m_strName;
    int m_nStyle = 0;
    int m_nSize = 0;
};
