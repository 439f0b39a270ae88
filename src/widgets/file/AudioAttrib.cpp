#include "widgets/file/AudioAttrib.h"

#include "foundation/archive/CArchiveX.h"

void AudioAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_nRecordQuality = archive.toInt();
}

int AudioAttrib::sampleRate() const
{
    static const QList<int> s_rates{8000, 26000, 44100, 48000};
    return s_rates.value(m_nRecordQuality, s_rates.first());
}
