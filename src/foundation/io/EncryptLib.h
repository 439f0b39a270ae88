#pragma once

#include <QByteArray>
#include <QString>

// The system's own scrambler for texts, digests, and bytes as hexadecimal digits.
class EncryptLib
{
public:
    // The result is as long as the text and has no blank and no ";". It hides a text from a glance, not from an attack.
    static QString encrypt(const QString &text, const QString &key);
    static QString decrypt(const QString &text, const QString &key);
    static QString xorEncrypt(const QString &text, int key);

    static QString sha1Encrypt(const QString &text);                    // 40 digits
    static QString sha256Encrypt(const QString &text, bool doEncoding); // true: Base64; false: 64 digits
    static QString hexEncode(const QByteArray &bytes);                  // in capital letters
    static QByteArray decodeHexString(const QString &text);
};
