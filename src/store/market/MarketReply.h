#pragma once

#include "platform/io/Bundle.h"

#include <QString>

// A short answer of the market: "Y" or "N", a "|" and a message for the member.
struct MarketReply
{
    static QString noConnection() { return plat::Bundle::text("Market server not reached"); }

    bool isYes() const { return text.startsWith(u'Y'); }
    QString message(const QString &withoutReply = noConnection()) const
    {
        return text.isEmpty() ? withoutReply : text.mid(2);
    }

    QString text; // null: the request failed
};
