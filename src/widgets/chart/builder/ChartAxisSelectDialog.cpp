/*
 * Shows two lists side by side, the chart's original items and the functions, and reports the
 * checked row of each. A tap moves the check and reloads the list; nothing outside the page
 * changes until confirm. The choice leaves as two positions, so both lists must keep the order of
 * their sources. onConfirm runs before the base class closes the page.
 */
#include "widgets/chart/builder/ChartAxisSelectDialog.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "widgets/chart/ChartItemAttribList.h"

// Texts below each other, of which one can be checked.
class ChartAxisSelectDialog::CheckList : public plat::Table, private plat::TableOwner
{
public:
    // A position past the end becomes -1, the mark for no check, so it can't point outside the
    // texts.
    CheckList(const QRectF &frame, const QStringList &texts, int checked)
        : Table(frame), m_texts(texts), m_nChecked(checked < texts.size() ? checked : -1)
    {
        bounces = false;
        setOwner(this);
    }
    // Without a check the first row counts, so confirming at once picks row 0.
    int selectedIndex() const { return std::max(m_nChecked, 0); }

private:
    static constexpr double kRowHeight = 25;

    int rowCount(Table &) override { return int(m_texts.size()); }
    double rowHeight(Table &, int) override { return kRowHeight; }
    plat::Cell *cell(Table &, int row) override
    {
        auto *cell = new plat::Cell;
        const char *mark = row == m_nChecked ? "zorel_check_icon_on" : "zorel_bullet_7px_gray";
        cell->content->add<plat::ImageView>(QRectF(0, 0, kRowHeight, kRowHeight), plat::Bundle::image(mark))
            ->setMode(plat::ImageView::Centre);
        const QRectF beside(kRowHeight, 0, bounds().width() - kRowHeight, kRowHeight);
        cell->content->add<plat::Label>(beside, m_texts[row])->setFont(plat::systemFont(15));
        return cell;
    }
    void rowTapped(Table &, int row) override
    {
        m_nChecked = row;
        reload();
    }

    QStringList m_texts;
    int m_nChecked; // below 0: none
};

ChartAxisSelectDialog::ChartAxisSelectDialog(const Chart &chart, const ChartItems &origin,
                                             const ChartItemAttrib &current)
    : ChartBuilder(chart, {300, 340}, {384, 502}, "Chart Axis Property Setting")
{
    const QStringList names = ChartItemAttribList::namesOf(origin);
    // The last item of that name gets the check. If none has it, lastIndexOf gives -1 and the list
    // starts without one.
    const QString name = current.itemName.isEmpty() ? current.itemTitle : current.itemName;
    // Two equal columns: on a page 300 wide each takes 125, the left from 20 to 145, the right
    // from 155 to 280.
    const QRectF left(20, firstRowTop(), pageWidth() / 2 - 25, roomAboveButtons());
    m_pAxisList = m_dialogView->add<CheckList>(left, names, int(names.lastIndexOf(name)));
    m_pFunctionList =
        m_dialogView->add<CheckList>(left.translated(left.width() + 10, 0), functionNames(), current.chartFunction);
    addOkAndCancel();
}

// The position of a name is the number kept in chartFunction, so the order must not change.
QStringList ChartAxisSelectDialog::functionNames()
{
    QStringList names;
    for (const char *key : {"Real Value", "Sum", "Frequency", "Average", "Max Value", "Min Value"})
        names.append(plat::Bundle::text(key));
    return names;
}

void ChartAxisSelectDialog::confirm()
{
    if (onConfirm)
        onConfirm(m_pAxisList->selectedIndex(), m_pFunctionList->selectedIndex());
    ChartBuilder::confirm();
}
