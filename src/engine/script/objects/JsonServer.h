#pragma once

#include "engine/script/objects/ExeServer.h"

#include <QVariant>

// The script object of a parsed JSON value.
class JsonServer : public ExeServer
{
public:
    explicit JsonServer(const QVariant &json) : m_jsonObject(json) {}
    explicit JsonServer(const QString &text); // holds nothing when the text is not JSON

    const QVariant &jsonObject() const { return m_jsonObject; }

private:
    QVariant m_jsonObject;
};
