/*
 * Reads the caption and picture settings of a record from a form archive, copies them between
 * records, and turns the stored alignment number into a column or into Qt flags. Reading and
 * copying let LandAttrib do its part first. alignment() takes its column from getAlignment(), so
 * the two agree on left, centre and right.
 */
#include "engine/widget/bases/LabelAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LabelAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    const int version = archive.getVersion("__CAttrib");
    m_strTitle = archive.toStringX();
    m_contentAlign = archive.toInt();
    m_bCheckWeb = archive.toBoolean();
    m_nImageKey = archive.toInt();
    m_nRotateType = archive.toInt();
    m_nFlipType = archive.toInt();
    m_strImagePath = archive.toStringX();
    m_imageAlign = archive.toInt();
    m_imageCompress = archive.toInt();
    // Older records end before these numbers. Reading them anyway would take data that belongs to
    // whatever follows, so the members keep their values, 5 for the radius of a new record.
    if (version >= 101)
        m_nDisplayType = archive.toInt();
    if (version >= 142)
        m_nBorderRadius = archive.toInt();
}

void LabelAttrib::copyStruct(const Attrib *source)
{
    LandAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const LabelAttrib *>(source);
    if (!other)
        return;
    m_strTitle = other->m_strTitle;
    m_contentAlign = other->m_contentAlign;
    m_strImagePath = other->m_strImagePath;
    m_bCheckWeb = other->m_bCheckWeb;
    m_nRotateType = other->m_nRotateType;
    m_nFlipType = other->m_nFlipType;
    m_nDisplayType = other->m_nDisplayType;
    m_imageCompress = other->m_imageCompress;
    m_nImageKey = other->m_nImageKey;
    m_nBorderRadius = other->m_nBorderRadius;
}

// The file has one bit for each of nine places, in three rows. Answers the column: 0 left, 1 centre, 2 right.
int LabelAttrib::getAlignment() const
{
    switch (m_contentAlign) {
    case 1:
    case 16:
    case 256:
        return 0;
    case 4:
    case 64:
    case 1024:
        return 2;
    default:
        return 1;
    }
}

// 64 gives column 2 and is in neither the top nor the bottom row, so the answer is right and
// vertically centred. An unlisted number such as 0 is centred both ways.
Qt::Alignment LabelAttrib::alignment() const
{
    static constexpr Qt::Alignment across[] = {Qt::AlignLeft, Qt::AlignHCenter, Qt::AlignRight};
    const bool isTop = m_contentAlign == 1 || m_contentAlign == 2 || m_contentAlign == 4;
    const bool isBottom = m_contentAlign == 256 || m_contentAlign == 512 || m_contentAlign == 1024;
    return across[getAlignment()] | (isTop ? Qt::AlignTop : isBottom ? Qt::AlignBottom : Qt::AlignVCenter);
}
