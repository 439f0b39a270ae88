#pragma once

#include <QString>

// A short answer of the market: "Y" or "N", a "|" and a message for the member.
struct MarketReply
{
    static QString noConnection() { return QStringLiteral("서버에 접속할 수 없습니다"); }

    bool isYes() const { return text.startsWith(u'Y'); }
    QString message(const QString &withoutReply = noConnection()) const
    {
        return text.isEmpty() ? withoutReply : text.mid(2);
    }

    QString text; // null: the request failed
};
