#pragma once

#include <QString>

// Turns the link to a video page into the address of its MP4 stream, by asking the video service.
class YoutubeDownloader
{
public:
    static QString getVideoURL(const QString &link);   // blocks; "": none can be found
    static QString getVideoID(const QString &link);    // "": no link of the service
    static QString getStreamURL(const QString &reply); // the last MP4 format that the service names; "": none
};
