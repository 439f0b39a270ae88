#include "engine/widget/EBookExplainInfo.h"

#include "foundation/archive/CArchiveX.h"

void EBookExplainInfo::serialize(CArchiveX &archive)
{
    m_nExplainDeliveryType = archive.toInt();
    m_nExplainFiguretype = archive.toInt();
}
