/*
 * Its methods log their name and keep nothing: text() answers an empty string whatever setText()
 * was given, and fit() leaves the size alone. The constructor logs nothing.
 */
#include "platform/Label.h"

#include "platform/NotBuilt.h"

namespace plat {

Label::Label(const QRectF &, const QString &) {}

void Label::setText(const QString &)
{
    notBuilt("Label::setText");
}

QString Label::text() const
{
    notBuilt("Label::text");
    return {};
}

void Label::setStyled(std::unique_ptr<QTextDocument>)
{
    notBuilt("Label::setStyled");
}

void Label::setFont(const QFont &)
{
    notBuilt("Label::setFont");
}

void Label::setColour(const QColor &)
{
    notBuilt("Label::setColour");
}

void Label::setAlign(Qt::Alignment)
{
    notBuilt("Label::setAlign");
}

void Label::setLines(int)
{
    notBuilt("Label::setLines");
}

void Label::fit()
{
    notBuilt("Label::fit");
}

} // namespace plat
