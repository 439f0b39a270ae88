/*
 * Reads and copies the text, font and link of a shape. Copying has two parts: copyStruct() takes
 * the appearance, that is alignment and font, while assignCopy() adds the content, that is title,
 * number format and link, when the base agrees. The font key is reached by kind, like the keys of
 * the base.
 */
#include "widgets/shape/SquareAttrib.h"

#include "foundation/archive/CArchiveX.h"

void SquareAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_nFontKey = archive.toInt();
    m_text.title = archive.toStringX();
    m_text.alignment = archive.toInt();
    m_text.lineAlignment = archive.toInt();
    m_text.prime = archive.toStringX();
    m_text.insertComma = archive.toBoolean();
    m_text.notZero = archive.toBoolean();
    // Records below version 106 end here and the link keeps its defaults. Reading on would take
    // values that belong to whatever follows in the archive.
    if (archive.getVersion("__CAttrib") < 106)
        return;
    m_link.type = archive.toInt();
    m_link.formName = archive.toStringX();
    m_link.formFullPath = archive.toStringX();
    m_link.urlPath = archive.toStringX();
    m_link.isNewWindow = archive.toBoolean();
    m_link.dataToConn = archive.toStringX();
}

void SquareAttrib::copyStruct(const Attrib *source)
{
    LookAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const SquareAttrib *>(source);
    if (!other)
        return;
    m_text.alignment = other->m_text.alignment;
    m_text.lineAlignment = other->m_text.lineAlignment;
    // The key comes from copyGDIKey() and is not simply taken over from the other record.
    m_nFontKey = copyGDIKey(*other, FontKind);
}

bool SquareAttrib::assignCopy(const Attrib *source, CopyOption copyOption)
{
    const bool isContentCopied = LookAttrib::assignCopy(source, copyOption);
    const auto *other = dynamic_cast<const SquareAttrib *>(source);
    // The base decides whether content is copied. If it declines, title and link stay as they
    // were; if the source is of another class, its answer is passed on.
    if (!isContentCopied || !other)
        return isContentCopied;
    m_text.title = other->m_text.title;
    m_text.prime = other->m_text.prime;
    m_text.insertComma = other->m_text.insertComma;
    m_text.notZero = other->m_text.notZero;
    m_link = other->m_link;
    return true;
}

int SquareAttrib::getGDIKey(int kind) const
{
    // Getter and setter must know the same kinds: the font is kept here, any other kind goes to
    // the base.
    return kind == FontKind ? m_nFontKey : LookAttrib::getGDIKey(kind);
}

bool SquareAttrib::setGDIKeyWithKind(int kind, int key)
{
    if (kind != FontKind)
        return LookAttrib::setGDIKeyWithKind(kind, key);
    m_nFontKey = key;
    return true;
}
