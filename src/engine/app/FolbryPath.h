#pragma once

#include <QString>

// The folders and files of a book. Each answer is a whole path; "": there is no such entry in the app's model folder.
class FolbryPath
{
public:
    static QString getPath(const QString &appId, const QString &entry);

    static QString getRootPath(const QString &appId) { return getPath(appId, ""); }
    static QString getPagesPath(const QString &appId) { return getPath(appId, "Pages"); }
    static QString getMediaPath(const QString &appId) { return getMediaPathQPM(appId, "."); }
    static QString getPreviewsPath(const QString &appId) { return getPath(appId, "Previews"); }
    static QString getFontsPath(const QString &appId) { return getFontsPathQPM(appId, "."); }
    static QString getEtcPath(const QString &appId) { return getPath(appId, "Etc"); }
    static QString getPageMasterFilePath(const QString &appId) { return getPageMasterFilePathQPM(appId, "."); }

    // A book that a form app has opened lies one folder lower, under its name.
    static QString getPageMasterFilePathQPM(const QString &appId, const QString &name);
    static QString getMediaPathQPM(const QString &appId, const QString &name);
    static QString getFontsPathQPM(const QString &appId, const QString &name);
};
