#pragma once

#include "engine/widget/bases/InputScndAttrib.h"
#include "widgets/picture/field/PictureInputType.h"

#include <QSizeF>

// What the designer set for an image input.
class ScanAttrib : public InputScndAttrib
{
    STORED_CLASS(ScanAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }
    bool isReadOnly() const override { return m_bReadOnly; }
    void setIsReadOnly(bool readOnly) { m_bReadOnly = readOnly; }

    int defaultInputType() const { return m_nDefaultInputType; } // a PictureInputType; any other number is the menu
    void setDefaultInputType(int type) { m_nDefaultInputType = type; }
    void setObjectImage(const QString &path); // the watermark; there is none when the file is missing

    bool createThumbnail() const { return m_bCreateThumbnail; }
    const QString &thumbnailFieldName() const { return m_strThumbnailFieldName; } // holds the large picture's address
    int thumbFieldIndex() const { return m_nThumbFieldIndex; }
    QSizeF thumbnailSize() const { return m_thumbnailSize; }
    bool isThumbnailFieldMaster() const;

private:
    int m_nDefaultInputType = 0;
    bool m_bCreateThumbnail = false;
    QString m_strThumbnailFieldName = "";
    int m_nTrimmingType = 0;
    QSizeF m_thumbnailSize{0, 0};
    int m_nThumbFieldIndex = 0;
    bool m_bReadOnly = false;
    CObArray m_oaBoundsStatus;
};
