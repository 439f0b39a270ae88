#pragma once

#include <QByteArray>
#include <QString>

// Bytes as text and back. Text of a wrong length gives no bytes.
class Base64
{
public:
    static QByteArray base64Data(const QByteArray &bytes);
    static QString base64String(const QByteArray &bytes);
    static QByteArray dataWithBase64Data(const QByteArray &data);
    static QByteArray dataWithBase64String(const QString &text); // null when the text is not pure ASCII
};
