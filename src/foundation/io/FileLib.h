#pragma once

#include <QByteArray>
#include <QString>

// The few things that the system does with files. An empty path always fails.
class FileLib
{
public:
    static QString getDocumentsDirectory();
    static bool exists(const QString &path);                                                // a file or a folder
    static bool moveItemAtPath(const QString &path, const QString &toPath, bool overwrite); // never overwrites
    static bool remove(const QString &path); // a folder with all that is in it
    static bool makeFile(const QString &path,
                         const QByteArray &contents = {}); // replaces the file at once or not at all
};
