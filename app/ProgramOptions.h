#pragma once

#include <QMap>
#include <QString>

// The words of the command line: veltra [PACKAGE] [--documents DIR] [--form NAME] [--device DIR] [--reason WORD]
// [--setting NAME=VALUE]...
struct ProgramOptions
{
    QString package;         // of the app to run; without one that which the program carries
    QString documents;       // the folder that stands for the phone's Documents
    QString form;            // to open in place of the app's own first one
    QString reason = "user"; // who started the program; a service of the device says "location" or "notification"

    QMap<QString, QString> settings; // in place of those in the app's folder

    // Ends the program with a message when the words make no sense. Call it before anything asks for the device.
    static ProgramOptions read(int count, char **words);
    void apply() const;          // once the application exists; ends the program when its folders cannot be made
    QString packageName() const; // else that of the settings
    QString formName() const;
};
