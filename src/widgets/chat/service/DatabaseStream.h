#pragma once

#include <QJsonObject>
#include <QStringList>

// Reads the events that the database sends about one node, and keeps a copy of the node's children.
class DatabaseStream
{
public:
    enum Wanted { Added, AddedOrChanged };
    enum State { Open, Cancelled, TokenRevoked };

    explicit DatabaseStream(Wanted wanted) : m_wanted(wanted) {}

    static QJsonValue parse(const QByteArray &json); // reads a bare text or null, too; undefined when it is no JSON

    State feed(const QByteArray &piece);                        // pieces may end anywhere
    void restart();                                             // a new connection begins; the children stay known
    void put(const QStringList &path, const QJsonValue &value); // the path is relative to the node
    QJsonObject takeNews() { return std::exchange(m_news, {}); }

private:
    State dispatch();

    Wanted m_wanted;
    QJsonObject m_children;
    QJsonObject m_news;
    QByteArray m_rest; // a line that has not ended yet
    QByteArray m_event;
    QByteArray m_data;
};
