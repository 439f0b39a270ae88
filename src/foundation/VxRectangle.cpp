/*
 * The methods report their names to notBuilt() and change no member. The constructor from a QRectF
 * ignores its argument and reports nothing, which leaves the members at their defaults.
 */
#include "foundation/VxRectangle.h"

#include "platform/NotBuilt.h"

VxRectangle::VxRectangle(const QRectF &) {}

void VxRectangle::setInt64Data(qint64)
{
    notBuilt("VxRectangle::setInt64Data");
}

void VxRectangle::reviseAtomSize()
{
    notBuilt("VxRectangle::reviseAtomSize");
}

void VxRectangle::reviseAtomSizeOld()
{
    notBuilt("VxRectangle::reviseAtomSizeOld");
}

void VxRectangle::restoreAtomSize()
{
    notBuilt("VxRectangle::restoreAtomSize");
}

void VxRectangle::calcBottomRight()
{
    notBuilt("VxRectangle::calcBottomRight");
}
