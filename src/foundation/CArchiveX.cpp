/*
 * Answers the calls of an archive by passing the method's own name to notBuilt and then returning
 * a default value where one is due. The bodies touch no member, so no position moves and no call
 * depends on an earlier one. Numbers come back as 0, flags as false, texts and byte arrays as
 * null. The serialize methods of the form's objects take their fields from these readers, so these
 * defaults are what ends up in them.
 */
#include "foundation/CArchiveX.h"

#include "platform/NotBuilt.h"

void CArchiveX::setLoadBuffer(const QByteArray &)
{
    notBuilt("CArchiveX::setLoadBuffer");
}

int CArchiveX::serializeVersionMap()
{
    notBuilt("CArchiveX::serializeVersionMap");
    // Empty braces give 0 for an int.
    return {};
}

void CArchiveX::setVersion(const QString &, int)
{
    notBuilt("CArchiveX::setVersion");
}

bool CArchiveX::updateVersion(const QString &, int)
{
    notBuilt("CArchiveX::updateVersion");
    // False, whatever name and number were passed.
    return {};
}

void CArchiveX::increase(int)
{
    notBuilt("CArchiveX::increase");
}

bool CArchiveX::toBoolean()
{
    notBuilt("CArchiveX::toBoolean");
    return {};
}

qint8 CArchiveX::toByte()
{
    notBuilt("CArchiveX::toByte");
    return {};
}

int CArchiveX::toShort()
{
    notBuilt("CArchiveX::toShort");
    return {};
}

int CArchiveX::toInt()
{
    notBuilt("CArchiveX::toInt");
    return {};
}

qint64 CArchiveX::toInt64()
{
    notBuilt("CArchiveX::toInt64");
    return {};
}

float CArchiveX::toFloat()
{
    notBuilt("CArchiveX::toFloat");
    return {};
}

double CArchiveX::toDouble()
{
    notBuilt("CArchiveX::toDouble");
    return {};
}

int CArchiveX::toCount()
{
    notBuilt("CArchiveX::toCount");
    // With 0, a loop that runs up to the count does not start.
    return {};
}

QString CArchiveX::toStringX()
{
    notBuilt("CArchiveX::toStringX");
    return {};
}

QString CArchiveX::toStringEX()
{
    notBuilt("CArchiveX::toStringEX");
    return {};
}

QDateTime CArchiveX::toDateTime()
{
    notBuilt("CArchiveX::toDateTime");
    // A default QDateTime is invalid; isValid() tells it from a real date.
    return {};
}

QByteArray CArchiveX::toImage()
{
    notBuilt("CArchiveX::toImage");
    return {};
}

QByteArray CArchiveX::toRTF()
{
    notBuilt("CArchiveX::toRTF");
    return {};
}

Font CArchiveX::toFont()
{
    notBuilt("CArchiveX::toFont");
    return {};
}

VxRectangle CArchiveX::toRectangle()
{
    notBuilt("CArchiveX::toRectangle");
    return {};
}

BrowseCondInfo CArchiveX::toBrowseCond()
{
    notBuilt("CArchiveX::toBrowseCond");
    return {};
}

std::shared_ptr<CTabPageItem> CArchiveX::toTabPage()
{
    notBuilt("CArchiveX::toTabPage");
    // An empty shared_ptr: test it before reaching through it.
    return {};
}

QVariant CArchiveX::toObject()
{
    notBuilt("CArchiveX::toObject");
    // An invalid QVariant, which converts to 0, false or an empty text.
    return {};
}

QVariant CArchiveX::readObject()
{
    notBuilt("CArchiveX::readObject");
    return {};
}

void CArchiveX::addByte(int)
{
    notBuilt("CArchiveX::addByte");
}

void CArchiveX::addShort(int)
{
    notBuilt("CArchiveX::addShort");
}

void CArchiveX::addInt(int)
{
    notBuilt("CArchiveX::addInt");
}

void CArchiveX::addString(const QString &)
{
    notBuilt("CArchiveX::addString");
}

void CArchiveX::addObject(const QVariant &)
{
    notBuilt("CArchiveX::addObject");
}

const char *CArchiveX::take(int)
{
    notBuilt("CArchiveX::take");
    // A null pointer, whatever length was asked for; reading through it is undefined, so callers
    // have to test it first.
    return {};
}

QByteArray CArchiveX::takeBytes(int)
{
    notBuilt("CArchiveX::takeBytes");
    // Empty, so its size can differ from the length asked for.
    return {};
}

QString CArchiveX::takeText(int)
{
    notBuilt("CArchiveX::takeText");
    return {};
}

void CArchiveX::write(const char *, int)
{
    notBuilt("CArchiveX::write");
}
