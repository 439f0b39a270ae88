#pragma once

#include <QMap>
#include <QString>

// The words of the command line, which `veltra --help` lists.
struct ProgramOptions
{
    QString package;         // of the app to run; without one that which the program carries
    QString documents;       // the folder that stands for the phone's Documents
    QString form;            // of that package, to open in place of its own first one
    QString reason = "user"; // who started the program; a service of the device says "location" or "notification"

    QMap<QString, QString> settings; // in place of those in the app's folder

    // Ends the program when it was asked for help, and with a message when the words make no sense. Call it before
    // anything asks for the device.
    static ProgramOptions read(int count, char **words, const char *furtherHelp = "");
    // Once the application exists. Ends the program when there is no such setting or form, or no place to write to.
    void apply() const;
    QString packageName() const; // else that of the settings
    QString formName() const;
};
