#pragma once

#include "platform/view/View.h"

#include <functional>

class TabViewAttrib;

namespace plat {
class Button;
struct Picture;
} // namespace plat

// The buttons of a tab view along one of its edges, one for each page. Pages count from 0 here.
class TabBar : public plat::View
{
public:
    explicit TabBar(std::shared_ptr<const TabViewAttrib> attrib);
    std::function<void(int page)> onTap;

    plat::Button *button(int page) const; // nullptr: no such page
    QFont getFont(int page) const;
    void select(int page);

    // Both functions take the size of the tab view. What doesn't fit into one row of tabs goes into the next.
    QRectF getTabTitleViewRect(QSizeF widget) const;
    void changeTabButtonPosition(QSizeF widget);

private:
    int tabsPerRow(QSizeF widget) const; // 0: not even one has room
    QRectF getTabTitleButtonRect(int page, QSizeF widget) const;
    QRectF dotIn(const QRectF &place) const;
    plat::Picture getTabImage(bool isSelected) const;
    void showLook(int page, bool isSelected);

    std::shared_ptr<const TabViewAttrib> m_pAttrib;
};
