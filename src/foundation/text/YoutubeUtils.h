#pragma once

#include <QString>

// Finds the video behind the address of a video page.
class YoutubeUtils
{
public:
    // An address that a player can open. Null: the page has none, or could not be read.
    static QString getVideoUrlFromPageUrl(const QString &pageUrl);
    static QString extractYouTubeURLFromFile(const QString &page, QString *error); // the error says why it is null
};
