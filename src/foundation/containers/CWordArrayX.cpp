/*
 * Converts what the inherited getAt() returns into an int; nothing here cuts it to 16 bits.
 */
#include "foundation/containers/CWordArrayX.h"

#include "foundation/values/Kiss.h"

int CWordArrayX::getAt(int index) const
{
    return Kiss::toInt32(CArrayX::getAt(index));
}
