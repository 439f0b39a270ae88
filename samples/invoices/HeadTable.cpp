/*
 * Lays out captions and inputs as a table of two columns, and hands back the inputs in the order
 * of the rows so that the caller can tie them to data.
 */
#include "samples/invoices/HeadTable.h"

#include "samples/widgets/PageContainers.h"

namespace sample {

QList<Input *> addHeadTable(Form &form, const QList<HeadRow> &rows)
{
    constexpr int height = 48;
    // One unit larger on each side than the cells, which begin at 20, 90 and are 120 + 320 wide.
    auto &table = form.add<GridTableAtom>("HEAD", {19, 89, 442, height * int(rows.size()) + 2}).attrib;
    table.columnWidths = {120, 320};
    table.styles[0].color = argb(160, 160, 160);
    QList<Input *> inputs;
    for (int row = 0; row < rows.size(); ++row) {
        const auto &[caption, name] = rows[row];
        // The place stays empty because the cell below names the widget and carries its rectangle.
        addText(form, name + "_LABEL", caption, {});
        inputs.append(&form.add<Input>(name));
        inputs.last()->attrib.contentAlign = 16;
        inputs.last()->attrib.help = caption;
        table.rowHeights.push_back(height);
        table.cells.append({{20, 90 + height * row, 120, height}, name + "_LABEL", 0, row, 0});
        table.cells.append({{140, 90 + height * row, 320, height}, name, 0, row, 1});
    }
    return inputs;
}

} // namespace sample
