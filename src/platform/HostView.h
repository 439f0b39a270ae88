#pragma once

#include "platform/View.h"

class QWidget;

namespace plat {

// Shows a QWidget in the tree: the editor of a text box, a web page.
class HostView : public View
{
public:
    explicit HostView(QWidget *widget);
    QWidget *widget() const; // nullptr once the window has gone
};

} // namespace plat
