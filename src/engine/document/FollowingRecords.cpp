#include "engine/document/FollowingRecords.h"

#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/RecordState.h"
#include "engine/data/TableMaster.h"
#include "engine/document/FormRecords.h"
#include "engine/document/NewRecord.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/JobInfo.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/OperateList.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/formula/FormulaRun.h"

#include <algorithm>

namespace {

bool hasText(const CAtom *atom)
{
    return !atom->getContentString(false).isEmpty();
}

// The user has entered something. Dates and choices don't tell: they show something by themselves. A file may stand in
// its widget alone.
bool isTyped(const CAtom *atom)
{
    const bool isFile = dynamic_cast<const RecordFileOwner *>(atom);
    return !isOneOf(atom, {AtomKind::Check, AtomKind::Date, AtomKind::Radio}) &&
           (hasText(atom) || (isFile && !atom->isMissingInput()));
}

bool isVariable(const CAtom *atom)
{
    return atom->getDBInfo(DBInfo::Table).isEmpty();
}

// A list has hidden fields that repeat those of the record to which its rows belong.
QString repeatedName(const CAtom *relationField)
{
    return relationField->getOperate().remove(u'#');
}

bool hasRows(const RowScroll &rows, const QString &flags)
{
    for (int row = 0; row < rows.builtContent(); ++row) {
        if (const QString flag = rows.getSaveFlag(row); !flag.isEmpty() && flags.contains(flag))
            return true;
    }
    return false;
}

// The fields of a record outside lists, on all pages.
AtomList fieldsOf(const MultiList &record, const VudirERer &form)
{
    AtomList fields;
    for (const auto &page : form.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (atom->isDBIO() && !atom->getScrollAtom() && atom->getTableIndex() == record.getAt(0)->getTableIndex())
                fields.addTail(atom);
        }
    }
    return fields;
}

} // namespace

std::vector<MultiList> FollowingRecords::records() const
{
    std::vector<MultiList> records;
    for (const auto &page : m_pForm->getViewList())
        std::ranges::move(page->searchLoadFieldArray(), std::back_inserter(records));
    return records;
}

const CAtom *FollowingRecords::firstKey() const
{
    for (const MultiList &record : m_pForm ? m_pForm->searchLoadFieldArray() : std::vector<MultiList>()) {
        if (!record.getAt(0)->getScrollAtom())
            return record.getAt(0);
    }
    return nullptr;
}

// The widgets from which the key has its value: itself, and what its formula reads, through variables and further keys
// up to a field of another record.
QList<CAtom *> FollowingRecords::sourcesOf(const MultiList &record) const
{
    const AtomMap *names = record.getAt(0)->getProperVarMap(true);
    QList<CAtom *> sources = record.atoms();
    if (CAtom *list = record.getAt(0)->getScrollAtom()) {
        sources.clear();
        for (const CAtom *field : list->asRowScroll()->getRelationFieldsAtoms())
            sources.append(names ? names->lookup(repeatedName(field)) : nullptr);
        sources.removeAll(nullptr);
    }
    for (qsizetype i = 0; i < sources.size() && names; ++i) {
        if (!isVariable(sources[i]) && !isFurtherKey(*sources[i]))
            continue;
        for (const QString &name : OperateList::namesReadBy(*sources[i])) {
            CAtom *source = names->lookup(name);
            if (source && !source->getScrollAtom() && !sources.contains(source))
                sources.append(source);
        }
    }
    return sources;
}

bool FollowingRecords::hangsOnFirst(const MultiList &record) const
{
    const CAtom *first = firstKey();
    return first && std::ranges::any_of(sourcesOf(record), [first](const CAtom *source) {
               return source->isLoadField() && source->getTableIndex() == first->getTableIndex();
           });
}

QSet<int> FollowingRecords::tablesReadBy(const MultiList &record) const
{
    QSet<int> tables;
    for (const CAtom *source : sourcesOf(record)) {
        if (!isVariable(source))
            tables.insert(source->getTableIndex());
    }
    tables.remove(record.getAt(0)->getTableIndex());
    return tables;
}

bool FollowingRecords::contains(const MultiList &record) const
{
    return isFurtherKey(*record.getAt(0)) && !tablesReadBy(record).isEmpty();
}

bool FollowingRecords::isFurtherKey(const CAtom &field) const
{
    const CAtom *first = field.isLoadField() && !field.getScrollAtom() ? firstKey() : nullptr;
    return first && field.getTableIndex() != first->getTableIndex();
}

// Only a record without key, or one that has not come from the database, can be blank.
bool FollowingRecords::isBlank(const MultiList &record) const
{
    CAtom *key = record.getAt(0);
    const bool isUnread = key->getInsertMode() == RecordState::Unread;
    if (CAtom *list = key->getScrollAtom())
        return isUnread && !hasRows(*list->asRowScroll(), "IC");
    return isFurtherKey(*key) && (isUnread || std::ranges::none_of(record, hasText)) &&
           std::ranges::none_of(fieldsOf(record, *m_pForm),
                                [](const CAtom *field) { return !field->isLoadField() && isTyped(field); });
}

bool FollowingRecords::isReferredTo(const MultiList &record) const
{
    const auto isPlain = [](const CAtom *source) { return !isVariable(source) && !source->isLoadField(); };
    return !hangsOnFirst(record) && std::ranges::any_of(sourcesOf(record), isPlain);
}

bool FollowingRecords::hasNewNumber(const MultiList &record) const
{
    return std::ranges::any_of(sourcesOf(record), [](const CAtom *key) {
        return key->getInsertMode() == SqlKind::Insert && NewRecord::hasFoundNumber(*key) &&
               !key->getDBMaster()->getTable(key->getTableIndex())->isUncertain();
    });
}

bool FollowingRecords::isScrollList(const MultiList &record)
{
    return std::ranges::any_of(record, [](const CAtom *atom) {
        const CAtom *scroll = atom->getScrollAtom();
        const auto *attrib = atom->getAttrib<InputScndAttrib>();
        const bool isNumber = attrib && attrib->isAutoLoad();
        return scroll && !(isNumber && scroll->getAttrib() && scroll->getAttrib()->getTableName(false).isEmpty());
    });
}

std::vector<LightDMTView *> FollowingRecords::pages() const
{
    std::vector<LightDMTView *> pages;
    for (const auto &page : m_pForm->getViewList())
        pages.push_back(page.get());
    const auto first = std::ranges::find_if(pages, &LightDMTView::hasRecord);
    if (first != pages.end() && std::any_of(pages.begin(), first, std::mem_fn(&LightDMTView::hasKey)))
        std::rotate(pages.begin(), first, first + 1);
    return pages;
}

// Each record stands behind those that its key reads.
std::vector<MultiList> FollowingRecords::inOrder() const
{
    std::vector<MultiList> waiting = records(), ordered;
    std::erase_if(waiting, [this](const MultiList &record) { return !contains(record); });
    const auto isReady = [&](const MultiList &record) {
        const QSet<int> tables = tablesReadBy(record);
        return std::ranges::none_of(
            waiting, [&tables](const MultiList &other) { return tables.contains(other.getAt(0)->getTableIndex()); });
    };
    while (!waiting.empty()) {
        auto next = std::ranges::find_if(waiting, isReady);
        if (next == waiting.end()) // they read each other
            next = waiting.begin();
        ordered.push_back(*next);
        waiting.erase(next);
    }
    return ordered;
}

int FollowingRecords::load(const CAtom *typedKey, bool isOther) const
{
    int result = -1;
    for (const MultiList &record : inOrder()) {
        if (record.getAt(0)->hasLeft()) // during the events of another record
            continue;
        const bool isOnLastPage = record.getAt(0)->getInformation() == m_pForm->getViewList().back()->getInformation();
        record.forEach([&](CAtom *key) {
            if (!record.contains(typedKey) && !OperateList::namesReadBy(*key).isEmpty())
                FormulaRun::workOut(*key);
        });
        const int answer = loadRecord(record, isOther, FormulaRun::WithoutFields);
        if (isOnLastPage)
            result = answer;
    }
    return result;
}

int FollowingRecords::loadRecord(const MultiList &record, bool hasMoved, int param) const
{
    CAtom *key = record.getAt(0);
    const AtomList fields = fieldsOf(record, *m_pForm);
    const SqlKind mode = key->getInsertMode(); // one that has not come shows nothing else than what has been entered
    const bool showsInput = !hasMoved && (mode == SqlKind::Insert || mode == RecordState::Unread);
    if (!showsInput)
        m_pForm->getFirstView()->emptyAtomList(&fields, 0);
    int result = 0;
    if (std::ranges::any_of(record, hasText)) {
        key->occurEvent(RequestCause::Lookup);
        result = key->loadRecord(RecordOperation::Load);
    }
    key->setInsertMode(SqlKind(result));
    fields.forEach([&](CAtom *atom) {
        atom->refresh();
        if (!showsInput || result == 1 || atom->isLoadField()) // else loadEnding() would drop what the user has entered
            atom->loadEnding();
        if (!atom->hasLeft())
            atom->onRunOperate(param);
    });
    fields.forEach([&](const CAtom *atom) { loadLists(*atom, hasMoved); });
    return result;
}

// New rows stay when nothing is stored for the field's new value.
void FollowingRecords::loadLists(const CAtom &field, bool hasMoved) const
{
    const auto repeats = [&field](const CAtom *each) { return repeatedName(each) == field.getProperVar(); };
    for (const auto &page : m_pForm->getViewList()) {
        page->getAtomsWithEmbedded().forEach([&](CAtom *atom) {
            const RowScroll *rows = atom->asRowScroll();
            if (!rows || std::ranges::none_of(rows->getRelationFieldsAtoms(), repeats) ||
                (!hasMoved && !rows->hasOtherOwner()))
                return;
            const bool isNamed = hasText(&field);
            const auto mode = SqlKind(isNamed ? atom->loadRecord(RecordOperation::Follow) : 0);
            const bool showsOther = (!isNamed || mode == RecordState::Unread) && (hasMoved || hasRows(*rows, "UC"));
            if (showsOther)
                atom->clearContent(true, false);
            atom->setInsertMode(mode);
        });
    }
}

int FollowingRecords::follow(const CAtom &field) const
{
    for (const MultiList &record : isFurtherKey(field) ? records() : std::vector<MultiList>()) {
        if (record.contains(&field))
            return loadRecord(record, false, FormulaRun::LoadedAlone);
    }
    loadLists(field);
    return 1;
}

std::function<void()> FollowingRecords::beginInsert() const
{
    QSet<int> others;
    QList<std::function<void()>> listsBack;
    for (const MultiList &record : records()) {
        RowScroll *rows = record.getAt(0)->getRowScroll();
        const bool isNew = hangsOnFirst(record);
        if (isNew && rows)
            listsBack.append(rows->beginNextRecord());
        else if (!isNew && (rows ? rows->builtContent() > 0 : std::ranges::any_of(record, hasText)))
            others.insert(record.getAt(0)->getTableIndex());
    }
    DBMaster &master = *m_pForm->getDBMaster();
    const CAtom *key = firstKey();
    TableMaster *first = key ? master.getTable(key->getTableIndex()) : nullptr;
    const bool isStored = first && first->hasLoadedKey();
    QList<SqlKind> modes;
    for (int table = 0; table < master.getSize(); ++table) {
        modes.append(master.getInsertMode(table));
        if (!others.contains(table))
            master.setInsertMode(SqlKind::Insert, table);
    }
    return [=, &master, form = m_pForm] {
        if (!isStored || first->record().mode() != SqlKind::Insert || first->record().isUncertain())
            return;                 // the copy may be stored
        first->restoreKey();        // the copy may have got a number
        if (!first->hasLoadedKey()) // a script has emptied the form
            return;
        for (int table = 0; table < modes.size(); ++table)
            master.setInsertMode(modes[table], table);
        for (const auto &back : listsBack)
            back();
        for (const MultiList &keys : form->searchLoadFieldArray())
            keys.forEach([](CAtom *each) { each->refresh(); });
        form->records().refuseCopy();
    };
}
