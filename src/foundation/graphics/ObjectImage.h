#pragma once

#include "foundation/graphics/ObjectGDI.h"

#include <QByteArray>
#include <QImage>
#include <QString>

// A picture of a widget: bytes from the form file, a file or a web address.
class ObjectImage : public ObjectGDI
{
    STORED_CLASS(ObjectImage, ObjectGDI)
public:
    void serialize(CArchiveX &archive) override;
    bool compare(ObjectGDI &other) override;

    const QByteArray &imageData() const { return m_imageData; } // null: not loaded yet
    void setImageData(const QByteArray &data) { m_imageData = data; }
    const QString &imagePath() const { return m_strImagePath; }
    void setImagePath(const QString &path) { m_strImagePath = m_strFile = path; } // the caller has checked the path
    void setFile(const QString &path) { m_strFile = path; } // a form file's own path leads nowhere until then

    void initObjectGDI(); // fetches the bytes; a web address blocks until it has answered
    void prepare();       // fetches the bytes before a drawing, but once: a missing picture is not sought every time
    QImage getImage() const;
    QImage getImage(QSizeF size) const; // a nine-patch picture drawn at that size, any other as it is

private:
    void imageFromWeb();
    void makeImageDataFromFile();

    QByteArray m_imageData;
    QString m_strImagePath;
    QString m_strFile; // where the path leads
    bool m_bCheckWeb = false;
};
