#pragma once

#include "widgets/attachment/CDocInfo1.h"

#include <QByteArray>

// An attached document with the kind of its file.
class CDocInfo2 : public CDocInfo1
{
public:
    void serialize(CArchiveX &archive) override; // without the document's bytes

    const QString &fileFormat() const { return m_strFileFormat; } // the file's ending, without the dot
    void setFileFormat(const QString &format) { m_strFileFormat = format; }
    const QByteArray &londData() const { return m_longData; }
    void setLondData(const QByteArray &data) { m_longData = data; }

private:
    QString m_strFileFormat;
    QByteArray m_longData;
};
