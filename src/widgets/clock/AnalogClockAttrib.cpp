#include "widgets/clock/AnalogClockAttrib.h"

#include "foundation/archive/CArchiveX.h"

void AnalogClockAttrib::serialize(CArchiveX &archive)
{
    LumoClockAttrib::serialize(archive);
    m_bAutoPlay = archive.toBoolean();
    m_nClockImageKey = archive.toInt();
}

void AnalogClockAttrib::copyStruct(const Attrib *source)
{
    LumoClockAttrib::copyStruct(source);
    if (const auto *clock = dynamic_cast<const AnalogClockAttrib *>(source)) {
        m_bAutoPlay = clock->m_bAutoPlay;
        m_nClockImageKey = clock->m_nClockImageKey;
    }
}
