/*
 * Reads the list of video ids and the player's switches from a form's file.
 */
#include "widgets/device/media/YouTubeAttrib.h"

#include "foundation/archive/CArchiveX.h"

void YouTubeAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    for (int left = archive.toCount(); left > 0; --left)
        m_saVideoID << archive.toStringX();
    // One bit per switch: 5 means autoplay and control bar without repeat.
    const int flags = archive.toUInt();
    m_bAutoPlay = flags & 1;
    m_bRepeatPlay = flags & 2;
    m_bShowControlBar = flags & 4;
}
