#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// What the designer set for a picture that is kept on the file server.
class PictureAttrib : public InputScndAttrib
{
    STORED_CLASS(PictureAttrib, InputScndAttrib)
public:
    PictureAttrib();
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }
    bool isReadOnly() const override { return m_bReadOnly; }

    const QString &picturePath() const { return m_strPicturePath; } // the folder on the server
    int pictureType() const { return m_nPictureType; }              // how the picture fills the widget
    int fileSize() const { return m_nFileSize; }                    // the limit, in kilobytes
    int defaultInputType() const { return m_nDefaultInputType; }
    void setDefaultInputType(int type) { m_nDefaultInputType = type; }

private:
    QString m_strPicturePath = "";
    int m_nPictureType = 0;
    int m_nPictureWidth = 0;
    int m_nPictureHeight = 0;
    bool m_bReadOnly = false;
    int m_nFileSize = 0;
    CObArray m_oaBoundsStatus;
    int m_nDefaultInputType = 0;
};
