#pragma once

#include <QMap>
#include <QString>

// The words of the command line, which `veltra --help` lists.
struct ProgramOptions
{
    QString package;         // the app to run; "": the one that the program carries
    QString documents;       // the folder that stands for the phone's Documents
    QString form;            // a form of the package, to open in place of its first one
    QString reason = "user"; // who started the program; a service of the device says "location" or "notification"

    QMap<QString, QString> settings; // in place of those in the app's folder

    // Ends the program when it was asked for help, and with a message when the words make no sense. Call it before
    // anything asks for the device.
    static ProgramOptions read(int count, char **words, const char *furtherHelp = "");
    // Call it once the application exists. Ends the program when there is no such setting or form, or no place to write
    // to.
    void apply() const;
    QString packageName() const; // without a package in the words, that of the settings
    QString formName() const;
};
