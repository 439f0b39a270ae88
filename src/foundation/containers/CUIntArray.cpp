/*
 * Converts what the inherited getAt() returns into an int through Kiss::toInt32().
 */
#include "foundation/containers/CUIntArray.h"

#include "foundation/values/Kiss.h"

int CUIntArray::getAt(int index) const
{
    return Kiss::toInt32(CArrayX::getAt(index));
}
