/*
 * Both functions report their names to notBuilt(), leave their arguments unread and return an
 * empty QUrl, for which isValid() is false.
 */
#include "foundation/TXTEncodingLib.h"

#include "platform/NotBuilt.h"

QUrl TXTEncodingLib::getTXTFileURLWithData(const QByteArray &, const QString &)
{
    notBuilt("TXTEncodingLib::getTXTFileURLWithData");
    return {};
}

QUrl TXTEncodingLib::getTXTFileURLWithFilePath(const QString &)
{
    notBuilt("TXTEncodingLib::getTXTFileURLWithFilePath");
    return {};
}
