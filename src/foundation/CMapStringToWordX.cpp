/*
 * Looks up a number by text; -1 stands for a missing key.
 */
#include "foundation/CMapStringToWordX.h"

#include "foundation/Kiss.h"

int CMapStringToWordX::lookup(const QString &key) const
{
    const QVariant *value = find(key);
    // A stored -1 would look the same as a missing key.
    return value ? Kiss::toInt32(*value) : -1;
}
