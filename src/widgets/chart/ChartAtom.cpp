#include "widgets/chart/ChartAtom.h"

#include "engine/app/AppSetting.h"
#include "engine/data/query/ListQuery.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/action/ActionAttrib.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "widgets/chart/ChartAttrib.h"
#include "widgets/chart/ChartItemAttribList.h"
#include "widgets/chart/builder/ChartBuilder.h"
#include "widgets/chart/builder/ChartToolbar.h"
#include "widgets/chart/scene/ChartMaker.h"

#include <algorithm>

namespace {

// Holds the chart's view. Where that is missing or has no picture, a text shows.
class ChartContainer : public plat::View
{
public:
    ChartContainer() : m_pNoData(add<plat::Label>(QRectF(), plat::Bundle::text("No Data for Work")))
    {
        m_pNoData->setAlign(Qt::AlignCenter);
        m_pNoData->setLines(0);
    }
    void layout() override { m_pNoData->setFrame(bounds().adjusted(1, 1, -1, -1).normalized()); }

private:
    plat::Label *m_pNoData; // belongs to this view
};

} // namespace

ChartAtom::ChartAtom() : m_objAttrib(std::make_shared<ChartAttrib>()) {}

ChartAtom::~ChartAtom()
{
    dropChartView();
    if (m_pToolbar)
        m_pToolbar->remove();
}

std::shared_ptr<ChartAtom> ChartAtom::makeAtRunTime(plat::View &view)
{
    auto chart = std::make_shared<ChartAtom>();
    chart->m_objAttrib->initDefaultColor();
    chart->m_objAttrib->setProperVar("Runtime_Chart");
    chart->settings().chartDataType = 1;
    chart->setAttrib(chart->m_objAttrib);
    chart->resize(view.bounds().size());
    chart->setMainView(&view);
    return chart;
}

ChartSettings &ChartAtom::settings() const
{
    return *record().settings();
}

void ChartAtom::makeGLView()
{
    if (m_bStopsScrolling) // the view under the finger is about to go
        setScrollable(true);
    dropChartView();
    refresh();
    if (!control() || dataRowCount() == 0 || m_alChartItem.empty())
        return;
    const QRectF frame(QPointF(1, 1), control()->bounds().size());
    m_pChartView = control()->add<ChartGLView>(frame, *dataTable(), record().settings(), m_alChartItem);
    m_pChartView->setGlViewDelegate(this);
    m_pChartView->setBuilderDelegate(this);
    m_pChartView->takesTouches = !record().isDisabled();
    makeToolbar();
}

void ChartAtom::executeChartAction(const Browse &list, const ActionAttrib *button)
{
    settings().refVarName = list.getProperVar();
    settings().chartTitle = button ? button->chartTitle() : list.getProperVar();
    setDataTable(list.makeChartDataTable());
    if (!button)
        return;
    const QStringList lines = ChartItemAttribList::linesOf(*button->chartItems());
    m_alChartItem = ChartItemAttribList::makeItemAttribList(lines);
    m_alChartItemOrigin = ChartItemAttribList::makeItemAttribList(lines);
    settings().arColName = columnNames(list.makeChartBrowseVarOfColumnList());
    makeGLView();
}

void ChartAtom::resize(QSizeF size)
{
    m_original_rc.setWidth(int(size.width()));
    m_original_rc.setRight(m_original_rc.Width());
    m_original_rc.setHeight(int(size.height()));
    m_original_rc.setBottom(m_original_rc.Height());
    m_rc = m_original_rc;
    for (plat::View *view : {getAtomView(), control()}) {
        if (view)
            view->setFrame(m_rc.getRect());
    }
    makeGLView();
}

void ChartAtom::serialize(CArchiveX &archive)
{
    Browse::serialize(archive);
    if (const QStringList &lines = record().getChartItems(); lines.size() >= 2) {
        m_alChartItem = ChartItemAttribList::makeItemAttribList(lines);
        m_alChartItemOrigin = ChartItemAttribList::makeItemAttribList(lines);
    }
}

void ChartAtom::initControl()
{
    const bool isNew = !control(); // an existing control has only changed its size
    makeControl<ChartContainer>();
    if (isNew)
        loadChartProperty();
    makeGLView();
}

void ChartAtom::removeControl()
{
    dropChartView();
    Browse::removeControl();
}

void ChartAtom::drawItem()
{
    Browse::drawItem();
    if (m_pChartView)
        m_pChartView->takesTouches = !record().isDisabled();
    placeToolbar();
}

void ChartAtom::refresh()
{
    Browse::refresh();
    placeToolbar(); // drawItem() does not run for a hidden widget
}

bool ChartAtom::browseStart(int operation)
{
    return settings().chartDataType != 0 || browseStartWithWhere("", operation != 0);
}

bool ChartAtom::browseStartWithWhere(const QString &where, bool)
{
    if (const std::shared_ptr<VxDataTable> table = onSearchDBIOWithWhere(where))
        showRows(table, columnNames(table->columnNameList()));
    return true;
}

void ChartAtom::clear()
{
    setDataTable(std::make_shared<VxDataTable>());
    makeGLView();
}

bool ChartAtom::setRowData(int row, const std::optional<QStringList> &cells, bool isInsertMode)
{
    if (!cells)
        return false;
    VxDataTable &table = ownTable();
    QStringList fitted = *cells;
    if (!isInsertMode && table.getRow(row)) {
        while (fitted.size() < table.columnCount())
            fitted.append("");
        fitted.resize(table.columnCount());
    }
    table.setColumnCount(std::max(table.columnCount(), int(fitted.size())));
    return TableEdits::setRow(table, row, fitted, isInsertMode);
}

QStringList ChartAtom::makeChartBrowseVarOfColumnList() const
{
    return ChartItemAttribList::namesOf(m_alChartItem);
}

bool ChartAtom::showsList(const QString &name) const
{
    return settings().chartDataType != 0 && settings().refVarName == name;
}

void ChartAtom::showRows(std::shared_ptr<VxDataTable> table, const QStringList &columnNames)
{
    setDataTable(std::move(table));
    settings().arColName = columnNames;
    makeGLView();
}

void ChartAtom::openChartBuilder(int page)
{
    plat::Controller *host = m_pChartViewController ? m_pChartViewController : screen();
    if (host && host->view())
        ChartBuilder::makeChartBuilder(page, {record().settings(), whileAlive()}, *ChartBuilder::placeFor(*host));
}

void ChartAtom::setZoomInOut(bool in)
{
    if (m_pChartView)
        m_pChartView->setZoomInOut(in);
}

void ChartAtom::switchTouchType()
{
    if (m_pChartView)
        m_pChartView->switchTouchType();
}

ChartAttrib &ChartAtom::record() const
{
    auto *attrib = getAttrib<ChartAttrib>();
    return attrib ? *attrib : *m_objAttrib;
}

void ChartAtom::setScrollable(bool scrollable)
{
    m_bStopsScrolling = !scrollable;
    if (FormController *form = getUIViewController())
        form->setScrollable(scrollable);
}

std::shared_ptr<VxDataTable> ChartAtom::onSearchDBIOWithWhere(const QString &where) const
{
    const AppSetting *setting = appSetting();
    const ListQuery query(*this, listSqlIndex(),
                          setting ? setting->getDataSourceInfoWithDBIndex(getDBIndex()) : nullptr);
    const QString sql = query.statement(where);
    if (sql.isEmpty())
        VxLog::info(NoStatementLine);
    return query.run(sql);
}

VxDataTable &ChartAtom::ownTable()
{
    if (!dataTable())
        setDataTable(std::make_shared<VxDataTable>());
    return *dataTable();
}

// Gives the rows the columns and the formats of the list that the chart follows.
void ChartAtom::resetChartDataTable()
{
    const Browse *list = findAtom<Browse>(settings().refVarName);
    if (!list || dynamic_cast<const ChartAtom *>(list)) // for an unknown name the search answers any list, even a chart
        return;
    const std::shared_ptr<VxDataTable> table = list->makeDataTable(false);
    for (int row = 0; row < dataRowCount(); ++row)
        table->addRow(list->getArrayOfTextByDataType(getRowData(row)));
    setDataTable(table);
    settings().arColName = list->makeChartBrowseVarOfColumnList();
}

// Where an item finds no column of its own, the columns are taken to stand in the order of the items.
QStringList ChartAtom::columnNames(const QStringList &ofTable) const
{
    const QList<int> columns = ChartMaker::makeChartItemIndex(ofTable, m_alChartItem);
    // Several items may show one column. Of several columns with one name, only the order tells which is meant.
    const QStringList backwards(ofTable.crbegin(), ofTable.crend());
    const QList<int> fromTheEnd = ChartMaker::makeChartItemIndex(backwards, m_alChartItem);
    bool isClear = !columns.contains(CategoryDataSet::noColumn);
    for (int i = 0; i < columns.size(); ++i)
        isClear &= columns.count(columns[i]) == 1 || columns[i] + fromTheEnd[i] == ofTable.size() - 1;
    return isClear ? ofTable : makeChartBrowseVarOfColumnList();
}

void ChartAtom::dropChartView()
{
    if (!m_pChartView)
        return;
    m_pChartView->setGlViewDelegate(nullptr);
    m_pChartView->setBuilderDelegate(nullptr);
    m_pChartView->remove();
    m_pChartView = nullptr;
}

void ChartAtom::makeToolbar()
{
    if (m_pToolbar)
        m_pToolbar->showDimensions();
    else if (record().isToolBar() && getMainView())
        m_pToolbar = getMainView()->add<ChartToolbar>(record().settings(), whileAlive());
}

void ChartAtom::placeToolbar()
{
    if (!m_pToolbar || !control())
        return;
    const plat::View *own = control()->parentView();
    const bool hasOwnView = own && own != m_pToolbar->parentView();
    m_pToolbar->placeAbove(control()->frame().translated(hasOwnView ? own->frame().topLeft() : QPointF()));
    m_pToolbar->setHidden(isControlHidden());
}
