#include "widgets/speech/VerbalTranslateAttrib.h"

#include "foundation/archive/CArchiveX.h"

void VerbalTranslateAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_strSourceLanguage = archive.toStringX();
    m_strTargetLanguage = archive.toStringX();
    archive.toBoolean(); // isEnableTag, unused
    archive.toBoolean(); // isEnableSentence, unused
    archive.toBoolean(); // isEnableParagraph, unused
    m_nInputMethod = archive.toInt();
    m_nOutputMethod = archive.toInt();
    m_strInputValue = archive.toStringX();
    m_strOutputValue = archive.toStringX();
    m_strOutputTTS = archive.toStringX();
}
