#pragma once

#include "platform/view/View.h"

// Puts views side by side into the middle of the bar that holds them. They keep their sizes.
inline void centreRow(const plat::View &bar, std::initializer_list<plat::View *> views)
{
    constexpr double spacing = 8;
    double width = -spacing;
    for (const plat::View *view : views)
        width += view->bounds().width() + spacing;
    double left = (bar.bounds().width() - width) / 2;
    for (plat::View *view : views) {
        view->setPosition({left + view->bounds().width() / 2, bar.bounds().height() / 2});
        left += view->bounds().width() + spacing;
    }
}
