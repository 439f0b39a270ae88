#include "engine/document/TypedValues.h"

#include "engine/data/DBMaster.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/EnteredFile.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"

namespace {

// Files stand in their widgets.
bool isTextField(const CAtom *atom)
{
    return atom->isDBIO() && !atom->isLoadField() && !dynamic_cast<const RecordFileOwner *>(atom);
}

// What the user enters for formulas and scripts alone.
bool isPlainInput(const CAtom *atom)
{
    return isOneOf(atom, {AtomKind::Check, AtomKind::Combo, AtomKind::Date, AtomKind::Input, AtomKind::InputSpinner,
                          AtomKind::Radio}) &&
           !atom->isDBIO() && !atom->getScrollAtom() && atom->getOperate().isEmpty() && atom->getAttrib() &&
           !atom->getAttrib()->isReadOnly();
}

bool isNew(const CAtom &field)
{
    return field.getInsertMode() == int(SqlKind::Insert);
}

QString keyOf(const CAtom &field)
{
    const TableMaster *table = field.getDBMaster()->getTable(field.getTableIndex());
    return table ? table->getKeyFilter(DataSourceInfo::Sqlite) : "";
}

} // namespace

TypedValues::TypedValues(VudirERer &document, const CAtom &key) : m_document(document), m_key(key)
{
    for (const CAtom *atom : newFields())
        m_fields[atom->getFieldIndex()] = document.getDBMaster()->getFieldValue(atom->getFieldIndex(), true);
    for (const auto &page : document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (isPlainInput(atom))
                m_unstored[atom] = atom->getContentString(false);
            auto *file = dynamic_cast<EnteredFile *>(atom);
            if (file && !atom->getScrollAtom() && isNew(*atom) && !atom->isMissingInput())
                m_files[atom] = file->keepFile();
            const int field = atom->getFieldIndex();
            if (!isTextField(atom) || atom->getScrollAtom() || isNew(*atom) ||
                document.getDBMaster()->isAsStored(field))
                continue;
            m_changes[field] = document.getDBMaster()->getFieldValue(field, true);
            m_keys[atom->getTableIndex()] = keyOf(*atom);
        }
    }
    for (CAtom *atom : *document.getOrderAtom()) {
        if (atom->asRowScroll())
            readRows(*atom);
    }
}

void TypedValues::readRows(CAtom &list)
{
    RowScroll &rows = *list.asRowScroll();
    for (int row = 0; row < rows.builtContent(); ++row) {
        const QString flag = rows.getSaveFlag(row);
        const bool isChanged = flag == u'C' && !rows.hasOtherOwner();
        if (flag != u'I' && !isChanged) // new, with input
            continue;
        const QString serial = isChanged ? rows.getContentScrollIndex(row) : "";
        for (const CAtom *atom : rows.getScrollBindedAtom()) {
            if (!atom->isDBIO() || atom->isLoadField())
                continue;
            const QString name = atom->getProperVar();
            const int column = rows.findColumn(name) + 1;
            const bool holdsFile = dynamic_cast<const RecordFileOwner *>(atom) || isA(atom, AtomKind::Picture);
            const QByteArray file = holdsFile ? rows.getImageData(row, column, name, "") : QByteArray();
            m_cells.append(
                {&list, row, serial, name, rows.getData(row, name, false), file, rows.cellNotes(row, column)});
        }
    }
}

// Of a record that is not stored yet.
QList<CAtom *> TypedValues::newFields() const
{
    QList<CAtom *> fields;
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (isTextField(atom) && !atom->getScrollAtom() && isNew(*atom))
                fields.append(atom);
        }
    }
    return fields;
}

void TypedValues::restore() const
{
    const bool isFound = !isNew(m_key);
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (!isFound && m_unstored.contains(atom))
                atom->setContentString(m_unstored[atom], false);
        }
    }
    for (const auto &[atom, putBack] : m_files.asKeyValueRange()) { // before the texts that name them
        if (isNew(*atom))
            putBack();
    }
    restoreFields();
}

void TypedValues::restoreFollowing() const
{
    if (!isNew(m_key))
        return;
    restoreChanges();
    restoreRows();
}

void TypedValues::restoreRows() const
{
    const Cell *before = nullptr;
    int row = -1;
    for (const Cell &cell : m_cells) {
        RowScroll &rows = *cell.list->asRowScroll();
        if (!before || before->list != cell.list || before->row != cell.row)
            row = placeOf(cell, rows);
        before = &cell;
        if (row < 0)
            continue;
        const int column = rows.findColumn(cell.name) + 1;
        rows.addScrollRow(row);
        rows.setContentString(cell.text, cell.name, row);
        if (!cell.file.isEmpty() && cell.text.isEmpty())
            rows.setImageData(cell.file, row, column, false);
        else if (!cell.file.isEmpty()) // the text stands for it
            rows.setImageDataForScanCharType(cell.file, cell.name, row);
        rows.setCellNotes(cell.notes, row, column);
    }
}

// A list may show the rows of a stored record, such as the phones of a customer. New ones come behind them.
int TypedValues::placeOf(const Cell &cell, const RowScroll &rows)
{
    if (cell.serial.isEmpty()) {
        int row = cell.row;
        while (QStringList({"U", "C", "I"}).contains(rows.getSaveFlag(row)))
            ++row;
        return row;
    }
    for (int row = 0; row < rows.builtContent(); ++row) {
        if (rows.getSaveFlag(row) == u'U' && rows.getContentScrollIndex(row) == cell.serial)
            return row;
    }
    return -1;
}

void TypedValues::restoreChanges() const
{
    DBMaster &master = *m_document.getDBMaster();
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([&](CAtom *atom) {
            const int field = atom->getFieldIndex();
            if (atom->getScrollAtom() || !m_changes.contains(field) ||
                master.getFieldValue(field, true) == m_changes[field] || isNew(*atom) ||
                keyOf(*atom) != m_keys[atom->getTableIndex()])
                return;
            const CAtom::Stay stay(atom);
            master.setFieldValue(m_changes[field], field);
            atom->refresh();
            if (!atom->hasLeft())
                atom->onRunOperate();
        });
    }
}

// Also of a second record that is new, beside the one that was found.
void TypedValues::restoreFields() const
{
    DBMaster &master = *m_document.getDBMaster();
    for (CAtom *atom : newFields()) {
        const int field = atom->getFieldIndex();
        const QString text = m_fields.value(field);
        // What has a default shows that again, and formulas have worked with the key.
        const bool isOpen = atom->getOperate().isEmpty() || master.getFieldValue(field, false).isEmpty();
        if (isOpen && !text.isEmpty())
            master.setFieldValue(text, field);
        atom->refresh();
    }
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (atom->isBindPopup() && !atom->isScrollBinded())
                atom->loadEnding(); // shows again what belongs to such a value
        }
    }
}
