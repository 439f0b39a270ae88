#include "engine/document/FrameAttrib.h"

#include "platform/NotBuilt.h"

VxSize FrameAttrib::getFrameSize() const
{
    notBuilt("FrameAttrib::getFrameSize");
    return {};
}

void FrameAttrib::setFrameSize(const VxSize &)
{
    notBuilt("FrameAttrib::setFrameSize");
}

void FrameAttrib::setHorizonalView(bool)
{
    notBuilt("FrameAttrib::setHorizonalView");
}

VxSize FrameAttrib::turned(const VxSize &) const
{
    notBuilt("FrameAttrib::turned");
    return {};
}

void FrameAttrib::readBars(CArchiveX &, int, int)
{
    notBuilt("FrameAttrib::readBars");
}
