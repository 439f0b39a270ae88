#pragma once

#include "engine/widget/Attrib.h"

// The record of a document viewer.
class ExternDocumentViewerAttrib : public Attrib
{
    STORED_CLASS(ExternDocumentViewerAttrib, Attrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    const QString &FilePath() const { return m_strFilePath; } // in the model folder, or with a folder's prefix
    void setFilePath(const QString &path) { m_strFilePath = path; }

private:
    QString m_strFilePath = "";
};
