#pragma once

#include <QStringList>

// The names of files on an app's file server. A record holds a reference to one: "path$name" or "path$name$kilobytes".
class ServerPathHandler
{
public:
    // Null when the reference has no such field; a text without "$" has none.
    static QString getServerFilePath(const QString &reference);
    static QString getServerFileName(const QString &reference); // as the user knows it
    static QString getServerFileSize(const QString &reference);

    // Digits for the name of a new file: the nanoseconds since 2001, and never the same twice.
    static QString newFileName();
    static QStringList dumpImageSrcTag(const QString &html); // the values of all "src", in their order
};
