#pragma once

#include <QString>

#include <functional>

namespace plat {
class View;
}

// Which files the user may choose from, and what happens with the chosen one.
struct FileRequest
{
    QString folder; // the list shows this folder and all below it
    QString filter; // extensions separated by ","; "": every file
    QString title;
    plat::View *parent = nullptr;                    // the list covers it below the status bar
    std::function<bool(const QString &path)> picked; // false: the list stays
};

// Lets the user choose a file of an app. The launcher sets the real one when the program starts.
class FileChooser
{
public:
    virtual ~FileChooser() = default;
    virtual void choose(const FileRequest &request) = 0;

    static FileChooser *sharedInstance(); // nullptr in programs without screens
    static void setSharedInstance(FileChooser *chooser);
};
