/*
 * Gives the forms of the stock app their common frame, list style and columns, so a change here
 * shows in each form that calls these functions. The add functions return references, through
 * which callers set whatever differs from the defaults.
 */
#include "samples/stock/StockLists.h"

#include "samples/writer/Layout.h"

namespace sample {

Form stockForm(const QString &title)
{
    return titledForm(title, "STOCK");
}

int visibleHeight(const Form &form)
{
    return form.frame.size.height() - 52;
}

ReportBrowse &addReport(Form &form, const QString &name, const QRect &rect)
{
    auto &list = form.add<ReportBrowse>(name, rect);
    list.attrib.rowLines = list.attrib.stripes = true;
    list.attrib.itemHeight = 70;
    list.attrib.headerHeight = 60;
    list.attrib.headerFont.style = 1; // bold
    return list;
}

BrowseAtom &addColumn(BrowseAttrib &list, const QString &label, const QString &tableAndField, int width,
                      const QString &type)
{
    // "ITEM.NAME" is split at its first dot into table ITEM and field NAME; without a dot the
    // field would be empty.
    BrowseAtom &column = list.addColumn(tableAndField.section('.', 0, 0), tableAndField.section('.', 1), type);
    column.label = label;
    column.width = column.gridWidth = width;
    column.alignment = type == "char" ? BrowseAtom::Left : BrowseAtom::Right;
    column.decimals = type == "float" ? 2 : 0;
    return column;
}

} // namespace sample
