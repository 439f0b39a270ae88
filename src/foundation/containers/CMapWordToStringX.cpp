/*
 * Turns the variant that find() points to into text; a stored empty text reads the same as a
 * missing key.
 */
#include "foundation/containers/CMapWordToStringX.h"

QString CMapWordToStringX::lookup(int key) const
{
    const QVariant *value = find(key);
    return value ? value->toString() : "";
}
