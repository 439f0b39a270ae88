#pragma once

#include "engine/widget/bases/LandAttrib.h"

// The record of a player for videos of the video service.
class YouTubeAttrib : public LandAttrib
{
    STORED_CLASS(YouTubeAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;

    const QStringList &saVideoID() const { return m_saVideoID; } // in the order of play
    void setSaVideoID(const QStringList &ids) { m_saVideoID = ids; }
    bool autoPlay() const { return m_bAutoPlay; }
    bool repeatPlay() const { return m_bRepeatPlay; }
    bool showControlBar() const { return m_bShowControlBar; }

private:
    QStringList m_saVideoID;
    bool m_bAutoPlay = false;
    bool m_bRepeatPlay = false;
    bool m_bShowControlBar = false;
};
