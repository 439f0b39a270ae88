#include "platform/Button.h"

#include "platform/Label.h"
#include "platform/NotBuilt.h"

namespace plat {

Button::Button(const QRectF &, const QString &) {}

void Button::setTitle(const QString &, int)
{
    notBuilt("Button::setTitle");
}

QString Button::title() const
{
    notBuilt("Button::title");
    return {};
}

void Button::setTitleColour(const QColor &, int)
{
    notBuilt("Button::setTitleColour");
}

void Button::setIcon(const Picture &, int)
{
    notBuilt("Button::setIcon");
}

void Button::setBack(const Picture &, int)
{
    notBuilt("Button::setBack");
}

void Button::setSelected(bool)
{
    notBuilt("Button::setSelected");
}

bool Button::isSelected() const
{
    notBuilt("Button::isSelected");
    return {};
}

void Button::setEnabled(bool)
{
    notBuilt("Button::setEnabled");
}

void Button::setAlign(Qt::Alignment)
{
    notBuilt("Button::setAlign");
}

void Button::setInsets(const QMarginsF &, const QMarginsF &)
{
    notBuilt("Button::setInsets");
}

void Button::setIconLast(bool)
{
    notBuilt("Button::setIconLast");
}

Label &Button::label()
{
    notBuilt("Button::label");
    static Label nothing;
    return nothing;
}

} // namespace plat
