/*
 * Converts the variant that find() points to into an int; a stored -1 reads the same as a missing
 * key.
 */
#include "foundation/containers/CMapStringToWordX.h"

#include "foundation/values/Kiss.h"

int CMapStringToWordX::lookup(const QString &key) const
{
    const QVariant *value = find(key);
    return value ? Kiss::toInt32(*value) : -1;
}
