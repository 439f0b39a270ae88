#include "foundation/archive/CObjectX.h"

bool CObjectX::isKindOf(const StoredClass &type) const
{
    for (const StoredClass *own = &storedClass(); own; own = own->base) {
        if (own == &type)
            return true;
    }
    return false;
}

qint64 CObjectX::releaseRef()
{
    const qint64 before = m_lRefCnt--;
    if (m_lRefCnt == 0)
        uninitialize();
    return before;
}
