/*
 * Reads the record of a script's table from an archive and looks up its items by name. The archive
 * is read in sequence, so the order of the reads is the stored format.
 */
#include "widgets/list/unseen/StructureGridAttrib.h"

#include "foundation/archive/CArchiveX.h"

void StructureGridItem::serialize(CArchiveX &archive)
{
    CObjectX::serialize(archive);
    m_strParameterName = archive.toStringX();
    m_strDefaultValue = archive.toStringX();
}

void StructureGridAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    m_nParameterMode = archive.toInt();
    m_ltParameterList.serialize(archive);
}

int StructureGridAttrib::getIndexWithItemName(const QString &name) const
{
    for (int i = 0; i < itemCount(); ++i) {
        const auto *item = m_ltParameterList.at<StructureGridItem>(i);
        // Case counts in the comparison, and the first of two equal names wins.
        if (item && item->parameterName() == name)
            return i;
    }
    return -1;
}
