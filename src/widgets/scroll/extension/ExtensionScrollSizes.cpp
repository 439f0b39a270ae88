// The room that the texts in an extension scroll take, and what has to move for it.

#include "engine/widget/BoundsStatus.h"
#include "engine/widget/BoundsStatusManager.h"
#include "engine/widget/Growth.h"
#include "widgets/input/text/InputAttrib.h"
#include "widgets/scroll/extension/ExtensionScroll.h"
#include "widgets/scroll/extension/ExtensionScrollAttrib.h"
#include "widgets/scroll/extension/TilesLayout.h"
#include "widgets/scroll/view/TableLayout.h"

#include <cmath>

namespace {

const InputAttrib *autoSizeRecord(const RowTemplate::Column &column)
{
    const auto *input = column.isInput ? dynamic_cast<const InputAttrib *>(column.record.get()) : nullptr;
    return input && input->isReadOnly() && input->isAutoSize() ? input : nullptr;
}

CObArray sidewaysOf(const CObArray &followers)
{
    CObArray sideways;
    for (const QVariant &entry : followers.nsArray()) {
        const auto *status = objectCast<BoundsStatus>(entry);
        if (status && status->boundStatus() >= BoundsStatus::GrowWidth)
            sideways.add(entry);
    }
    return sideways;
}

} // namespace

void ExtensionScroll::findAutoSizeInputs()
{
    m_autoSize = {};
    QSet<QString> followers;
    QList<const Attrib *> others;
    for (int column = 1; column <= m_columns.count(); ++column) {
        const RowTemplate::Column &each = *m_columns.at(column);
        const InputAttrib *input = autoSizeRecord(each);
        if (!input) {
            others << each.record.get();
            continue;
        }
        m_autoSize.growsDown |= input->isMultiline();
        m_autoSize.column = column;
        m_autoSize.margin = getOriginalRectangle().getRect().right() - each.rect.getRect().right();
        for (const BoundsStatus *entry : input->oaBoundsStatus()->all<BoundsStatus>())
            followers << entry->properVar();
    }
    m_autoSize.isOnlyInput = std::ranges::all_of(
        others, [&](const Attrib *other) { return other->isHidden() || followers.contains(other->getProperVar()); });
}

// Heights

// The greatest height that a widget in the line has asked for.
double ExtensionScroll::lineHeight(int line) const
{
    double height = 0;
    const int slotCount = m_autoSize.growsDown ? getCurrentColumn() : 0;
    for (int slot = 0; slot < slotCount; ++slot) {
        if (const ScrollRow *row = m_rows.at(line * slotCount + slot)) {
            for (const CellExtras &cell : row->extras)
                height = qMax(height, cell.askedHeight.value_or(0));
        }
    }
    return height > 0 ? height : getRectangle().Height();
}

void ExtensionScroll::setMaxHeight(double height, int row, int column, bool isDiff)
{
    ScrollRow *values = m_rows.at(row);
    if (!values || !m_columns.at(column + 1))
        return;
    const double designed = getRectangle().Height();
    const double asked = isDiff ? designed + height : height;
    const int line = row / qMax(getCurrentColumn(), 1);
    const double lineBefore = lineHeight(line);
    const double growth = asked - std::exchange(values->extras[column + 1].askedHeight, asked).value_or(designed);
    if (auto *lines = control<TableLayout>(); lines && lineHeight(line) != lineBefore)
        lines->reloadLine(line);

    const InputAttrib *input = autoSizeRecord(*m_columns.at(column + 1));
    if (input && growth != 0)
        BoundsStatusManager().changeBoundStatus(widgetOfCell(row, column + 1), *input->oaBoundsStatus(), growth, false);
}

void ExtensionScroll::setBoundsStatusAtomStatus(CAtom *atom, int left, int top, int width, int height)
{
    ScrollRow *values = atom ? m_rows.at(atom->rowIndex()) : nullptr;
    if (!values || !m_columns.at(atom->getScrollIndex()))
        return;
    VxRectangle rect;
    rect.setLeft(left);
    rect.setTop(top);
    rect.setWidth(width);
    rect.setHeight(height);
    rect.calcBottomRight();
    // A line is known by two edges in the same place, though it has been given a width and a height.
    const VxRectangle &before = atom->getOriginalRectangleForBoundsStatus();
    if (before.Left() == before.Right())
        rect.setRight(left);
    if (before.Top() == before.Bottom())
        rect.setBottom(top);
    values->extras[atom->getScrollIndex()].rect = rect;
    m_columns.bind(*atom, atom->rowIndex(), values);
    if (RowItem *item = layout() ? layout()->shownItem(atom->rowIndex()) : nullptr)
        item->widgetsMoved();
}

// Gives the growing table or the wrap panel its new height.
void ExtensionScroll::growTo(double height)
{
    plat::View *view = getAtomView();
    if (!record() || !view || !control())
        return;
    height = std::floor(height);
    const CObArray &followers = *record()->oaBoundsStatus();
    if (!m_grownHeight && arrangement() == WrapPanel) { // begins with one line, for which the form doesn't shrink
        m_grownHeight = getRectangle().Height();
        BoundsStatusManager().changeBoundStatus(this, followers, std::trunc(*m_grownHeight - m_dVisibleHeight));
    }
    const double diff = height - std::exchange(m_grownHeight, height).value_or(m_dVisibleHeight);
    control()->setFrame({control()->frame().topLeft(), QSizeF(pageWidth(), height)});
    view->setFrame({view->frame().topLeft(), QSizeF(pageWidth(), height)});
    if (diff != 0)
        growBy(*this, followers, diff);
}

// Widths

double ExtensionScroll::itemWidth(int row) const
{
    const double designed = getRectangle().Width();
    const ScrollRow *values = m_rows.at(row);
    if (!values || !values->inputWidth)
        return designed;
    const double width = *values->inputWidth + m_autoSize.margin;
    if (arrangement() == Strip)
        return width > 0 ? width : 1;
    return qMin(m_autoSize.isOnlyInput ? width : qMax(width, designed), pageWidth());
}

void ExtensionScroll::setInputWidth(int row, double width)
{
    ScrollRow *values = m_rows.at(row);
    auto *tiles = control<TilesLayout>();
    if (values && tiles && std::exchange(values->inputWidth, width) != width)
        tiles->newSizes();
}

void ExtensionScroll::fitInputToItem(int row)
{
    CAtom *input = isTable() || !m_rows.at(row) ? nullptr : widgetOfCell(row, m_autoSize.column);
    if (!input)
        return;
    const RowTemplate::Column &column = *m_columns.at(m_autoSize.column);
    const VxRectangle rect = input->getOriginalRectangleForBoundsStatus();
    const int width = int(qBound(0.0, column.rect.Width() + itemWidth(row) - getRectangle().Width(), double(INT_MAX)));
    if (width == rect.Width())
        return;
    setBoundsStatusAtomStatus(input, rect.Left(), rect.Top(), width, rect.Height());
    const CObArray followers = sidewaysOf(*column.record->oaBoundsStatus());
    BoundsStatusManager().changeBoundStatus(input, followers, double(width) - rect.Width(), false);
}
