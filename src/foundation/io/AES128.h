#pragma once

#include <QByteArray>
#include <QString>

// AES with a key of 128 bits, each block by itself, as servers and scripts expect it.
// The key is the first 16 UTF-8 bytes of a text, filled up with zeros. Failure gives a null text or null bytes.
class AES128
{
public:
    static QString AES128EncryptString(const QString &text, const QString &key); // as Base64
    static QString AES128DecryptString(const QString &text, const QString &key);
    static QByteArray AES128EncryptWithKey(const QString &key, const QByteArray &data);
    static QByteArray AES128DecryptWithKey(const QString &key, const QByteArray &data);
};
