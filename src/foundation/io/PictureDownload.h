#pragma once

#include "foundation/dialogs/BusyIndicator.h"
#include "foundation/io/HttpLib.h"

#include <functional>
#include <optional>

// One picture on its way from a web address. The busy sign shows until it has come, has failed or is given up.
class PictureDownload : private VxHttpRequestDelegate
{
public:
    using Done = std::function<void(const QByteArray &bytes)>; // not called for a failure or an empty reply

    PictureDownload(const QString &address, Done done);

    // Where the picture of that address is kept, below the app's folder and apart from the app's own files.
    static QString relativePath(const QString &address);
    bool isRunning() const { return m_busy.has_value(); }

private:
    using VxHttpRequestDelegate::didReceiveResponse;
    void didReceiveResponse(const QVariant &result, int key) override;
    void didFailWithError(const QString &, int) override { m_busy.reset(); }

    HttpLib m_http;
    Done m_done;
    std::optional<BusyIndicator> m_busy{std::in_place}; // until the end
};
