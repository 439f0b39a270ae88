#pragma once

#include <QString>

class CScriptDoc;

// The files and folders that a script names. They lie in its app's folder or in one of the special folders.
//
// path() and folderPath() answer where a text leads, "" when that is outside; the other calls take their answers.
class ScriptFiles
{
public:
    explicit ScriptFiles(const CScriptDoc *document);

    QString path(const QString &text) const;
    QString folderPath(const QString &text) const; // also "/sdcard/zorelengine/…", which all apps share

    // What an app brought along carries percent-escaped names. The plain name finds it too.
    static QString existing(const QString &path); // "": there is nothing
    static QString place(const QString &path);    // where to write; an existing file is written anew

    // What holds an app as a whole is neither removed nor replaced.
    [[nodiscard]] static bool makeFolder(const QString &path);
    [[nodiscard]] static bool remove(const QString &path);
    [[nodiscard]] static bool move(const QString &from, const QString &to) { return bring(from, to, true); }
    [[nodiscard]] static bool copy(const QString &from, const QString &to) { return bring(from, to, false); }

private:
    static bool bring(const QString &from, const QString &to, bool moves);

    QString m_appId;
};
