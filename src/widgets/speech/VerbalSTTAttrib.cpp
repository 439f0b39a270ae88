/*
 * Reads the record from the archive in stored order; fields without a use must still be read, or
 * all that follow would be shifted.
 */
#include "widgets/speech/VerbalSTTAttrib.h"

#include "foundation/archive/CArchiveX.h"

void VerbalSTTAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_strLanguageCode = archive.toStringX();
    archive.toInt(); // fromDecibel, unused
    archive.toInt(); // toDecibel, unused
    archive.toInt(); // delayTime, unused
    m_bRepeatRecognize = archive.toBoolean();
    archive.toBoolean(); // isScreenTouch, unused
    archive.toBoolean(); // isShakeDevice, unused
    m_nOutputMethod = archive.toInt();
    m_nInputMethod = archive.toInt();
    m_strInputValue = archive.toStringX();
    m_strOutputValue = archive.toStringX();
    m_strOutputTrans = archive.toStringX();
    // Older records end before the table. Reading it from them would run past their data, so it
    // stays empty.
    if (archive.getVersion("__CEBookAttrib") >= 104)
        m_VoiceCommandTable.serialize(archive);
}
