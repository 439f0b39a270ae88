#include "widgets/board/BoardPicture.h"

#include "foundation/io/ImageLoader.h"

bool BoardPicture::isAddress(const QString &value)
{
    return value.startsWith(u"http://") || value.startsWith(u"https://");
}

void BoardPicture::showAddress(const QString &value)
{
    if (value == m_strValue)
        return;
    m_strValue = value;
    setPicture({});
    ImageLoader::setImageURL(this, isAddress(value) ? QUrl(value) : QUrl());
}
