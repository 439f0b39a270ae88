#pragma once

#include "foundation/ObjectGDI.h"

#include <QByteArray>
#include <QImage>
#include <QString>

// A picture: its bytes as the form carries them, or the file or web address that they come from.
class ObjectImage : public ObjectGDI
{
    STORED_CLASS(ObjectImage, ObjectGDI)
public:
    void serialize(CArchiveX &archive) override;
    bool compare(ObjectGDI &other) override;

    const QByteArray &imageData() const { return m_imageData; } // null: not loaded yet
    void setImageData(const QByteArray &bytes) { m_imageData = bytes; }
    const QString &imagePath() const { return m_strImagePath; }
    void setImagePath(const QString &path) { m_strImagePath = path; }

    QImage getImage() const; // null when the bytes are no picture
    void initObjectGDI();    // loads the bytes from the file or address
    void makeImageDataFromFile();
    void imageFromWeb();

private:
    QByteArray m_imageData;
    QString m_strImagePath = "";
    bool m_bCheckWeb = false;
};
