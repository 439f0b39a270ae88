#pragma once

#include <QByteArray>
#include <QSize>
#include <QString>

// A file that travels with a record: a picture, an attachment or a recording.
struct RecordFile
{
    QString name;     // the variable name of its widget
    QByteArray bytes; // empty: the widget holds none
    QString replaces; // the address of the stored picture in whose place it comes
    QSize thumbnail;  // the server stores the picture in this size; invalid: as it is
};

// Implemented by the widgets whose files are saved with the record.
class RecordFileOwner
{
public:
    virtual ~RecordFileOwner() = default;
    virtual RecordFile recordFile() const = 0;

    // The record is saved, and the widget's value stays on the screen for the next record.
    virtual void beginNextRecord() {}

    // The file of a record that was loaded; no bytes: it has none.
    virtual void setFileData(const QByteArray &bytes) = 0;
    virtual void fileLoaded() {} // the database has the file that it has just got

    // Only a picture can have an address in place of its bytes, or a thumbnail.
    virtual bool carriesFile() const { return true; }  // false: the widget's field holds a text now, such as an address
    virtual bool hasRoom() const { return true; }      // false: the widget's field is too short for what it got
    virtual bool keepsStored() const { return false; } // true: a save leaves alone what the database has
    // A picture that is stored small has the address of the large one in the next column.
    virtual bool createThumbnail() const { return false; }
    virtual void setImageOrgURL(const QString & /*address*/) {}
    virtual bool isStoredThumbnail() const { return false; } // the widget shows the small picture, as it was loaded
    // The field that holds the large picture's address.
    virtual QString thumbnailFieldName() const { return ""; }
    virtual int thumbFieldIndex() const { return -1; }
    virtual bool isThumbnailFieldMaster() const { return false; } // the thumbnail field is filled through this widget
};
