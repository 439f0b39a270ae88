#pragma once

#include "engine/data/structured/SocketService.h"

// Sends one request to a broker's transaction server and binds its reply, all before execute() returns.
class TransactionSocketService : public SocketService
{
public:
    using SocketService::SocketService;

    void sendToServer(const StructDataObject &object);

protected:
    bool readFrames(QByteArray &received); // takes the whole ones; false: that was the last

    QByteArray m_resultData; // of all frames so far

private:
    QByteArray makePacket(const StructDataObject &object, const QByteArray &data) const;
    void logResult(const QByteArray &frame) const;

    bool m_isResultExpected = false; // the last data has come, and the frame with the result follows
};
