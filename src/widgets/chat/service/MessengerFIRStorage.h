#pragma once

#include <QString>

#include <functional>

// Uploads the chat's pictures. An upload goes on by itself, also through a bad network; one that fails is logged and
// calls nobody. A photo of a room is kept until its upload has ended, also beyond the end of the program.
class MessengerFIRStorage
{
public:
    using Done = std::function<void(const QString &downloadAddress)>;
    using PhotoDone = std::function<void(int roomId, const QString &sender, const QString &downloadAddress)>;

    static void uploadProfileFile(const QString &userId, const QByteArray &picture, const Done &done);
    static void uploadFile(int roomId, const QString &sender, const QByteArray &picture, const PhotoDone &done);
    static void uploadKeptFiles(const PhotoDone &done); // but for those that are under way
};
