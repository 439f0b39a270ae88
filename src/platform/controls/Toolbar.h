#pragma once

#include "platform/view/View.h"

namespace plat {

class Button;

// A row of titles to tap, 44 points high when nobody says otherwise.
class Toolbar : public View
{
public:
    struct Item
    {
        QString title; // none: a space that takes what room is left
        std::function<void()> onTap;
        bool strong = false;
        int tag = 0; // of the button's view
    };
    explicit Toolbar(const QRectF &frame = {}, bool dark = false);
    void setItems(const QList<Item> &items);

    void layout() override;
    void paint(QPainter &painter) override;

private:
    bool m_bDark;
    std::vector<Button *> m_buttons; // belong to this view; nullptr: such a space
};

} // namespace plat
