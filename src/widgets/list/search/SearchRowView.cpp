#include "widgets/list/search/SearchRowView.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/widget/CAtom.h"
#include "foundation/device/SystemLib.h"
#include "foundation/dialogs/VxAlertView.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/Toolbar.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "widgets/list/base/BrowseAtom.h"

namespace {

constexpr double ToolbarHeight = 44;
constexpr int LookupOrder = 2; // of a column whose values can be picked from a popup

// The operators and the connectors, by their codes
const QStringList g_flagItem = {"", "=", ">", ">=", "<", "<=", "-", "%"};
const QStringList g_expandItem = {"", "~", "x", "+", "-"};

QStringList localised(QStringList keys)
{
    for (QString &key : keys)
        key = plat::Bundle::text(key);
    return keys;
}

} // namespace

class SearchRowView::UnitCell : public plat::Cell
{
public:
    explicit UnitCell(double width)
        : flag(addSignButton(*content, "zorel_button_gray")),
          field(addValueField(*content)),
          expand(addSignButton(*content, "zorel_button_gray"))
    {
        const double side = getDialogViewTableRowHeight() - 4;
        flag->setFrame({5, 2, side, side});
        field->setFrame({side + 10, 2, width - 20 - 2 * side, side});
        expand->setFrame({width - side - 5, 2, side, side});
    }
    void show(const QString &text) { field->setText(shownText = text); }

    plat::Button *flag; // all belong to this cell
    plat::TextBox *field;
    plat::Button *expand;
    QString shownText; // the text of a picked row is not the value, so only a changed text is stored
};

SearchRowView::SearchRowView(const QRectF &frame, CAtom &search, std::shared_ptr<SearchRow> row,
                             std::function<void()> onClosed)
    : ListDialog(frame, search.getUIInterfaceOrientation(),
                 plat::Bundle::text("Search for").replace("%1", row->strLabel)),
      m_callbackAtom(&search),
      m_searchRow(std::move(row)),
      m_onClosed(std::move(onClosed))
{
    const plat::Label *caption = addCaption({20, 65}, plat::Bundle::text("Assign search value and operator"),
                                            dialogFont(), QColor(128, 128, 128));
    const double top = caption->frame().bottom() + 5;
    m_unitTableView = addTable({15, top, frame.width() - 30, buttonsTop() - top - 10});
    m_unitTableView->bounces = false;
}

void SearchRowView::touchEnded(const plat::Fingers &fingers)
{
    if (isBesideControls(fingers))
        dismiss();
}

void SearchRowView::close()
{
    dismiss();
    m_onClosed();
}

// Units come and go only while no field is edited, and the table is reloaded then: a cell keeps its index.
plat::Cell *SearchRowView::cell(plat::Table &table, int index)
{
    const SearchUnit &unit = m_searchRow->aryUnit[index];
    auto *cell = new UnitCell(table.bounds().width());
    cell->flag->setTitle(g_flagItem.value(unit.nFlagValue));
    cell->flag->onTap = [this, index](plat::Button &) { showSetFlag(index); };
    cell->expand->setTitle(g_expandItem.value(unit.nExpandValue));
    cell->expand->onTap = [this, index](plat::Button &) { showSetExpand(index); };
    cell->show(unit.strValue);

    const auto store = [this, cell, index] {
        if (cell->field->text() != cell->shownText)
            m_searchRow->aryUnit[index].strValue = cell->shownText = cell->field->text();
    };
    cell->field->onBegin = [this, cell] { moveViewPostion(*cell->field); };
    cell->field->onChange = store;
    cell->field->onEnd = [this, store] {
        store();
        restoreViewPostion();
    };
    addToolbar(*cell->field, index);
    return cell;
}

void SearchRowView::popupDataShouldReturn(const QString &row)
{
    const auto &record = static_cast<const PopAttrib &>(*m_searchRow->pAttrib);
    const QList<PopAttrib::Field> fields = record.fields();
    const QStringList cells = row.isEmpty() ? QStringList() : m_pPopup->chosenRow(); // a cell may hold a "$"
    QString text;
    for (qsizetype i = 0; i < cells.size(); ++i)
        text += (record.Kind() == 0 && fields.value(i).isHidden ? QString() : cells[i]) + ' ';
    m_searchRow->aryUnit[m_nPopupUnit].strValue = cells.value(0, "");
    if (auto *cell = static_cast<UnitCell *>(m_unitTableView->cellAt(m_nPopupUnit)))
        cell->show(text);
}

void SearchRowView::showSetFlag(int index)
{
    const QStringList rows =
        localised({"Equal to(=)", "Greater than(>)", "Greater than or equal to(>=)", "Smaller than(<)",
                   "Smaller than or equal to(<=)", "Exclusion(-)", "Inclusion(%)"});
    showPickerView(rows, std::max(0, m_searchRow->aryUnit[index].nFlagValue) - 1, [this, index](int row) {
        m_searchRow->aryUnit[index].nFlagValue = row + 1;
        m_unitTableView->reload();
    });
}

void SearchRowView::showSetExpand(int index)
{
    const QStringList rows = localised({"From(~)", "And(x)", "Or(+)", "Exclusion"});
    showPickerView(rows, std::max(0, m_searchRow->aryUnit[index].nExpandValue) - 1, [this, index](int row) {
        if (row + 1 <= SearchUnit::Or)
            addSearchUnitWithIndex(index, row + 1);
        else
            removeSearchUnitWithIndex(index);
        m_unitTableView->reload();
    });
}

void SearchRowView::addSearchUnitWithIndex(int index, int connector)
{
    QList<SearchUnit> &units = m_searchRow->aryUnit;
    units[index].nExpandValue = connector;
    if (index == units.size() - 1)
        units.emplaceBack();
}

void SearchRowView::removeSearchUnitWithIndex(int index)
{
    QList<SearchUnit> &units = m_searchRow->aryUnit;
    units.removeAt(index);
    if (units.isEmpty())
        units.emplaceBack();
    units.last().nExpandValue = SearchUnit::NoConnector;
}

void SearchRowView::addToolbar(plat::TextBox &field, int index)
{
    QList<plat::Toolbar::Item> items;
    if (plat::Device::current().keyboard > 0) // elsewhere return and escape do the same
        items = {{}, {plat::Bundle::text("Done"), [&field] { field.leave(); }, true}};
    if (m_searchRow->column && m_searchRow->column->order() == LookupOrder)
        items.prepend({plat::Bundle::text("Popup"), [this, index] { openPopup(index); }});
    if (items.isEmpty())
        return;
    auto bar = std::make_unique<plat::Toolbar>(QRectF(), true);
    bar->setItems(items);
    field.setBar(std::move(bar));
}

// The dialog lies above the form, like a drawer.
void SearchRowView::moveViewPostion(const plat::View &field)
{
    FormController *form = m_callbackAtom ? m_callbackAtom->getUIViewController() : nullptr;
    if (!form || m_userInterfaceIdiom != 0)
        return;
    const double bottom = field.map(field.bounds().bottomLeft(), parentView()).y();
    // The form leaves the height of the status bar free above the keyboard; here stands a toolbar.
    form->moveViewPositionForSlidingView(bottom + ToolbarHeight - SystemLib::statusBarHeight(),
                                         m_callbackAtom->getDocument()->getKeyBoardHeight());
}

void SearchRowView::restoreViewPostion()
{
    if (FormController *form = m_callbackAtom ? m_callbackAtom->getUIViewController() : nullptr)
        form->restoreViewPosition();
}

void SearchRowView::openPopup(int index)
{
    plat::TextBox::leaveAll(this);
    const QPointer<SearchRowView> self = this;
    const auto record = std::dynamic_pointer_cast<PopAttrib>(m_searchRow->pAttrib);
    auto popup = std::make_unique<PopupAtomView>(PopupAtomView::getDialogViewDefaultRect());
    popup->setDelegate(this);
    popup->setPopAttrib(record);
    if (!record || !m_callbackAtom ||
        !(record->Kind() == 0 ? popup->loadDataDB(*m_callbackAtom) : popup->loadDataMemory())) {
        VxAlertView::showSimpleAlertViewWithTitle(plat::Bundle::text("No Data for Work"), "", plat::Bundle::text("OK"));
    } else if (self && parentView()) { // the form may have closed while the query ran
        m_nPopupUnit = index;
        m_pPopup = popup.get();
        showOnTop(popup.release());
    }
}
