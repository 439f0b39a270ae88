#pragma once

#include <QByteArray>
#include <QString>

// The few things that the system does with files. An empty path always fails.
class FileLib
{
public:
    static QString getDocumentsDirectory();
    static bool exists(const QString &path);                                                // a file or a folder
    static bool moveItemAtPath(const QString &path, const QString &toPath);                 // never overwrites
    static bool remove(const QString &path); // a folder with all that is in it
    static bool makeFile(const QString &path,
                         const QByteArray &contents = {}); // replaces the file at once or not at all

    // Checks of texts from outside. They go by the names alone: nothing needs to exist.

    // The cleaned path of a text that begins in the folder, with or without a "/" in front; for "" the folder itself.
    // "": it leads out of there, or there is no folder.
    static QString inside(const QString &folder, const QString &relativePath);
    static bool holds(const QString &folder, const QString &path); // the path is the folder, or lies in it
    static bool isPlainName(const QString &name);                  // the name of one file or folder, without a path
};
