/*
 * The three functions report their names to notBuilt() and return a null QString. They read
 * neither the text nor the encoding, and they do not call TextEncoding.
 */
#include "foundation/URLEncoding.h"

#include "platform/NotBuilt.h"

QString URLEncoding::urlEncodeUsingEncoding(const QString &, TextEncoding::Kind)
{
    notBuilt("URLEncoding::urlEncodeUsingEncoding");
    return {};
}

QString URLEncoding::urlDecodeUsingEncoding(const QString &, TextEncoding::Kind)
{
    notBuilt("URLEncoding::urlDecodeUsingEncoding");
    return {};
}

QString URLEncoding::euckrEncoding(const QString &)
{
    notBuilt("URLEncoding::euckrEncoding");
    return {};
}
