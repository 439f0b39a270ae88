/*
 * Streams a web file into a SaveFile and tells the form when it is complete. start() opens the
 * file, enters the download in running() and connects; the callbacks then note the status, write
 * the pieces and finish through end(), which commits the file and raises the event. A failure is
 * only logged, so the script gets no event.
 */
#include "engine/script/builtins/FileDownload.h"

#include "engine/document/CScriptDoc.h"
#include "engine/widget/Events.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Net.h"

#include <set>

namespace {

// Owns the downloads under way: after start() returns, this set alone keeps them alive.
std::set<std::shared_ptr<FileDownload>> &running()
{
    static auto *all = new std::set<std::shared_ptr<FileDownload>>; // the network may be gone when static objects go
    return *all;
}

bool isGood(int status)
{
    return status >= 200 && status <= 299;
}

} // namespace

void FileDownload::start(const QString &address, const QString &path, const QString &name, CScriptDoc *document)
{
    const std::shared_ptr<FileDownload> self(new FileDownload(path, name, document));
    if (!self->m_file.open(QIODevice::WriteOnly)) {
        VxLog::error("The file cannot be written - " + path);
        return;
    }
    running().insert(self);
    // Weak, because the download itself owns the connection that these callbacks serve.
    const std::weak_ptr<FileDownload> weak = self;
    const auto begins = [weak](const plat::Reply &reply, qint64) {
        if (const auto self = weak.lock())
            self->m_nStatus = reply.status;
    };
    const auto data = [weak](const QByteArray &piece) {
        const auto self = weak.lock();
        // The body of an error answer must not land in the file. With the status still 0, nothing
        // is written either.
        if (self && isGood(self->m_nStatus))
            self->m_file.write(piece); // a failure shows at the end
    };
    const auto ends = [weak, address](const plat::Reply &reply) {
        if (const auto self = weak.lock()) {
            // The local pointer keeps the object alive through end().
            running().erase(self);
            self->end(isGood(reply.status), HttpLib::loggedAddress(address) + ' ' + reply.error);
        }
    };
    VxLog::info("Download: " + HttpLib::loggedAddress(address));
    self->m_connection = plat::Net::start({.url = QUrl(address)}, {.begins = begins, .data = data, .ends = ends});
}

FileDownload::FileDownload(const QString &path, const QString &name, CScriptDoc *document)
    : m_file(path), m_strName(name), m_pDoc(document)
{}

void FileDownload::end(bool isGood, const QString &error)
{
    // Makes the commit below fail, so both kinds of failure share one way out.
    if (!isGood)
        m_file.cancelWriting();
    if (!m_file.commit()) {
        VxLog::error("Download failed - " + error);
        return;
    }
    if (m_pDoc)
        m_pDoc->callMsgHandlerWithEventId(FormEvent::InputEnded, CVarArrayX::arguments({QString("FILE"), m_strName}));
}
