/*
 * Lays picture buttons out in columns, in the order they are added, and reports taps by tag. Both
 * constructors settle margin, gap and button width before the first button is added, because each
 * position is computed from them. In a SingleSelection grid the touched button also becomes the
 * selected one, marked by its background; a Plain grid has no selection.
 */
#include "widgets/chart/builder/VxButtonGridView.h"

#include "platform/controls/Button.h"
#include "platform/io/Bundle.h"

VxButtonGridView::VxButtonGridView(const QRectF &frame, QSizeF panel, double buttonWidth, int columns, ButtonType type)
    : VxButtonGridView(frame, panel, {}, {}, columns, type)
{
    // Two margins of 5 units and columns - 1 gaps of 2 units make 2 * columns + 8 units. A panel
    // 285 wide with 7 buttons of 35 leaves 40 for 22 units, about 1.8 each.
    const double unit = (panel.width() - buttonWidth * columns) / (2 * columns + 8);
    m_margin = QSizeF(5, 5) * unit;
    m_gap = QSizeF(2, 2) * unit;
    m_fButtonWidth = buttonWidth;
    m_bKeepsProportions = false;
}

VxButtonGridView::VxButtonGridView(const QRectF &frame, QSizeF panel, QSizeF margin, QSizeF gap, int columns,
                                   ButtonType type)
    : ScrollView(frame),
      m_margin(margin),
      m_gap(gap),
      m_fButtonWidth((panel.width() - 2 * margin.width() - (columns - 1) * gap.width()) / columns),
      m_nColumns(columns),
      m_buttonType(type)
{
    bounces = false;
    setContent(panel);
}

void VxButtonGridView::addButtonWithImage(const QString &imageName, int buttonTag)
{
    const QImage picture = plat::Bundle::image(imageName);
    const QSizeF own = picture.deviceIndependentSize();
    // At width 50, a picture of 100 by 50 gives a button 25 high. The row's offset uses this
    // button's own height, so rows line up when the pictures share their proportions.
    const double height =
        m_bKeepsProportions && !own.isEmpty() ? m_fButtonWidth * own.height() / own.width() : own.height();
    // With 5 columns, the eighth button has index 7 and lands in column 2 of row 1.
    const int column = int(m_buttonArray.size()) % m_nColumns, row = int(m_buttonArray.size()) / m_nColumns;
    auto *button =
        add<plat::Button>(QRectF(m_margin.width() + (m_gap.width() + m_fButtonWidth) * column,
                                 m_margin.height() + (m_gap.height() + height) * row, m_fButtonWidth, height));
    button->tag = buttonTag;
    button->setBack(picture);
    button->onTap = [this](plat::Button &tapped) { touchButton(tapped); };
    m_buttonArray.append(button);
}

plat::Button *VxButtonGridView::getButtonWithTag(int buttonTag) const
{
    const auto found = std::ranges::find(m_buttonArray, buttonTag, &plat::Button::tag);
    return found == m_buttonArray.end() ? nullptr : *found;
}

void VxButtonGridView::setSelectWithTag(int buttonTag)
{
    if (plat::Button *button = getButtonWithTag(buttonTag))
        touchButton(*button);
}

std::optional<int> VxButtonGridView::getSelect() const
{
    return m_pSelected ? std::optional(m_pSelected->tag) : std::nullopt;
}

void VxButtonGridView::touchButton(plat::Button &button)
{
    if (m_buttonType == SingleSelection) {
        if (m_pSelected)
            m_pSelected->setBackground(Qt::transparent);
        m_pSelected = &button;
        button.setBackground(Qt::cyan);
    }
    // Also runs when setSelectWithTag() makes the choice, not just after a tap.
    if (onSelected)
        onSelected(button.tag);
}
