/*
 * Four static entry points that pass their own name to notBuilt and then return an empty value.
 * The arguments have no names, so neither the text nor the key affects the result.
 */
#include "foundation/AES128.h"

#include "platform/NotBuilt.h"

QString AES128::AES128EncryptString(const QString &, const QString &)
{
    notBuilt("AES128::AES128EncryptString");
    return {};
}

QString AES128::AES128DecryptString(const QString &, const QString &)
{
    notBuilt("AES128::AES128DecryptString");
    return {};
}

QByteArray AES128::AES128EncryptWithKey(const QString &, const QByteArray &)
{
    notBuilt("AES128::AES128EncryptWithKey");
    // A null QByteArray, for which isEmpty() holds as well.
    return {};
}

QByteArray AES128::AES128DecryptWithKey(const QString &, const QByteArray &)
{
    notBuilt("AES128::AES128DecryptWithKey");
    return {};
}
