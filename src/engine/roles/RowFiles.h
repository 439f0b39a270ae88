#pragma once

#include <QByteArray>
#include <QString>
#include <QVariant>

// The picture or file of a field, and what is known of it. In a list each cell has one.
struct CellFile
{
    QByteArray bytes() const { return file.isEmpty() ? fetched : file; }
    bool isStoredThumbnail() const { return isLoaded && !address.isEmpty(); }

    QByteArray file;        // the value of the field, in place of a text
    QString address;        // when that is a thumbnail: of the large picture
    bool isLoaded = false;  // the file is the one that the database has
    bool isDeleted = false; // the database may still have it
    bool isMissing = false; // a load has found none, and the record has not changed since
    QByteArray fetched;     // what the field's text refers to
    bool isAsked = false;   // for that one; also after a failure
    QVariant notes;         // what the widget keeps beside its value
};

// What the widgets for pictures and files ask of a repeating scroll, beside RowScroll. Columns count from 1, and no bytes
// are no file.
class RowFiles
{
public:
    virtual ~RowFiles() = default;

    // A cell that holds an address, or for which a request is given, answers nothing until its picture has been fetched.
    virtual QByteArray getImageData(int row, int column, const QString &properVar, const QString &urlRequest) = 0;
    // isLoad: the row does not count as changed. False: there is no such row.
    virtual bool setImageData(const QByteArray &bytes, int row, int column, bool isLoad) = 0;
    // Beside its text.
    virtual void setImageDataForScanCharType(const QByteArray &bytes, const QString &properVar, int row) = 0;
    virtual CellFile *cellFile(int row, int column) = 0; // nullptr: there is no such row
    virtual bool isLocalDBType() const { return false; } // its rows come from a file of this device
};
