#pragma once

#include "platform/view/View.h"

class EBookSlideImageAttrib;

namespace plat {
class Button;
} // namespace plat

// The page buttons of a slide show, one for each entry of its record. It takes its own place at an edge of the widget.
class SlideBar : public plat::View
{
public:
    SlideBar(const EBookSlideImageAttrib &attrib, QSizeF widget);

    std::function<void(int index)> onChoice;
    void select(int index);
    void setThumbnail(int index, plat::View &slide);

private:
    void addButtons(const EBookSlideImageAttrib &attrib, QSizeF widget);
    void setLooks(int buttonType);
    QRectF place(const EBookSlideImageAttrib &attrib, QSizeF widget) const;

    QList<plat::Button *> m_buttons; // belong to this view
};
