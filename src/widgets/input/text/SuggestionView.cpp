#include "widgets/input/text/SuggestionView.h"

#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"

namespace {

constexpr double RowHeight = 40;
constexpr double Gap = 4;  // between the box and the list
constexpr double Bar = 44; // above the keyboard
constexpr int LeastRows = 2;

} // namespace

SuggestionView::SuggestionView(const plat::View &box) : m_pBox(&box), m_pTable(add<plat::Table>())
{
    setBackground(Qt::white);
    setCorner(8);
    setBorder(0.5, plat::Colours::line);
    setShadow(0.25, {0, 3}, 8);
    m_pTable->setCorner(8);
    m_pTable->setClips(true);
    m_pTable->lines = true;
    m_pTable->lineInset = 12;
    m_pTable->setOwner(this);
    m_calls.every(1 / 60.0, [this] { place(); }); // the form may scroll
}

void SuggestionView::setTexts(const QStringList &texts)
{
    m_texts = texts;
    m_pTable->reload();
    place();
}

void SuggestionView::place()
{
    const View *area = parentView();
    if (!m_pBox || !area)
        return;
    const QRectF box =
        QRectF(m_pBox->map(m_pBox->bounds().topLeft(), area), m_pBox->map(m_pBox->bounds().bottomRight(), area))
            .normalized();
    const plat::Device &device = plat::Device::current();
    const double keys = device.shownScreen().height() - qMax(device.keyboard, device.insets.bottom()) - Bar;
    const double below = keys - area->map({0, 0}, nullptr).y() - box.bottom() - 2 * Gap;
    const double above = box.top() - device.statusBar - 2 * Gap;
    const double wanted = RowHeight * double(m_texts.size());
    const bool isBelow = below >= qMin(wanted, RowHeight * LeastRows) || below >= above;
    const double height = qMax(RowHeight, qMin(wanted, isBelow ? below : above));
    const QRectF frame(box.left(), isBelow ? box.bottom() + Gap : box.top() - Gap - height, box.width(), height);
    if (frame != this->frame())
        setFrame(frame);
}

void SuggestionView::layout()
{
    m_pTable->setFrame(bounds());
}

double SuggestionView::rowHeight(plat::Table &, int)
{
    return RowHeight;
}

plat::Cell *SuggestionView::cell(plat::Table &table, int row)
{
    static const QString kind = QStringLiteral("text");
    auto *cell = static_cast<plat::TextCell *>(table.used(kind));
    if (!cell) {
        cell = new plat::TextCell(kind);
        cell->label->setFont(plat::systemFont(16));
    }
    cell->label->setText(m_texts.value(row));
    return cell;
}

void SuggestionView::rowTapped(plat::Table &, int row)
{
    const QString text = m_texts.value(row);
    if (const auto tell = onChoice)
        tell(text);
}
