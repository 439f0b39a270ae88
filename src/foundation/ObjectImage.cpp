/*
 * Loads a picture from an archive or a file, and tells whether two pictures may share one key.
 */
#include "foundation/ObjectImage.h"

#include "foundation/CArchiveX.h"
#include "foundation/VxLog.h"
#include "platform/NotBuilt.h"

#include <QFile>

void ObjectImage::serialize(CArchiveX &archive)
{
    ObjectGDI::serialize(archive);
    if (archive.isStored())
        return;
    m_imageData = archive.toImage();
    const QString text = archive.toStringX(); // a path, or a path and the day on which the file was changed
    const QStringList parts = text.split('|');
    // "a.png|x" gives "a.png"; a text with no bar or with two is kept whole.
    m_strImagePath = parts.size() == 2 ? parts[0] : text;
    if (parts.size() == 2)
        VxLog::debug("ObjectImage - fileModifyDate :" + parts[1]);
    m_bCheckWeb = archive.toBoolean();
}

bool ObjectImage::compare(ObjectGDI &other)
{
    auto *image = dynamic_cast<ObjectImage *>(&other);
    if (!image || image->m_strImagePath != m_strImagePath)
        return false;
    // Only the other image is loaded here; this one counts with the bytes it has.
    if (image->m_imageData.isNull())
        image->makeImageDataFromFile();
    // Empty bytes never match, so two pictures that could not be loaded stay apart. Decoding costs
    // most and comes last.
    return !m_imageData.isEmpty() && image->m_imageData == m_imageData && !getImage().isNull();
}

QImage ObjectImage::getImage() const
{
    return QImage::fromData(m_imageData);
}

void ObjectImage::initObjectGDI()
{
    const bool isAddress = m_strImagePath.startsWith("http://", Qt::CaseInsensitive) ||
                           m_strImagePath.startsWith("https://", Qt::CaseInsensitive);
    if (m_bCheckWeb || isAddress)
        imageFromWeb();
    else
        makeImageDataFromFile();
}

void ObjectImage::makeImageDataFromFile()
{
    QFile file(m_strImagePath);
    // If the file cannot be opened, the earlier bytes stay.
    if (!m_strImagePath.isEmpty() && file.open(QIODevice::ReadOnly))
        m_imageData = file.readAll();
}

void ObjectImage::imageFromWeb()
{
    notBuilt("ObjectImage::imageFromWeb");
}
