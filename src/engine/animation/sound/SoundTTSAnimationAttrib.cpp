#include "engine/animation/sound/SoundTTSAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void SoundTTSAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    const int version = logged("SoundTTS#version", archive.getVersion("_Animation"));
    nPitch = logged("SoundTTS#nPitch", archive.toInt());
    if (version >= 103)
        nTTSVoiceIndex = logged("SoundTTS#nTTSVoiceIndex", archive.toInt());
    if (version >= 105) {
        ttsEngineName = logged("SoundTTS#ttsEngineName", archive.toStringX());
        ttsEngineKey = archive.toStringX(); // a secret
        ttsVoiceName = logged("SoundTTS#ttsVoiceName", archive.toStringX());
        ttsCountryInfo = logged("SoundTTS#ttsCountryInfo", archive.toStringX());
    }
}
