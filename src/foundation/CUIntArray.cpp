/*
 * Reads an element through the base class and converts it with Kiss.
 */
#include "foundation/CUIntArray.h"

#include "foundation/Kiss.h"

int CUIntArray::getAt(int index) const
{
    return Kiss::toInt32(CArrayX::getAt(index));
}
