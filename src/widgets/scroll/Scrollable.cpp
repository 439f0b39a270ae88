/*
 * Runs a scroll whose rows repeat a set of bound widgets. prepareRows() fills the row buffer and
 * builds the columns once; clearContent() starts the buffer afresh, while addScrollRow() and
 * deleteRowWithIndex() change it and reload the view. m_rows holds the rows, m_columns the
 * widgets, and m_nBuiltContent says how many rows from the start are in use. The view from
 * layout() may be missing, so it is tested before use. Widgets are bound to a row by
 * widgetOfCell() before they are handed out.
 */
#include "widgets/scroll/Scrollable.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/archive/CArchiveX.h"
#include "platform/controls/TextBox.h"
#include "widgets/input/choice/ComboAttrib.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/view/RowLayout.h"

Scrollable::~Scrollable()
{
    if (!m_objDoc)
        return;
    for (CAtom *field : m_poaRelationFieldsAtoms.all<CAtom>())
        m_objDoc->forgetAtom(field); // also fields that never came to know the form
}

ScrollAttrib *Scrollable::record() const
{
    return getAttrib<ScrollAttrib>();
}

RowLayout *Scrollable::layout() const
{
    return control<RowLayout>();
}

// Start and end

void Scrollable::serialize(CArchiveX &archive)
{
    Virtual::serialize(archive);
    // Read and dropped, to bring the archive to the value that follows.
    archive.toInt();
    if (archive.getVersion("__CAtom") > 103)
        m_poaRelationFieldsAtoms.serialize(archive);
}

void Scrollable::setRunmode()
{
    prepareRows();
    initControl();
}

void Scrollable::prepareRows()
{
    // The flag is set before the work, so a repeated or nested call returns at once.
    if (std::exchange(m_bIsPrepared, true))
        return;
    makeDataBuffer(-1);
    m_columns.build(*this, getBindedAtom(), columnOrder());
}

bool Scrollable::clearContent(bool, bool)
{
    // Input has to end while the rows it belongs to still exist.
    endEdit();
    startRows();
    m_nBuiltContent = 0;
    reloadData();
    // Runs later, when the caller has had the chance to fill the scroll again. If it did,
    // m_nBuiltContent is no longer 0 and the view keeps its place.
    const auto showStart = [this] {
        if (m_nBuiltContent == 0 && layout()) // the scroll has not been filled again
            layout()->showRow(m_nPageStart = 0);
    };
    m_calls.after(0, showStart, "start");
    return true;
}

void Scrollable::startRows()
{
    m_images.cancelAll();
    m_owner.clear();
    m_bIsPartial = false;
    m_unseenParts.clear();
    for (const CAtom *widget : m_columns.widgets()) {
        if (auto *choices = widget->getAttrib<ComboAttrib>())
            choices->listChanges();
    }
    // The old rows are held until the new ones exist, because the records of their cells move over
    // by row number. With 12 old and 10 new rows, the first 10 hand theirs on.
    const std::vector<ScrollRow> before = m_rows.takeAll();
    makeDataBuffer(-1);
    for (int row = 0; row < qMin(m_rows.size(), int(before.size())); ++row) {
        for (const auto &[column, cell] : before[size_t(row)].extras.asKeyValueRange()) {
            if (cell.record)
                m_rows.at(row)->extras[column].record = cell.record;
        }
    }
}

void Scrollable::closeAtom()
{
    m_images.cancelAll();
}

// Relation fields

void Scrollable::initScrollRelationInfo()
{
    const ScrollAttrib *attrib = record();
    if (!attrib)
        return;
    const int leaves = int(RowTemplate::makeComponentAtom(getBindedAtom().atoms(), columnOrder()).size());
    // Four leaves give 5 here and a scroll index of 6 below; without bound widgets the index is 1.
    // The relation fields all share that index.
    const int bindAtomCount = getBindedAtom().isEmpty() ? 0 : leaves + 1;
    for (CAtom *field : getRelationFieldsAtoms()) {
        auto *fieldRecord = field->getAttrib<InputScndAttrib>();
        const CAtom *source = fieldRecord ? getRelationAtom(*field) : nullptr;
        // A field whose formula names no widget, or one without a record, keeps its own settings.
        if (!source || !source->getAttrib())
            continue;
        const auto *sourceRecord = source->getAttrib<InputScndAttrib>();
        const qsizetype prefixLength = sourceRecord ? sourceRecord->getDefaultString().size() : 0;
        fieldRecord->setTableName(attrib->getTableName(false), true);
        fieldRecord->setFieldName(source->getAttrib()->getFieldName(), true);
        // The default string of the source counts as part of the value: a length of 10 with a
        // default of 3 characters makes 13.
        fieldRecord->setFieldLen(int(source->getAttrib()->getFieldLen() + prefixLength));
        fieldRecord->setDBIndex(attrib->getDBIndex());
        field->setDocument(m_objDoc);
        field->setAtomtoPatchOccur(this);
        field->setScrollIndex(bindAtomCount + 1);
        field->setGDIManager(getGDIManager());
        field->joinOrder();
        field->setInformation(m_pInformation);
    }
}

QList<CAtom *> Scrollable::getRelationFieldsAtoms() const
{
    const std::vector<CAtom *> fields = m_poaRelationFieldsAtoms.all<CAtom>();
    return {fields.begin(), fields.end()};
}

QList<CAtom *> Scrollable::getLoadFieldAtomListAtScrollBinded() const
{
    QList<CAtom *> keys = m_columns.widgets();
    keys.prepend(const_cast<Scrollable *>(this));
    // Filters the scroll and its widgets only; the relation fields are appended below without this
    // test.
    keys.removeIf([](const CAtom *atom) { return !atom->isLoadField(); });
    return keys + getRelationFieldsAtoms();
}

QString Scrollable::getRelationFieldValue(CAtom *atom) const
{
    const CAtom *source = atom ? getRelationAtom(*atom) : nullptr;
    return source ? source->getContentString(true) : "";
}

QStringList Scrollable::ownerKey() const
{
    QStringList key;
    // A field without a source adds an empty string, so each value keeps the position of its
    // field.
    for (CAtom *field : getRelationFieldsAtoms())
        key.append(getRelationFieldValue(field));
    return key;
}

// The widget that the field's formula names: "#CODE".
CAtom *Scrollable::getRelationAtom(const CAtom &field) const
{
    const QString formula = field.getOperate();
    const QString name = formula.startsWith(u'#') ? formula.sliced(1) : formula;
    // An empty name must not match a widget that has no name itself.
    if (name.isEmpty())
        return nullptr;
    for (CAtom *atom : getAllAtomList()) {
        if (atom->getProperVar() == name)
            return atom;
    }
    return nullptr;
}

// The widgets of the rows

int Scrollable::findColumn(const QString &properVar) const
{
    return properVar == getProperVar() ? -1 : m_columns.valueColumnOf(properVar) - 1;
}

CAtom *Scrollable::findAtom(const QString &properVar, int row)
{
    return widgetOfCell(row, m_columns.columnOf(properVar));
}

CAtom *Scrollable::findAtomInScrollTableAtomList(const QString &properVar, int row)
{
    // Answers only for a row that has an item on show, whereas findAtom() also serves the others.
    return layout() && layout()->shownItem(row) ? findAtom(properVar, row) : nullptr;
}

CAtom *Scrollable::widgetOfCell(int row, int column)
{
    if (row < 0 || !m_columns.at(column))
        return nullptr;
    const RowItem *item = layout() ? layout()->shownItem(row) : nullptr;
    // A shown row has widgets of its own. Other rows share the column's single widget, which is
    // bound to the row asked for, so the result is good only until the next such call for another
    // row.
    CAtom *widget = item ? item->widgetAt(column) : m_columns.at(column)->widget.get();
    if (widget)
        m_columns.bind(*widget, row, m_rows.at(row));
    return widget;
}

// The rows

int Scrollable::getRealRowCount() const
{
    // The qualified call passes by the override in MatrixScroll. A page of 5 gives 6, and the
    // limit is applied before the 1 is added, so a huge stored count cannot overflow.
    return qMin(Scrollable::getPageRowCount(), ScrollAttrib::MaxRows) + 1; // a matrix answers scripts with its items
}

int Scrollable::getPageRowCount() const
{
    return record() ? record()->pageRow() : 0;
}

int Scrollable::getColumnCount() const
{
    return record() ? record()->getColumnCount() : 0;
}

bool Scrollable::isExpandScroll() const
{
    return record() && record()->ExpandScroll();
}

QString Scrollable::getSaveFlag(int row) const
{
    const ScrollRow *found = m_rows.at(row);
    return found ? QString(QLatin1Char(found->real.letter)) : "";
}

int Scrollable::wantedRows() const
{
    // Ten lines of 3 items make 30 rows. ScrollAttrib keeps this product within MaxRows, so it
    // fits an int.
    return record() ? record()->allRow() * record()->allColumn() : 0;
}

// Works in two ways: a row from 0 up gets one new row inserted at that place, while -1 fills the
// buffer up to bufferRows(). In the second case false means that nothing was added.
bool Scrollable::makeDataBuffer(int row)
{
    if (!record())
        return false;
    const int wanted = bufferRows();
    if (row >= 0 && row <= wanted)
        m_rows.insert(row, row + 1);
    if (row != -1)
        return true;
    if (m_rows.size() >= wanted || record()->pageRow() < 1)
        return false;
    // Counts on from the last serial and not from the size: after serial 7 with 10 wanted it adds
    // 8, 9 and 10. The lowest serial it gives is 1.
    for (int serial = qMax(m_rows.getLastSerialNumber(), 0); serial < wanted;)
        m_rows.insert(m_rows.size(), ++serial);
    return true;
}

void Scrollable::addScrollRow(int row)
{
    ScrollAttrib *attrib = record();
    if (!attrib)
        return;
    const int line = attrib->allColumn() == 0 ? 0 : row / attrib->allColumn();
    if (line >= attrib->allRow() && attrib->setAllRow(attrib->allRow() + 1))
        addMissingRows();
}

void Scrollable::addMissingRows()
{
    makeDataBuffer(-1);
    // Loaded rows may have taken the serials that makeDataBuffer() counts up to. Each line needs its rows all the same.
    for (qint64 serial = m_rows.getLastSerialNumber(); m_rows.size() < wantedRows();)
        m_rows.insert(m_rows.size(), ++serial);
    reloadData();
}

bool Scrollable::deleteRowWithIndex(int row)
{
    // Ending the input can change the rows, so the row is found again by its id rather than by its
    // old number.
    const qint64 id = m_rows.idAt(row);
    endEdit();
    row = m_rows.find(id);
    if (!record() || row < 0 || row >= m_nBuiltContent)
        return false;
    ScrollRow &leaving = *m_rows.at(row);
    // A row marked Prepared or Deleted keeps its place and only drops its records; another one is
    // removed.
    const bool leaves = leaving.shown.letter != RowFlag::Prepared && leaving.shown.letter != RowFlag::Deleted;
    if (leaves)
        m_rows.remove(row, m_saver.hasWritten(id));
    else
        leaving.dropRecords();
    m_rows.renumber(row, m_nBuiltContent, record()->updateSerialNum());
    // Taken before the count shrinks. With 5 built rows, and 9 in the buffer after the removal,
    // makeDataBuffer() is asked for a row at index 5 with serial 6, and 4 rows remain built.
    const int blankRow = qMin(m_nBuiltContent, m_rows.size());
    m_nBuiltContent = qMin(m_nBuiltContent - leaves, m_rows.size());
    makeDataBuffer(blankRow);
    reloadData();
    // Comes last, so that the formulas meet the rows in their new places.
    runFormulas(FormulaRun::OtherRows);
    return true;
}

// Both clearContent() and deleteRowWithIndex() call this before they touch the rows, so that open
// input does not end up in a row that has moved.
void Scrollable::endEdit()
{
    finishInput();
    if (plat::View *view = control())
        plat::TextBox::leaveAll(view);
    // The dialog of a selected widget would answer for the row that stands there next.
    CAtom *selected = m_objDoc ? m_objDoc->selectedAtom() : nullptr;
    // A selected widget that belongs to another scroll, or to none, keeps its selection.
    if (!selected || selected->getScrollAtom() != this)
        return;
    selected->resignAtom(nullptr);
}

void Scrollable::runFormulas(int param)
{
    for (CAtom *widget : getScrollBindedAtom())
        widget->onRunOperate(param);
}
