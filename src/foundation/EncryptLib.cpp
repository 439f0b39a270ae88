/*
 * Text and byte conversions that pass their name to notBuilt and then return an empty value. Text,
 * key and flag are all ignored, so any two inputs give equal results.
 */
#include "foundation/EncryptLib.h"

#include "platform/NotBuilt.h"

QString EncryptLib::encrypt(const QString &, const QString &)
{
    notBuilt("EncryptLib::encrypt");
    return {};
}

QString EncryptLib::decrypt(const QString &, const QString &)
{
    notBuilt("EncryptLib::decrypt");
    return {};
}

QString EncryptLib::xorEncrypt(const QString &, int)
{
    notBuilt("EncryptLib::xorEncrypt");
    return {};
}

QString EncryptLib::sha1Encrypt(const QString &)
{
    notBuilt("EncryptLib::sha1Encrypt");
    // A null text, without the 40 hex digits of a SHA-1 digest.
    return {};
}

QString EncryptLib::sha256Encrypt(const QString &, bool)
{
    notBuilt("EncryptLib::sha256Encrypt");
    return {};
}

QString EncryptLib::hexEncode(const QByteArray &)
{
    notBuilt("EncryptLib::hexEncode");
    return {};
}

QByteArray EncryptLib::decodeHexString(const QString &)
{
    notBuilt("EncryptLib::decodeHexString");
    // Empty for any text, with or without valid hex digits.
    return {};
}
