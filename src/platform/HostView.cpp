/*
 * widget() logs its name and answers nullptr.
 */
#include "platform/HostView.h"

#include "platform/NotBuilt.h"

namespace plat {

HostView::HostView(QWidget *) {}

QWidget *HostView::widget() const
{
    notBuilt("HostView::widget");
    return {};
}

} // namespace plat
