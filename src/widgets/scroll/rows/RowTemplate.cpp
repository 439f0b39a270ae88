#include "widgets/scroll/rows/RowTemplate.h"

#include "engine/document/page/AtomList.h"
#include "engine/roles/RecordFile.h"
#include "engine/widget/bases/Bindatom.h"
#include "engine/widget/bases/Look.h"
#include "widgets/input/choice/Check.h"
#include "widgets/input/choice/CheckAttrib.h"
#include "widgets/input/choice/Radio.h"
#include "widgets/input/choice/RadioAttrib.h"
#include "widgets/input/text/Input.h"
#include "widgets/input/text/LabelNum.h"
#include "widgets/scroll/rows/RowBuffer.h"

#include <algorithm>

namespace {

// In a damaged form widgets are bound to each other: `opened` holds those whose widgets were taken.
void addLeaves(const QList<CAtom *> &atoms, QList<CAtom *> &leaves, QSet<const CAtom *> &opened)
{
    for (CAtom *atom : atoms) {
        auto *owner = dynamic_cast<Bindatom *>(atom);
        if (!owner) {
            leaves << atom;
        } else if (!opened.contains(owner)) {
            opened.insert(owner);
            if (owner->getBindedAtom().isEmpty())
                owner->entWineBindatom(true);
            addLeaves(owner->getBindedAtom().atoms(), leaves, opened);
        }
    }
}

std::shared_ptr<CAtom> copyAtomX(CAtom &scroll, const CAtom &original)
{
    const std::shared_ptr<CAtom> copy = original.getAttrib() ? newOfSameClass(original) : nullptr;
    if (!copy)
        return nullptr;
    copy->setAtomtoPatchOccur(original.isBindedPopup() ? original.getAtomtoPatchOccur() : &scroll);
    copy->copy(&original, CopyOption::ForRow);
    return copy;
}

// A radio button belongs to the last one in front of it that starts a group; those before the first start to the last.
void copyRadioAtom(const RowTemplate::Widgets &widgets)
{
    QList<Radio *> radios;
    for (const std::shared_ptr<CAtom> &widget : widgets) {
        if (isExactly<Radio>(widget.get()))
            radios << static_cast<Radio *>(widget.get());
    }
    std::ranges::stable_sort(radios, {}, &CAtom::getOrder);

    QList<CAtom *> early;
    QList<QList<CAtom *>> groups;
    for (Radio *radio : radios) {
        if (radio->isGroup()) {
            groups.emplace_back();
            radio->setIsCheckedStatus(!radio->isNotDefaultValue());
        }
        (groups.isEmpty() ? early : groups.last()) << radio;
    }
    for (qsizetype i = 0; i < groups.size(); ++i) {
        for (CAtom *radio : groups[i]) {
            radio->asRadioMember()->setGroupName(QStringLiteral("GroupScroll%1").arg(i + 1));
            radio->asRadioMember()->setGroupList(groups[i]);
        }
    }
    if (!early.isEmpty())
        radios.last()->addGroupList(early);
}

RowTemplate::Widgets copyAtom(CAtom &scroll, const QList<CAtom *> &originals)
{
    RowTemplate::Widgets copies;
    for (const CAtom *original : originals) {
        if (std::shared_ptr<CAtom> copy = copyAtomX(scroll, *original))
            copies.push_back(std::move(copy));
    }
    copyRadioAtom(copies);
    return copies;
}

QString defaultTextOf(const CAtom &widget)
{
    if (const auto *check = dynamic_cast<const Check *>(&widget) ? widget.getAttrib<CheckAttrib>() : nullptr)
        return check->getDispType().section(u'$', 0, 0);
    const auto *radio = dynamic_cast<const Radio *>(&widget) ? widget.getAttrib<RadioAttrib>() : nullptr;
    return radio && radio->isGroup() && !radio->isNotDefaultValue() ? radio->getDispType() : "";
}

} // namespace

QList<CAtom *> RowTemplate::makeComponentAtom(const QList<CAtom *> &atoms, Order order)
{
    QList<CAtom *> leaves;
    QSet<const CAtom *> opened;
    addLeaves(atoms, leaves, opened);
    if (order == AsListed)
        return leaves;
    QMap<int, CAtom *> numbered; // of two widgets with one number the later counts
    for (CAtom *leaf : leaves)
        numbered[leaf->getOrder()] = leaf;
    return numbered.values();
}

void RowTemplate::build(CAtom &scroll, const AtomList &designed, Order order)
{
    *this = RowTemplate();
    QList<CAtom *> originals = designed.atoms();
    originals.removeIf([](CAtom *atom) { return atom->asRowScroll() != nullptr; }); // rows hold no scrolls
    const QList<CAtom *> designedLeaves = makeComponentAtom(originals, order);      // popups find their widgets
    m_copies = copyAtom(scroll, originals);
    QList<CAtom *> copies;
    for (const std::shared_ptr<CAtom> &copy : m_copies)
        copies << copy.get();
    for (CAtom *leaf : makeComponentAtom(copies, order)) {
        if (leaf->getAttrib())
            addColumn(*leaf);
    }
    // Formulas and scripts find the designed widgets by name, and reach the cells through them.
    for (CAtom *leaf : designedLeaves) {
        const auto column = std::ranges::find(m_columns, leaf->sharedAttrib(), &Column::record);
        if (column != m_columns.end())
            leaf->setScrollIndex(column->widget->getScrollIndex());
    }
}

void RowTemplate::addColumn(CAtom &widget)
{
    const auto *field = widget.getAttrib<InputScndAttrib>();
    const Column &column = m_columns.emplace_back(Column{.widget = shared(&widget),
                                                         .record = widget.sharedAttrib(),
                                                         .rect = widget.getOriginalRectangleForBoundsStatus(),
                                                         .prefix = field ? field->getDefaultString() : "",
                                                         .defaultText = defaultTextOf(widget),
                                                         .isInput = dynamic_cast<Input *>(&widget) != nullptr,
                                                         .isDrawn = dynamic_cast<Look *>(&widget) != nullptr,
                                                         .isField = field != nullptr});
    widget.setScrollIndex(count());
    const QString name = widget.getProperVar();
    if (name.isEmpty())
        return;
    if (!m_names.contains(name))
        m_names.insert(name, count());
    if (!column.isDrawn && !m_valueNames.contains(name))
        m_valueNames.insert(name, count());
}

const RowTemplate::Column *RowTemplate::at(int column) const
{
    return column >= 1 && column <= count() ? &m_columns[size_t(column - 1)] : nullptr;
}

QList<CAtom *> RowTemplate::widgets() const
{
    QList<CAtom *> all;
    for (const Column &column : m_columns)
        all << column.widget.get();
    return all;
}

bool RowTemplate::dbConnectAtom(int column) const
{
    const Column *found = at(column);
    const auto *field = found ? dynamic_cast<const InputScndAttrib *>(found->record.get()) : nullptr;
    if (!field || dynamic_cast<const LabelNum *>(found->widget.get()) || field->getTableName(false).isEmpty())
        return false;
    return field->isSaveField() || dynamic_cast<const RadioAttrib *>(field);
}

QList<int> RowTemplate::requiredColumns() const
{
    QList<int> required;
    for (int column = 1; column <= count(); ++column) {
        const auto *field = dynamic_cast<const InputScndAttrib *>(at(column)->record.get());
        if (field && field->isSureInputScroll())
            required << column;
    }
    return required;
}

// The file of a stored row may just not be loaded, so only its user can take it away.
bool RowTemplate::hasValue(const ScrollRow &row, int column) const
{
    const bool isFile =
        dynamic_cast<const RecordFileOwner *>(at(column)->widget.get()) && !at(column)->record->isCharType();
    return row.hasValue(column) || (isFile && row.real.isLoaded() && !row.extrasAt(column).isDeleted);
}

RowTemplate::Widgets RowTemplate::copyRow(CAtom &scroll) const
{
    const Widgets copies = copyAtom(scroll, widgets());
    for (size_t i = 0; i < copies.size(); ++i) {
        copies[i]->setScrollIndex(int(i) + 1);
        bind(*copies[i], 0, nullptr); // the column's widget may stand for some row at present
    }
    return copies;
}

void RowTemplate::bind(CAtom &widget, int row, const ScrollRow *values) const
{
    const Column *column = at(widget.getScrollIndex());
    if (!column)
        return;
    const CellExtras *own = values ? &values->extrasAt(widget.getScrollIndex()) : nullptr;
    const VxRectangle &rect = own && own->rect ? *own->rect : column->rect;
    widget.setRowIndex(row);
    widget.setAttrib(own && own->record ? own->record : column->record);
    widget.setOriginalRectangleForBoundsStatus(rect);
    widget.setRectangleForBoundsStatus(rect);
}
