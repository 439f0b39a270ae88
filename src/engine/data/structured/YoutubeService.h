#pragma once

#include <QString>

class CScriptDoc;

// Lets the user permit the app at the video service. The form's script gets the code of the permission as an event, and
// asks for the token itself.
class YoutubeService
{
public:
    static void authorizeYoutube(CScriptDoc &form, const QString &clientId);
    static QString getAuthorizationURL(const QString &clientId);
};
