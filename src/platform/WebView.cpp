#include "platform/WebView.h"

#include "platform/LateLibrary.h"

namespace plat {

WebView *WebView::make(const QRectF &frame)
{
    using Make = WebView *(*)(const QRectF &);
    const auto make = reinterpret_cast<Make>(lateFunction("web", "makeWebView"));
    return make ? make(frame) : nullptr;
}

} // namespace plat
