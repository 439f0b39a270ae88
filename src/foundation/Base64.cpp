/*
 * Each conversion passes its name to notBuilt and then returns an empty QByteArray or QString.
 * Input and output are unrelated here, so an empty result tells a caller nothing about the bytes
 * it gave.
 */
#include "foundation/Base64.h"

#include "platform/NotBuilt.h"

QByteArray Base64::base64Data(const QByteArray &)
{
    notBuilt("Base64::base64Data");
    return {};
}

QString Base64::base64String(const QByteArray &)
{
    notBuilt("Base64::base64String");
    return {};
}

QByteArray Base64::dataWithBase64Data(const QByteArray &)
{
    notBuilt("Base64::dataWithBase64Data");
    return {};
}

QByteArray Base64::dataWithBase64String(const QString &)
{
    notBuilt("Base64::dataWithBase64String");
    return {};
}
