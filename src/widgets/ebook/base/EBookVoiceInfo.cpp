#include "widgets/ebook/base/EBookVoiceInfo.h"

#include "foundation/archive/CArchiveX.h"

void EBookVoiceInfo::serialize(CArchiveX &archive)
{
    m_nVoiceMediaType = archive.toInt();
    m_nVoiceType = archive.toInt();
    m_strVoiceMediaFile = archive.toStringX();
    m_strVoiceText = archive.toStringX();
    m_dVoiceDelay = archive.toDouble();
    m_nVoiceRate = archive.toInt();
    m_nVoicePitch = archive.toInt();
    m_nVoiceVolume = archive.toInt();
    m_bVisibleIcon = archive.toBoolean();
    m_WaveMemoryStream = archive.toDataInputStream();
}
