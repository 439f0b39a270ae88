#include "engine/document/StatusBar.h"

#include "engine/document/FrameAttrib.h"
#include "foundation/device/SystemLib.h"

double statusBarHeight(const FrameAttrib &frame)
{
    if (SystemLib::checkFixScreenSize())
        return frame.isUsedInfoBar() ? 20 : 0;
    return frame.isUsedInfoBar() ? SystemLib::statusBarHeight() : SystemLib::getNotchTopHeight();
}
