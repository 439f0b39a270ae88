/*
 * Reads an element through the base class and converts it with Kiss.
 */
#include "foundation/CWordArrayX.h"

#include "foundation/Kiss.h"

int CWordArrayX::getAt(int index) const
{
    return Kiss::toInt32(CArrayX::getAt(index));
}
