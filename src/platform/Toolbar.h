#pragma once

#include "platform/View.h"

namespace plat {

class Toolbar : public View
{
public:
    struct Item
    {
        QString title;
        std::function<void()> onTap;
        bool strong = false;
        int tag = 0;
    }; // no title: the space that gives
    explicit Toolbar(const QRectF &frame = {}, bool dark = false);
    void setItems(const QList<Item> &items);
};

} // namespace plat
