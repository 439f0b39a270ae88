/*
 * Holds the caption, the picture and the layout numbers of a widget on top of the font and colours
 * of LandAttrib. serialize() fills the fields from a form archive and copyStruct() takes values
 * from another record. The setters only store a value, so the caller has to refresh the widget.
 */
#pragma once

#include "engine/widget/bases/LandAttrib.h"

// The record of a widget with a caption and a picture.
class LabelAttrib : public LandAttrib
{
    STORED_CLASS(LabelAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;
    // A source that is no LabelAttrib gives only its inherited part.
    void copyStruct(const Attrib *source) override;

    const QString &getTitle() const { return m_strTitle; }
    void setTitle(const QString &title) { m_strTitle = title; }
    int getContentAlign() const { return m_contentAlign; } // 1 top left, 2, 4; 16, 32, 64; 256, 512, 1024 bottom right
    void setContentAlign(int align) { m_contentAlign = align; }
    int getAlignment() const;        // 0 left, 1 centre, 2 right
    Qt::Alignment alignment() const; // left, centre or right, with top, middle or bottom
    bool isCheckWeb() const { return m_bCheckWeb; }
    int getImageKey() const { return m_nImageKey; }
    void setImageKey(int key) { m_nImageKey = key; }
    const QString &imagePath() const { return m_strImagePath; }
    void setImagePath(const QString &path) { m_strImagePath = path; }
    int imageAlign() const { return m_imageAlign; }
    void setImageAlign(int align) { m_imageAlign = align; }
    int rotateType() const { return m_nRotateType; }
    void setRotateType(int type) { m_nRotateType = type; }
    int flipType() const { return m_nFlipType; }
    void setFlipType(int type) { m_nFlipType = type; }
    int displayType() const { return m_nDisplayType; }
    void setDisplayType(int type) { m_nDisplayType = type; }
    int borderRadius() const { return m_nBorderRadius; }
    int imageCompress() const { return m_imageCompress; }
    void setImageCompress(int compress) { m_imageCompress = compress; }

private:
    QString m_strTitle = "";
    // 0 is none of the nine places, so a new record is centred both ways.
    int m_contentAlign = 0;
    bool m_bCheckWeb = false;
    // -1 until a file, a copy or setImageKey() gives another key.
    int m_nImageKey = -1;
    QString m_strImagePath = "";
    int m_imageAlign = 0;
    int m_nRotateType = 0;
    int m_nFlipType = 0;
    int m_nDisplayType = 0;
    // Stays 5 for records below version 142, which carry no radius.
    int m_nBorderRadius = 5;
    int m_imageCompress = 0;
};
