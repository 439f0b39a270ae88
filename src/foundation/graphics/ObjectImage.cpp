/*
 * Loads the bytes of a picture from the form file, a local file or the web, and decodes them on
 * each call of getImage. Null bytes mean that nothing was loaded yet, while empty but non-null
 * bytes mean that prepare found nothing.
 */
#include "foundation/graphics/ObjectImage.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/NinePatchImage.h"
#include "foundation/text/StringLib.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Net.h"

#include <QFile>

void ObjectImage::serialize(CArchiveX &archive)
{
    ObjectGDI::serialize(archive);
    m_imageData = archive.toImage();
    const QString text = archive.toStringX();
    // The path may be followed by the date that the file had when the form was made.
    const QStringList parts = text.split(u'|');
    // "a.png|x" gives "a.png", while a text with two or more bars is kept whole. The file to read
    // stays unset until setFile is called.
    m_strImagePath = parts.size() == 2 ? parts.first() : text;
    m_bCheckWeb = archive.toBoolean();
}

bool ObjectImage::compare(ObjectGDI &other)
{
    auto *image = dynamic_cast<ObjectImage *>(&other);
    if (!image)
        return false;
    // Only the other image is loaded here, and this one is compared with the bytes it already has.
    // Pictures that cannot be decoded do not match.
    if (image->m_imageData.isNull())
        image->makeImageDataFromFile();
    return m_strImagePath == image->m_strImagePath && m_imageData == image->m_imageData && !getImage().isNull();
}

void ObjectImage::initObjectGDI()
{
    if (m_bCheckWeb || StringLib::isUrlString(m_strImagePath))
        imageFromWeb();
    else
        makeImageDataFromFile();
}

void ObjectImage::prepare()
{
    if (m_imageData.isNull())
        initObjectGDI();
    // An empty literal is not null, so the next call skips the search, and getImage returns a null
    // picture for it.
    if (m_imageData.isNull())
        m_imageData = "";
}

QImage ObjectImage::getImage() const
{
    return m_imageData.isEmpty() ? QImage() : plat::decoded(m_imageData);
}

QImage ObjectImage::getImage(QSizeF size) const
{
    return NinePatchImage::imageWithImage(getImage(), m_strImagePath, size);
}

void ObjectImage::imageFromWeb()
{
    if (m_strImagePath.isEmpty())
        return;
    const plat::Reply reply = plat::Net::send({.url = QUrl(m_strImagePath)});
    // A failed request leaves null bytes, so initObjectGDI may try again.
    m_imageData = reply.isGood() ? reply.body : QByteArray();
}

void ObjectImage::makeImageDataFromFile()
{
    QFile file(m_strFile);
    if (!m_strFile.isEmpty() && file.open(QIODevice::ReadOnly))
        m_imageData = file.readAll();
}
