#pragma once

#include <QByteArray>
#include <QString>

// One document of a record.
struct SignalSubject
{
    QString subject; // its title
    qint64 seri = 0; // counts the documents of the record
    int docType = 0;
    QByteArray objData;          // a JPEG picture, until it is in the table
    bool isLoadedFromDB = false; // it is in the table
    bool isWritten = false;      // by the save that is under way, which may still be taken back
};
