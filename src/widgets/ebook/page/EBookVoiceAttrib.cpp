/*
 * Reads the record of a voice widget field by field in stored order; below version 136 it stops
 * early, and of the source just the atom name is filled.
 */
#include "widgets/ebook/page/EBookVoiceAttrib.h"

#include "foundation/archive/CArchiveX.h"

void EBookVoiceAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    bVoiceType = archive.toBoolean();
    bAtomStart = archive.toBoolean();
    voiceMessage = archive.toStringX();
    nVoiceRate = archive.toInt();
    source.selectAtomName = archive.toStringX();
    if (archive.getVersion("__CAttrib") < 136)
        return;
    source.bIsAudioMemory = archive.toBoolean();
    source.voiceFilePath = archive.toStringX();
    source.wavData = archive.toDataInputStream();
}
