#pragma once

#include "platform/view/View.h"

namespace plat {
class Button;
} // namespace plat

// The white bar with a title and an "X" at the top of a full screen. It lies below the status bar, which a horizontal
// form does not have; the content begins at frame().bottom().
class TitleBar : public plat::View
{
public:
    TitleBar(double width, bool isHorizontal, const QString &title, double closeMargin = 10);

    plat::Button &closeButton() const { return *m_pClose; }

private:
    plat::Button *m_pClose = nullptr; // belongs to this view
};
