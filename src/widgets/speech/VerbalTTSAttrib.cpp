#include "widgets/speech/VerbalTTSAttrib.h"

#include "foundation/archive/CArchiveX.h"

void VerbalTTSAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_strLanguageCode = archive.toStringX();
    archive.toInt(); // voiceType, unused
    archive.toInt(); // voicePich, unused
    m_nVoiceRate = archive.toInt();
    archive.toInt();     // soundVolume, unused
    archive.toBoolean(); // isEnableTag, unused
    m_nInputMethod = archive.toInt();
    archive.toInt(); // outputMethod, unused
    m_strInputValue = archive.toStringX();
    archive.toStringX(); // strOutputValue, unused
}
