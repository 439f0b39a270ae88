#pragma once

#include <QString>

#include <functional>

// Uploads the chat's pictures. An upload goes on by itself, also through a bad network; one that fails is logged and
// calls nobody.
class MessengerFIRStorage
{
public:
    using Done = std::function<void(const QString &downloadAddress)>;

    static void uploadProfileFile(const QString &userId, const QByteArray &picture, const Done &done);
    static void uploadFile(int roomId, const QByteArray &picture, const Done &done);
};
