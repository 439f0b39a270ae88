#include "engine/script/objects/JsonServer.h"

#include <QJsonArray>
#include <QJsonDocument>

JsonServer::JsonServer(const QString &text)
{
    // Within an array the text may also be a single number or text.
    const QJsonArray values = QJsonDocument::fromJson('[' + text.toUtf8() + ']').array();
    if (values.size() == 1)
        m_jsonObject = values[0].toVariant();
}
