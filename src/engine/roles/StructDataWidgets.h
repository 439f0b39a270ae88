#pragma once

#include <QByteArray>
#include <QString>

// What services ask of the widgets that take more than a text. Each of these widget classes fills the interface that is
// named after its job.

// A picture or an attachment.
class StructDataFile
{
public:
    virtual ~StructDataFile() = default;
    virtual void setFileData(const QByteArray &bytes) = 0;

    // Only an attachment has a name.
    virtual QString fileName() const { return ""; }
    virtual void setFileName(const QString & /*name*/) {} // before the bytes, if the service names its file
};

// A combo box, whose list a service fills.
class StructDataItems
{
public:
    virtual ~StructDataItems() = default;
    virtual void beginItems() = 0; // drops an earlier reply's items; until it is drawn, only the first call counts
    virtual void addMemoryHelpItem(const QString &text, int row) = 0; // -1: at the end
};

// A table for the form's script.
class StructDataTable
{
public:
    virtual ~StructDataTable() = default;
    virtual void setData(const QString &text, int rowIndex, const QString &itemName) = 0;
    virtual void limitRows(int count) = 0; // drops the records behind that many, where the rows are records
};

// A row scroll whose rows make place for those of a service.
class StructDataRows
{
public:
    virtual ~StructDataRows() = default;
    virtual void clearContentOfStructData() = 0; // called for every value; only the first call before a drawing clears
};
