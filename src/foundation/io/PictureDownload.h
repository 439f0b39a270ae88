#pragma once

#include "foundation/dialogs/BusyIndicator.h"
#include "foundation/io/HttpLib.h"
#include "platform/core/Calls.h"

#include <functional>
#include <optional>

// One picture on its way from a web address, in the background. The busy sign shows until it has come, has failed or is
// given up.
class PictureDownload : private VxHttpRequestDelegate
{
public:
    using Done = std::function<void(const QByteArray &bytes)>; // no bytes: it has failed. May delete this object

    PictureDownload(const QString &address, Done done);
    void finish(); // blocks, for somebody who needs the picture at once

    // Where the picture of that address is kept, below the app's folder and apart from the app's own files.
    static QString relativePath(const QString &address);
    bool isRunning() const { return m_busy.has_value(); }

private:
    using VxHttpRequestDelegate::didReceiveResponse;
    void didReceiveResponse(const QVariant &result, int) override { end(result.toByteArray()); }
    void didFailWithError(const QString &, int) override { end({}); }
    void end(const QByteArray &bytes);

    QString m_strAddress;
    Done m_done;
    HttpLib m_http;
    plat::Calls m_calls;
    std::optional<BusyIndicator> m_busy{std::in_place}; // until the end
};
