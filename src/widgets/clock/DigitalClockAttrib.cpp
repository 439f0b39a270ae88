#include "widgets/clock/DigitalClockAttrib.h"

#include "foundation/archive/CArchiveX.h"

void DigitalClockAttrib::serialize(CArchiveX &archive)
{
    LumoClockAttrib::serialize(archive);
    m_bAutoPlay = archive.toBoolean();
    m_nFunctionKind = archive.toInt();
    archive.toInt(); // display style
    m_dTimerSeconds = archive.toDouble();
    archive.toDouble(); // seconds of the stopwatch
}

void DigitalClockAttrib::copyStruct(const Attrib *source)
{
    LumoClockAttrib::copyStruct(source);
    if (const auto *clock = dynamic_cast<const DigitalClockAttrib *>(source)) {
        m_bAutoPlay = clock->m_bAutoPlay;
        m_nFunctionKind = clock->m_nFunctionKind;
        m_dTimerSeconds = clock->m_dTimerSeconds;
    }
}
