/*
 * Both directions report their names to notBuilt(); encode() returns an optional without a value
 * and decode() a null text.
 */
#include "foundation/TextEncoding.h"

#include "platform/NotBuilt.h"

std::optional<QByteArray> TextEncoding::encode(const QString &, Kind)
{
    notBuilt("TextEncoding::encode");
    return {};
}

QString TextEncoding::decode(const QByteArray &, Kind)
{
    notBuilt("TextEncoding::decode");
    return {};
}
