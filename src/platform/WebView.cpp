#include "platform/WebView.h"

#include "platform/NotBuilt.h"

namespace plat {

WebView *WebView::make(const QRectF &)
{
    notBuilt("WebView::make");
    return {};
}

} // namespace plat
