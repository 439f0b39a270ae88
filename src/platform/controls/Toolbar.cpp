#include "platform/controls/Toolbar.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Screen.h"

#include <QPainter>

namespace plat {

namespace {

constexpr double kMargin = 8; // at the ends of the bar and on both sides of a title

} // namespace

Toolbar::Toolbar(const QRectF &frame, bool dark)
    : View(frame.isEmpty() ? QRectF(frame.topLeft(), QSizeF(Screen::root().bounds().width(), 44)) : frame),
      m_bDark(dark)
{
    setBackground(dark ? Colours::darkBar : Colours::bar);
}

void Toolbar::setItems(const QList<Item> &items)
{
    for (Button *button : m_buttons)
        if (button)
            button->remove();
    m_buttons.clear();
    for (const Item &item : items) {
        if (item.title.isEmpty()) {
            m_buttons.push_back(nullptr);
            continue;
        }
        auto *button = add<Button>(QRectF(), item.title);
        button->tag = item.tag;
        button->label().setFont(systemFont(17, item.strong ? Bold : Regular));
        if (m_bDark)
            button->setTitleColour(Qt::white);
        if (item.onTap)
            button->onTap = [tap = item.onTap](Button &) { tap(); };
        m_buttons.push_back(button);
    }
    relayout();
}

void Toolbar::layout()
{
    const auto widthOf = [](Button *button) { return button ? button->label().textSize().width() + 2 * kMargin : 0; };
    double rest = bounds().width() - 2 * kMargin;
    for (Button *button : m_buttons)
        rest -= widthOf(button);
    const auto spaces = std::count(m_buttons.begin(), m_buttons.end(), nullptr);
    double x = kMargin;
    for (Button *button : m_buttons) {
        if (button)
            button->setFrame({x, 0, widthOf(button), bounds().height()});
        x += button ? widthOf(button) : std::max(0.0, rest) / spaces;
    }
}

void Toolbar::paint(QPainter &painter)
{
    painter.fillRect(QRectF(0, 0, bounds().width(), 0.5), m_bDark ? QColor(84, 84, 88) : Colours::line);
}

} // namespace plat
