/*
 * Gives the widget a view that paints the table of its record from the view's top left corner. The
 * view shares the ownership, so the table lives at least as long as it.
 */
#include "widgets/web/table/TableOffice.h"

#include "platform/view/View.h"
#include "widgets/web/table/TableCore.h"
#include "widgets/web/table/TableOfficeAttrib.h"

namespace {

class TableOfficeView : public plat::View
{
public:
    explicit TableOfficeView(std::shared_ptr<TableCore> table) : m_pTable(std::move(table)) {}
    void paint(QPainter &painter) override { m_pTable->drawItem(painter, {0, 0}); }

private:
    std::shared_ptr<TableCore> m_pTable;
};

} // namespace

void TableOffice::initControl()
{
    if (const auto *attrib = getAttrib<TableOfficeAttrib>())
        makeControl<TableOfficeView>(attrib->getTableCore());
}
