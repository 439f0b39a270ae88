#pragma once

#include <QtGlobal>

// Keeps this program, its web pages and the programs that it starts from reaching another machine, whatever the
// settings name: all else goes to a proxy where nobody listens. Call it before the first request.
inline void keepToLoopback()
{
    for (const char *name : {"http_proxy", "https_proxy"})
        qputenv(name, "http://127.0.0.1:1");
    qputenv("no_proxy", "127.0.0.1,localhost");
}
