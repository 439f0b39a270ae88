#pragma once

#include "engine/data/structured/SocketService.h"

#include <QIODevice>

#include <memory>

// Subscribes to quotes and binds each one that the server sends, until the form drops the service.
class RealStockService : public SocketService, public std::enable_shared_from_this<RealStockService>
{
public:
    using SocketService::SocketService;

    void sendToServer(const StructDataObject &object); // the object must live as long as the service

protected:
    void receiveData();

    const StructDataObject *m_currentStructData = nullptr;
    std::unique_ptr<QIODevice> m_socket;

private:
    void receiveLater();

    qint64 m_nSkipped = 0; // bytes that are left of a frame that is too long
};
