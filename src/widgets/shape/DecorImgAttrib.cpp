/*
 * Reads, copies and changes the settings of a decorating picture. The archive is read strictly in
 * sequence, so the order of the statements in serialize() is the stored format. The copy goes
 * field by field, and setSource() replaces the picture at run time.
 */
#include "widgets/shape/DecorImgAttrib.h"

#include "foundation/archive/CArchiveX.h"

void DecorImgAttrib::serialize(CArchiveX &archive)
{
    DecorAttrib::serialize(archive);
    m_nImageKey = archive.toInt();
    m_bCheckWeb = archive.toBoolean();
    m_strImagePath = archive.toStringX();
    m_nRotateType = archive.toInt();
    m_nFlipType = archive.toInt();
    m_imageAlign = archive.toInt();
    m_imageRotate = archive.toInt();
    m_nDisplayType = archive.toInt();
    // The last three fields depend on the version, and a missing one keeps its member default:
    // version 100 brings a rollover key, but leaves the text as it was and the radius at 0.
    const int version = archive.getVersion("__DecoImage");
    if (version >= 100)
        m_nRolloverKey = archive.toInt();
    if (version >= 101)
        m_strAltText = archive.toStringX();
    if (version >= 102)
        m_nBorderRadius = archive.toInt();
}

// A copy has square corners.
void DecorImgAttrib::copyStruct(const Attrib *source)
{
    DecorAttrib::copyStruct(source);
    // A source of another class has by now given what the base could take from it.
    const auto *other = dynamic_cast<const DecorImgAttrib *>(source);
    if (!other)
        return;
    m_nImageKey = other->m_nImageKey;
    m_bCheckWeb = other->m_bCheckWeb;
    m_strImagePath = other->m_strImagePath;
    m_strFile = other->m_strFile;
    m_nRotateType = other->m_nRotateType;
    m_nFlipType = other->m_nFlipType;
    m_imageAlign = other->m_imageAlign;
    m_imageRotate = other->m_imageRotate;
    m_nDisplayType = other->m_nDisplayType;
    m_nRolloverKey = other->m_nRolloverKey;
    m_strAltText = other->m_strAltText;
}

void DecorImgAttrib::setSource(int key, const QString &path)
{
    // Key and path change together, because DecorPicture::isOf() compares both to see whether its
    // decoded picture is still the right one.
    m_nImageKey = key;
    m_strImagePath = m_strFile = path;
}
