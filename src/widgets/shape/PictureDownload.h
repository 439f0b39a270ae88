#pragma once

#include "foundation/io/HttpLib.h"

#include <functional>

// One picture on its way from a web address. The busy sign shows until it has come, has failed or is given up.
class PictureDownload : private VxHttpRequestDelegate
{
public:
    using Done = std::function<void(const QByteArray &bytes)>; // not called for a failure or an empty reply

    PictureDownload(const QString &address, Done done);
    ~PictureDownload() override { finish(); }

    static bool isAddress(const QString &text);
    // Where the picture of that address is kept, below the app's folder and apart from the app's own files.
    static QString relativePath(const QString &address);
    bool isRunning() const { return m_bRunning; }

private:
    using VxHttpRequestDelegate::didReceiveResponse;
    void didReceiveResponse(const QVariant &result, int key) override;
    void didFailWithError(const QString &, int) override { finish(); }
    void finish();

    HttpLib m_http;
    Done m_done;
    bool m_bRunning = true;
};
