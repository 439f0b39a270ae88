#pragma once

#include "platform/Picture.h"
#include "platform/View.h"

namespace plat {

class Label;

class Button : public View
{
public:
    enum Look { Normal = 0, Highlighted = 1, Disabled = 2, Selected = 4 }; // a missing look falls back to Normal
    explicit Button(const QRectF &frame = {}, const QString &title = {});
    std::function<void(Button &)> onTap, onPress; // lifted inside; touched
    void setTitle(const QString &title, int look = Normal);
    QString title() const; // of the present look
    void setTitleColour(const QColor &colour, int look = Normal);
    void setIcon(const Picture &icon, int look = Normal);
    void setBack(const Picture &back, int look = Normal);
    void setSelected(bool on);
    bool isSelected() const;
    void setEnabled(bool on);
    void setAlign(Qt::Alignment align);
    void setInsets(const QMarginsF &title, const QMarginsF &icon); // may be negative
    void setIconLast(bool on);
    Label &label(); // font, lines, readable height
};

} // namespace plat
