#pragma once

#include "engine/widget/bases/DecorAttrib.h"

// The record of a picture that decorates a form.
class DecorImgAttrib : public DecorAttrib
{
    STORED_CLASS(DecorImgAttrib, DecorAttrib)
public:
    static constexpr int Enlarges = 100; // a display type beside those of `Draw`: stretched, and a tap shows it large

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    int imageKey() const { return m_nImageKey; }
    const QString &imagePath() const { return m_strImagePath; }
    const QString &file() const { return m_strFile; } // set by a script; the form's own are in its drawing resources
    void setSource(int key, const QString &path);
    int imageAlign() const { return m_imageAlign; } // a content mode of `Draw`
    void setImageAlign(int align) { m_imageAlign = align; }
    int imageRotate() const { return m_imageRotate; } // for `Draw::getOrientation()`
    void setImageRotate(int code) { m_imageRotate = code; }
    int displayType() const { return m_nDisplayType; }
    void setDisplayType(int type) { m_nDisplayType = type; }
    int borderRadius() const { return m_nBorderRadius; }

private:
    int m_nImageKey = 0;
    bool m_bCheckWeb = false;
    QString m_strImagePath = "";
    QString m_strFile;
    int m_nRotateType = 0;
    int m_nFlipType = 0;
    int m_imageAlign = 32;
    int m_imageRotate = 0;
    int m_nDisplayType = 1;
    int m_nRolloverKey = -1;
    QString m_strAltText = "";
    int m_nBorderRadius = 0;
};
