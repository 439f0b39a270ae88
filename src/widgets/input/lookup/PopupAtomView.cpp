#include "widgets/input/lookup/PopupAtomView.h"

#include "engine/data/query/ListQuery.h"
#include "engine/data/sql/SqlText.h"
#include "engine/widget/CAtom.h"
#include "foundation/device/SystemLib.h"
#include "foundation/values/VxDataTable.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"
#include "widgets/input/lookup/BindPopup.h"

namespace {

constexpr double Edge = 20; // beside the search field; the box has a shadow of 12 points
constexpr double FieldTop = 64, FieldHeight = 32;
constexpr double HeaderHeight = 24;
constexpr double CellEdge = 8;      // around the text of a column
constexpr double Indent = 14;       // of each level of a tree
constexpr double MarkWidth = 30;    // the mark folds a row with others below it
constexpr double UsualWidth = 90;   // of a column without width among others that have one
constexpr double SearchPause = 0.4; // seconds after the last letter
constexpr double ChoicePause = 0.1;
constexpr QColor FieldBack(238, 238, 240), Grey(110, 110, 115);

double fontSize()
{
    return DialogView::getFontSize();
}

} // namespace

// Columns of texts, the first one behind the mark of a row that folds open.
class PopupAtomView::Row : public plat::TextCell
{
public:
    Row(const QString &kind, const QList<Column> &columns) : TextCell(kind), mark(content->add<plat::Button>())
    {
        for (const Column &column : columns) {
            m_places << QRectF(column.left, 0, column.width, 0);
            texts << (texts.isEmpty() ? label : content->add<plat::Label>());
            texts.last()->setFont(plat::systemFont(fontSize()));
        }
    }
    void setLevel(int level)
    {
        m_nLevel = level;
        relayout();
    }
    void layout() override
    {
        TextCell::layout();
        const double height = content->bounds().height();
        double left = m_nLevel < 0 ? 0 : m_nLevel * Indent;
        mark->setFrame({left, 0, MarkWidth, height});
        left += m_nLevel < 0 ? 0 : MarkWidth - CellEdge;
        for (int i = 0; i < texts.size(); ++i) {
            const double shift = i == 0 ? left : 0;
            const QRectF &place = m_places[i];
            texts[i]->setFrame(
                {place.left() + CellEdge + shift, 0, qMax(0.0, place.width() - 2 * CellEdge - shift), height});
        }
    }

    plat::Button *mark; // mark and texts belong to this cell
    QList<plat::Label *> texts;

private:
    QList<QRectF> m_places;
    int m_nLevel = -1; // -1: the row stands in no tree
};

PopupAtomView::PopupAtomView(const QRectF &frame)
    : DialogView(frame),
      m_pSearch(m_dialogView->add<plat::TextBox>(QRectF(Edge, FieldTop, frame.width() - 2 * Edge, FieldHeight))),
      m_pArea(m_dialogView->add<plat::ScrollView>()),
      m_pTable(m_pArea->add<plat::Table>()),
      m_pNothing(m_dialogView->add<plat::Label>())
{
    m_pSearch->setBackground(FieldBack);
    m_pSearch->setCorner(9);
    m_pSearch->setFont(plat::systemFont(fontSize()));
    m_pSearch->setPadding({30, 4, 8, 4});
    m_pSearch->setHint(plat::Bundle::text("Popup_search"));
    m_pSearch->setClearButton(true);
    m_pSearch->onChange = [this] {
        m_calls.after(
            SearchPause, [this] { search(); }, "search");
    };
    m_pSearch->onEnd = [this] {
        m_calls.after(
            0, [this] { search(); }, "search");
    };
    auto *sign = m_dialogView->add<plat::ImageView>(QRectF(Edge + 8, FieldTop, 16, FieldHeight));
    sign->setPicture(BindPopup::searchSign(14, Grey));
    sign->setMode(plat::ImageView::Centre);

    const double top = FieldTop + FieldHeight + 6;
    m_pArea->setFrame({15, top, frame.width() - 30, frame.height() - 20 - top});
    m_pArea->alwaysVertical = false;
    m_pTable->lines = true;
    m_pTable->lineInset = 0;
    m_pTable->setOwner(this);
    m_pNothing->setFrame(m_pArea->frame());
    m_pNothing->setAlign(Qt::AlignCenter);
    m_pNothing->setFont(plat::systemFont(fontSize()));
    m_pNothing->setColour(Grey);
    m_pNothing->setText(plat::Bundle::text("Popup_nothing found"));
}

QRectF PopupAtomView::getDialogViewDefaultRect()
{
    return SystemLib::getUIUserInterfaceIdiom() == 1 ? QRectF(0, 0, 384, 502) : QRectF(0, 0, 250, 320);
}

void PopupAtomView::setPopAttrib(const std::shared_ptr<PopAttrib> &attrib)
{
    m_pAttrib = attrib;
    m_fields = attrib ? attrib->fields() : QList<PopAttrib::Field>();
    const QString title = attrib ? attrib->getTitle() : "";
    setDialogTitle(title.isEmpty() ? plat::Bundle::text("Input_choose") : title);
    modifyLayout();
}

// The rows

bool PopupAtomView::loadDataDB(const CAtom &atom)
{
    if (!m_pAttrib)
        return false;
    m_pAtom = shared(&atom);
    const auto table = m_pAttrib->query(atom).open();
    if (!table)
        return false;
    m_allRows = ListQuery::rowsOf(*table);
    setRows(m_allRows, true);
    if (m_allRows.size() == 1)
        m_calls.after(ChoicePause, [this] { choose(m_allRows.first()); });
    return true;
}

bool PopupAtomView::loadDataMemory()
{
    m_allRows = m_pAttrib ? m_pAttrib->memoryRows() : QList<QStringList>();
    setRows(m_allRows, true);
    return !m_allRows.isEmpty();
}

void PopupAtomView::setRows(const QList<QStringList> &rows, bool isTree)
{
    m_bTree = isTree && m_pAttrib && !m_pAttrib->levelWidth().isEmpty();
    m_rootNode = std::make_unique<TreeNode>();
    m_rootNode->setOpenedStatus(true);
    if (m_bTree) {
        makeTree(rows);
    } else {
        for (const QStringList &row : rows)
            m_rootNode->addChildNode(std::make_unique<TreeNode>(row));
    }
    m_shown = m_rootNode->getOpenedChildNodesList();
    m_pNothing->setHidden(!rows.isEmpty());
    if (m_columns.isEmpty())
        placeColumns();
    m_pTable->reload();
}

// A row stands below the one whose key is its own without the last level, or at the top when there is none.
void PopupAtomView::makeTree(const QList<QStringList> &rows)
{
    TreeParam param;
    param.setLevelInfo(m_pAttrib->levelWidth(), m_pAttrib->levelChar());
    QMap<int, QList<QStringList>> levels;
    for (const QStringList &row : rows)
        levels[param.getLevel(row.value(0))] << row;
    QHash<QString, TreeNode *> parents;
    for (auto level = levels.begin(); level != levels.end(); ++level) {
        QHash<QString, TreeNode *> nodes;
        for (const QStringList &row : std::as_const(*level)) {
            TreeNode *parent = level.key() > 0 ? parents.value(param.getKey(row[0], level.key() - 1)) : nullptr;
            TreeNode *node = (parent ? parent : m_rootNode.get())->addChildNode(std::make_unique<TreeNode>(row));
            nodes.insert(param.getKey(row.value(0), level.key()), node);
        }
        parents = nodes;
    }
}

// Columns

// Columns are as wide as designed. They fill the dialog, and are moved sideways when they have no room in it.
void PopupAtomView::placeColumns()
{
    int count = int(m_fields.size());
    if (count == 0 && !m_allRows.isEmpty())
        count = int(m_allRows.first().size());
    double total = 0;
    for (int i = 0; i < count; ++i) {
        const PopAttrib::Field field = m_fields.value(i);
        if (field.isHidden)
            continue;
        m_columns << Column{i, total, field.width > 0 ? field.width : UsualWidth};
        total += m_columns.last().width;
    }
    const QSizeF room = m_pArea->frame().size();
    if (total > 0 && total < room.width()) {
        for (Column &column : m_columns) {
            column.left *= room.width() / total;
            column.width *= room.width() / total;
        }
    }
    const bool hasHeader = std::any_of(m_columns.begin(), m_columns.end(), [this](const Column &column) {
        return !m_fields.value(column.field).label.isEmpty();
    });
    const double top = hasHeader && m_columns.size() > 1 ? HeaderHeight : 0;
    const double width = qMax(total, room.width());
    m_pTable->setFrame({0, top, width, room.height() - top});
    m_pArea->setContent({width, room.height()});
    if (top > 0)
        addHeader();
}

void PopupAtomView::addHeader()
{
    for (const Column &column : std::as_const(m_columns)) {
        const QRectF place(column.left + CellEdge, 0, qMax(0.0, column.width - 2 * CellEdge), HeaderHeight);
        auto *label = m_pArea->add<plat::Label>(place, m_fields.value(column.field).label);
        label->setFont(plat::systemFont(12));
        label->setColour(Grey);
    }
    m_pArea->add(QRectF(0, HeaderHeight - 1, m_pTable->frame().width(), 1))->setBackground(plat::Colours::line);
}

// Search

void PopupAtomView::search()
{
    const QString text = m_pSearch->text().trimmed();
    if (text == m_strSearched)
        return;
    m_strSearched = text;
    if (text.isEmpty()) {
        setRows(m_allRows, true);
        return;
    }
    const std::shared_ptr<const CAtom> atom = m_pAtom.lock();
    if (!atom || !atom->getDocument()) {
        setRows(rowsWith(text), false);
        return;
    }
    const ListQuery query = m_pAttrib->query(*atom);
    const QString where = query.takesCondition() ? condition(text, query) : "";
    if (where.isEmpty())
        setRows(rowsWith(text), false);
    else if (const auto table = query.open(where))
        setRows(ListQuery::rowsOf(*table), false);
}

// The condition that one of the columns holds the text. "": the columns have no fields of the database.
QString PopupAtomView::condition(const QString &text, const ListQuery &query) const
{
    QStringList conditions;
    for (const Column &column : m_columns) {
        const PopAttrib::Field field = m_fields.value(column.field);
        if (!field.table.isEmpty() && !field.field.isEmpty())
            conditions << field.table + '.' + field.field + " LIKE '%" + sealed(sqlText(text, query.source())) + "%'";
    }
    return conditions.isEmpty() ? "" : '(' + conditions.join(" OR ") + ')';
}

QList<QStringList> PopupAtomView::rowsWith(const QString &text) const
{
    QList<QStringList> rows;
    std::copy_if(m_allRows.begin(), m_allRows.end(), std::back_inserter(rows), [&](const QStringList &row) {
        return std::any_of(m_columns.begin(), m_columns.end(), [&](const Column &column) {
            return row.value(column.field).contains(text, Qt::CaseInsensitive);
        });
    });
    return rows;
}

// The table

plat::Cell *PopupAtomView::cell(plat::Table &table, int row)
{
    static const QString kind = QStringLiteral("PopupAtomViewTableCell");
    auto *cell = static_cast<Row *>(table.used(kind));
    if (!cell) {
        cell = new Row(kind, m_columns);
        cell->mark->onTap = [this, cell](plat::Button &) { fold(cell->row); };
    }
    const TreeNode &node = *m_shown[size_t(row)];
    for (int i = 0; i < m_columns.size(); ++i)
        cell->texts[i]->setText(node.dataRow().value(m_columns[i].field));
    cell->setLevel(m_bTree ? node.level() - 1 : -1);
    cell->mark->setHidden(!node.hasChildNodes());
    cell->mark->setIcon(plat::Bundle::image(node.isOpenedStatus() ? "ic_menu_opened" : "ic_menu_closed"));
    return cell;
}

void PopupAtomView::fold(int row)
{
    TreeNode *node = row >= 0 && row < int(m_shown.size()) ? m_shown[size_t(row)] : nullptr;
    if (!node)
        return;
    node->setOpenedStatus(!node->isOpenedStatus());
    m_shown = m_rootNode->getOpenedChildNodesList();
    m_pTable->reload();
}

void PopupAtomView::rowTapped(plat::Table &, int row)
{
    choose(m_shown[size_t(row)]->dataRow());
}

void PopupAtomView::choose(const QStringList &row)
{
    m_calls.cancelAll();
    m_chosenRow = row;
    const QPointer<PopupAtomView> self = this;
    if (m_pDelegate)
        m_pDelegate->popupDataShouldReturn(m_chosenRow.join(u'$'));
    if (self)
        remove();
}

void PopupAtomView::touchEnded(const plat::Fingers &fingers)
{
    if (!m_dialogView->bounds().contains(fingers.first().in(m_dialogView)))
        backKeyPressed();
}

void PopupAtomView::backKeyPressed()
{
    m_calls.cancelAll();
    const QPointer<PopupAtomView> self = this;
    if (m_pDelegate)
        m_pDelegate->popupDidClose();
    if (self)
        remove();
}
