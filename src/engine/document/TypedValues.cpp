#include "engine/document/TypedValues.h"

#include "engine/data/DBMaster.h"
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
        if (rows.getSaveFlag(row) != u'I') // new, with input
            continue;
        for (const CAtom *atom : rows.getScrollBindedAtom()) {
            if (!atom->isDBIO() || atom->isLoadField())
                continue;
            const QString name = atom->getProperVar();
            const int column = rows.findColumn(name) + 1;
            const bool holdsFile = dynamic_cast<const RecordFileOwner *>(atom) || isA(atom, AtomKind::Picture);
            const QByteArray file = holdsFile ? rows.getImageData(row, column, name, "") : QByteArray();
            m_cells.append({&list, row, name, rows.getData(row, name, false), file, rows.cellNotes(row, column)});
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
    for (const Cell &cell : isFound ? QList<Cell>() : m_cells) {
        RowScroll &rows = *cell.list->asRowScroll();
        const int column = rows.findColumn(cell.name) + 1;
        rows.addScrollRow(cell.row);
        rows.setContentString(cell.text, cell.name, cell.row);
        if (!cell.file.isEmpty() && cell.text.isEmpty())
            rows.setImageData(cell.file, cell.row, column, false);
        else if (!cell.file.isEmpty()) // the text stands for it
            rows.setImageDataForScanCharType(cell.file, cell.name, cell.row);
        rows.setCellNotes(cell.notes, cell.row, column);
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
