// Where the rows of an extension scroll come from: blocks of its table, a query or a service.

#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/document/page/AtomMap.h"
#include "engine/document/page/OperateList.h"
#include "engine/roles/RecordFile.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/formula/Calculate.h"
#include "foundation/io/Base64.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"
#include "widgets/input/text/Input.h"
#include "widgets/input/text/InputAttrib.h"
#include "widgets/scroll/extension/ExtensionScroll.h"
#include "widgets/scroll/extension/ExtensionScrollAttrib.h"
#include "widgets/scroll/view/RowLayout.h"

namespace {

constexpr int BlockOfMany = 1000; // when all rows are needed at once

// What a column of the result is to the rows.
struct ResultColumn
{
    int index;
    QString name;
    int column;                     // of the rows
    const RecordFileOwner *picture; // nullptr: it is a text
    bool isNumber;
};

} // namespace

// Blocks

int ExtensionScroll::loadRecord(int operation)
{
    ExtensionScrollAttrib *attrib = record();
    if (!attrib)
        return -1;
    if (operation == RecordOperation::Find)
        return findRows();
    prepareRows();
    endEdit();
    const bool loadsAll = arrangement() == GrowingTable || arrangement() == WrapPanel;
    const bool needsAll = !loadsAll && isSummed();
    const int blockSize = qMax(attrib->orgAllRow() * attrib->allColumn(), needsAll ? BlockOfMany : 0);
    const BlockLoader::Block block = m_blocks.first(loadsAll ? 0 : blockSize);
    if (!block || !attrib->setAllRow(attrib->orgAllRow()))
        return -1;
    if (operation == RecordOperation::Follow && keepsNewRows(block->getRowCount()))
        return 0;
    m_nRowSel = m_nMarkedRow = -1;
    m_sources |= Record;
    m_nBuiltContent = m_nEffectiveRow = block->getRowCount();
    startRows();
    takeOwner();
    m_bIsPartial = !filterWhere().isEmpty();
    if (isReadOnly()) {
        clearAttrib();
        m_nContentMarks = 0;
    }
    takeBlock(*block, 0);
    if (needsAll)
        loadRest();
    m_nPageStart = 0;
    // The scroll stays where the user has left it, unless a shorter record has no rows there.
    const QList<int> lines = layout() ? layout()->visibleLines() : QList<int>();
    if (!lines.isEmpty() && lines.first() >= (isTable() ? getCellRowCount(m_nBuiltContent) : m_nBuiltContent))
        layout()->showRow(0);
    setScrollEnabledOfTableView();
    return block->getRowCount() > 0;
}

void ExtensionScroll::loadMoreOfExtensionScroll()
{
    if (m_blocks.hasEnded() || !(m_sources & Record) || m_bIsLoadingMore || !isMorePosition())
        return;
    m_bIsLoadingMore = true;
    showWaitView();
    m_calls.after(
        0.3, [this] { stopAnimatingFooter(); }, "more");
}

void ExtensionScroll::stopAnimatingFooter()
{
    if (m_sources & Record)
        moreLoadRecord();
    endLoadingMore();
}

void ExtensionScroll::endLoadingMore()
{
    m_calls.cancel("more");
    if (std::exchange(m_bIsLoadingMore, false))
        hideWaitView();
}

void ExtensionScroll::closeAtom()
{
    Scrollable::closeAtom();
    endLoadingMore();
}

bool ExtensionScroll::moreLoadRecord()
{
    occurEvent(RequestCause::MoreRows);
    const bool mayHaveMore = m_blocks.mayHaveMore();
    const BlockLoader::Block block = m_blocks.next();
    m_bIsPartial = m_bIsPartial || (!block && mayHaveMore); // the block has failed to load
    if (m_blocks.hasEnded())
        return false;
    const int start = qMin(m_nBuiltContent, m_rows.size());
    if (start < m_rows.size())
        endEdit();
    for (int row = start; row < start + block->getRowCount(); ++row)
        m_rows.insert(row, row + 1);
    takeBlock(*block, start);
    workOutColumns(start);
    return true;
}

// The formulas of the first block run with those of the form.
void ExtensionScroll::workOutColumns(int first)
{
    const AtomMap *names = getProperVarMap(true);
    for (CAtom *widget : getScrollBindedAtom()) {
        const bool hasFormula = !widget->getOperate().isEmpty() && !widget->getAttrib()->getOperateObArray().isEmpty();
        if (!names || !hasFormula || m_columns.dbConnectAtom(widget->getScrollIndex()))
            continue;
        for (int row = first; row < m_nBuiltContent; ++row)
            content_RunOperate(widget, *names, QString::number(row), false);
    }
}

// A total of the first rows alone would be wrong, and might be saved.
bool ExtensionScroll::isSummed() const
{
    const OperateList *formulas = getOperateList();
    return formulas && std::ranges::any_of(getScrollBindedAtom(), [&](const CAtom *widget) {
               const MultiList *readers = formulas->getList(widget->getProperVar());
               return readers && std::ranges::any_of(*readers, [this](const CAtom *atom) {
                          return atom->getScrollAtom() != this && atom->getAttrib() &&
                                 Calculate::readsAllRows(atom->getAttrib()->getOperateObArray());
                      });
           });
}

void ExtensionScroll::loadRest()
{
    if (!(m_sources & Record))
        return;
    while (!m_blocks.hasEnded() && m_blocks.mayHaveMore() && moreLoadRecord()) {}
    m_blocks.end(); // a cursor might bring the moved rows again
}

// A growing table has come down to the rows that it needed. It takes as many as designed, like after a load.
bool ExtensionScroll::setExcelValue(const QList<QStringList> &rows, int currentIndex, bool isAttach)
{
    ExtensionScrollAttrib *attrib = record();
    if (!attrib || (arrangement() == GrowingTable && !attrib->setAllRow(qMax(attrib->allRow(), attrib->orgAllRow()))))
        return false;
    return Scrollable::setExcelValue(rows, currentIndex, isAttach);
}

void ExtensionScroll::takeBlock(const VxDataTable &block, int start)
{
    copyDataTableToScrollData(block, start);
    m_calls.after(0, [this, start, end = m_nBuiltContent] {
        raiseEvent(WidgetEvent::ListLoaded, CVarArrayX::arguments({start + 1, end}));
    });
    reloadData();
}

void ExtensionScroll::copyDataTableToScrollData(const VxDataTable &table, int start)
{
    const DocQueryMgr *query = getDBMaster() ? getDBMaster()->getSqlManager(SqlKind::Load, getSqlIndex()) : nullptr;
    const QList<int> fields = query ? query->getFieldIndexList() : QList<int>();
    const int serialIndex = int(qMax(fields.lastIndexOf(Unbound), fields.indexOf(getFieldIndex()))); // in old forms
    QList<ResultColumn> results, addresses;
    for (int index = 0; index < fields.size(); ++index) {
        const int field = fields[index];
        const QString name = field == -1 || field == Unbound ? "" : getDBMaster()->getFieldProperVar(field);
        const int column = findColumn(name) + 1;
        if (column == 0)
            continue;
        const CAtom *widget = m_columns.at(column)->widget.get();
        const bool isText = widget->getAttrib()->isCharType();
        const auto *picture = isText ? nullptr : dynamic_cast<const RecordFileOwner *>(widget);
        const bool isAddress = picture && picture->isThumbnailFieldMaster() && picture->thumbFieldIndex() == field;
        const auto *input = widget->getAttrib<InputAttrib>();
        (isAddress ? addresses : results).append({index, name, column, picture, input && input->isNumber()});
    }
    const auto textAt = [&table](int row, int index) {
        return StringLib::nonString(table.getAtRowIndex(row, index)).replace(QLatin1String("\\n"), QLatin1String("\n"));
    };

    const bool hasFiles = m_blocks.hasFiles();
    addScrollData(start + table.getRowCount() - 1);
    for (int i = 0; i < table.getRowCount(); ++i) {
        const int row = start + i;
        for (int column = int(m_rows.at(row)->values.size()) + 1; column <= m_columns.count(); ++column)
            m_rows.at(row)->values.append(m_columns.at(column)->defaultText);
        for (const ResultColumn &result : std::as_const(results)) {
            const QString text = textAt(i, result.index);
            if (!result.picture || !hasFiles || StringLib::isUrlString(text) || !StringLib::isBase64String(text)) {
                // As it is: the field may be too short for it. Formulas take no separators.
                m_rows.at(row)->values[result.column - 1] = result.isNumber ? Input::withoutThousands(text) : text;
            } else if (result.picture->createThumbnail()) {
                const QString address =
                    table.getAtRowIndexColumnName(i, result.picture->thumbnailFieldName().toLower());
                setImageData(Base64::dataWithBase64String(text), row, result.column, true);
                m_rows.at(row)->extras[result.column].address = address;
            } else {
                setImageDataForScanCharType(Base64::dataWithBase64String(text), result.name, row);
            }
        }
        for (const ResultColumn &result : std::as_const(addresses)) // last, since a new value forgets the address
            m_rows.at(row)->extras[result.column].address = textAt(i, result.index);
        const int serial = serialIndex < 0 ? m_blocks.start() + i + 1 : Kiss::toInt32(textAt(i, serialIndex));
        m_rows.setLoaded(row, QString::number(serial));
    }
    m_rows.separateSerials();
    m_nBuiltContent = m_nEffectiveRow = start + table.getRowCount();
}

// Queries and services

void ExtensionScroll::setFillQueryMode()
{
    m_sources |= Query;
    reloadData();
}

void ExtensionScroll::clearContentOfStructData()
{
    m_sources |= Service;
    if (m_bIsClearStructData)
        return;
    Scrollable::clearContent(false, false);
    m_blocks.stop();
    refresh();
    m_bIsClearStructData = true;
}

void ExtensionScroll::setStructMode()
{
    if (std::exchange(m_bIsClearStructData, false))
        reloadData();
}

bool ExtensionScroll::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    if (isNotClearValue && !isDBIO())
        return true;
    Scrollable::clearContent(isLoadFieldEmpty, isNotClearValue);
    m_sources = {};
    m_bIsCellProperty = m_bIsClearStructData = false;
    m_nEffectiveRow = m_nContentMarks = 0;
    return true;
}

void ExtensionScroll::clearAttrib()
{
    for (int row = 0; row < m_rows.size(); ++row)
        m_rows.at(row)->dropRecords();
}
