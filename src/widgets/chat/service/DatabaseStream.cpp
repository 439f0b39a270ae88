#include "widgets/chat/service/DatabaseStream.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

QStringList segments(const QString &path)
{
    return path.split(u'/', Qt::SkipEmptyParts);
}

} // namespace

QJsonValue DatabaseStream::parse(const QByteArray &json)
{
    return QJsonDocument::fromJson('[' + json + ']').array().at(0);
}

DatabaseStream::State DatabaseStream::feed(const QByteArray &piece)
{
    m_rest += piece;
    if (!piece.contains('\n'))
        return Open;
    QByteArrayList lines = m_rest.split('\n');
    m_rest = lines.takeLast();
    for (const QByteArray &line : lines) {
        if (line.startsWith("event:")) {
            m_event = line.mid(6).trimmed();
        } else if (line.startsWith("data:")) {
            m_data += line.mid(5) + '\n';
        } else if (line.isEmpty() || line == "\r") {
            if (const State state = dispatch(); state != Open)
                return state;
        }
    }
    return Open;
}

void DatabaseStream::restart()
{
    m_rest.clear();
    m_event.clear();
    m_data.clear();
}

void DatabaseStream::put(const QStringList &path, const QJsonValue &value)
{
    if (path.isEmpty()) {
        const QJsonObject children = value.toObject();
        for (auto child = children.begin(); child != children.end(); ++child)
            put({child.key()}, child.value());
        return;
    }
    // Children are written whole, and the chat removes none.
    if (path.size() > 1 || value.isNull() || value.isUndefined())
        return;
    const QJsonValue known = m_children.value(path.first());
    if (known.isUndefined() || (m_wanted == AddedOrChanged && known != value)) {
        m_children.insert(path.first(), m_wanted == Added ? QJsonValue(true) : value);
        m_news.insert(path.first(), value);
    }
}

DatabaseStream::State DatabaseStream::dispatch()
{
    const QByteArray event = std::exchange(m_event, {});
    const QJsonObject change = parse(std::exchange(m_data, {})).toObject();
    const QStringList path = segments(change["path"].toString());
    if (event == "put") {
        put(path, change["data"]);
    } else if (event == "patch") {
        const QJsonObject parts = change["data"].toObject();
        for (auto part = parts.begin(); part != parts.end(); ++part)
            put(path + segments(part.key()), part.value());
    }
    return event == "cancel" ? Cancelled : event == "auth_revoked" ? TokenRevoked : Open;
}
