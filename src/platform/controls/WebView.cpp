#include "platform/controls/WebView.h"

#include "platform/core/LateLibrary.h"

namespace plat {

WebView *WebView::make(const QRectF &frame)
{
    using Make = WebView *(*)(const QRectF &);
    const auto make = reinterpret_cast<Make>(lateFunction("webpages", "makeWebView"));
    return make ? make(frame) : nullptr;
}

} // namespace plat
