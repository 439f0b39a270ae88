#pragma once

#include <QByteArray>
#include <QString>

// One document of a record.
struct SignalSubject
{
    QString subject; // the document's title
    qint64 seri = 0; // counts the documents of the record
    int docType = 0;
    QByteArray objData;          // a JPEG picture, until it is in the table
    bool isLoadedFromDB = false; // the document is in the table
    bool isWritten = false;      // the save under way has written the document, and may still be taken back
};
