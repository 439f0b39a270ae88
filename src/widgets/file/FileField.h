#pragma once

#include "engine/roles/RecordFile.h"
#include "engine/widget/bases/Touch.h"

// The base of the widgets whose field holds a file.
class FileField : public Touch, public RecordFileOwner
{
    STORED_CLASS(FileField, Touch)
public:
    bool asyncLoadEnding() override { return loadEnding(); }
    bool isUnread() const override;
    bool isMissingInput() const override { return recordFile().bytes.isEmpty(); }

protected:
    QString appId() const;
    void select();                  // takes the keyboard from the other widgets
    bool travelsWithRecord() const; // a server that speaks JSON takes and gives the file with the other fields
    static QByteArray contentsOf(const QString &path, QString *error = nullptr);
    int saveFile(const QByteArray &bytes); // into the record's field; -1: failed

    // In a list each row keeps its file, and the widget shows one row after the other.
    QByteArray cellFile() const; // empty: it has none, or it is not loaded
    void loadCellFile();

    // A load that failed looks like an empty field, so the field is left alone until the widget's file changes.
    bool m_bNothingLoaded = false;
};
