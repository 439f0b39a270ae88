#pragma once

#include "engine/data/structured/StructDataService.h"

#include <optional>

// What the services have in common that speak to no web server, but send and take records of fields of fixed width over
// a connection of their own. Their texts are EUC-KR, and a width counts bytes.
class SocketService : public StructDataService
{
public:
    using StructDataService::StructDataService;

protected:
    struct Place
    {
        QString host;
        quint16 port = 80;
    };
    static Place getPlace(const StructDataObject &object);

    std::optional<QByteArray> getSendParameterByte(const StructDataObject &object) const; // nothing: not in EUC-KR
    // The value of a parameter, cut or filled to its width; the present bytes when there is no such parameter.
    QByteArray getRequestData(const StructDataObject &object, const QString &name, const QByteArray &present) const;
    static QByteArray fitted(const QByteArray &text, int width); // never ends in half a letter
    static QByteArray bigEndian(quint16 number);
    void bindingByteObject(const StructDataObject &object, const QByteArray &reply);

private:
    std::optional<QByteArray> getSendParameterValue(const IStructDataNode &node, int rowIndex) const;
    void bindField(const IStructDataNode &node, const QByteArray &bytes, int rowIndex);
};
