/*
 * Clears the old picture before it asks for a new address, and ignores an address that it already
 * has.
 */
#include "widgets/board/BoardPicture.h"

#include "foundation/io/ImageLoader.h"
#include "foundation/text/StringLib.h"

void BoardPicture::showAddress(const QString &value)
{
    if (value == m_strValue)
        return;
    m_strValue = value;
    setPicture({});
    ImageLoader::setImageURL(this, StringLib::isUrlString(value) ? QUrl(value) : QUrl());
}
