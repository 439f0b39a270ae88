#pragma once

#include "engine/roles/RecordFile.h"
#include "engine/widget/bases/FileValue.h"
#include "engine/widget/bases/Touch.h"

// The base of the widgets whose field holds a file.
class FileField : public Touch, public RecordFileOwner
{
    STORED_CLASS(FileField, Touch)
public:
    void asyncLoadEnding() override { loadEnding(); }
    bool keepsStored() const override { return m_value.keepsStored(); }
    void fileLoaded() override { m_value.state().isLoaded = true; }
    bool isMissingInput() const override { return recordFile().bytes.isEmpty(); }

protected:
    QString appId() const;
    void select(); // takes the keyboard from the other widgets
    void loadFile();
    static QByteArray contentsOf(const QString &path, QString *error = nullptr);

    FileValue m_value{*this};
};
