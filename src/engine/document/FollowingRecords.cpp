#include "engine/document/FollowingRecords.h"

#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/RecordState.h"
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

#include <QSet>

#include <algorithm>

namespace {

bool hasText(const CAtom *atom)
{
    return !atom->getContentString(false).isEmpty();
}

// Dates and choices show something by themselves. A file may stand in its widget alone.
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

// Of a record those outside lists, on whatever page.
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

const CAtom *FollowingRecords::firstKey() const
{
    for (const MultiList &record : m_pForm ? m_pForm->searchLoadFieldArray() : std::vector<MultiList>()) {
        if (!record.getAt(0)->getScrollAtom())
            return record.getAt(0);
    }
    return nullptr;
}

// The widgets from which the key has its value: itself, and what its formula reads, through variables and further keys up
// to a field of another record.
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
    return std::ranges::any_of(sourcesOf(record), [first](const CAtom *source) {
        return first && source->isLoadField() && source->getTableIndex() == first->getTableIndex();
    });
}

bool FollowingRecords::contains(const MultiList &record) const
{
    const int table = record.getAt(0)->getTableIndex();
    return isFurtherKey(*record.getAt(0)) && std::ranges::any_of(sourcesOf(record), [table](const CAtom *source) {
               return !isVariable(source) && source->getTableIndex() != table;
           });
}

bool FollowingRecords::isFurtherKey(const CAtom &field) const
{
    const CAtom *first = field.isLoadField() && !field.getScrollAtom() ? firstKey() : nullptr;
    return first && field.getTableIndex() != first->getTableIndex();
}

// Without key, or when it has not come.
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
        return key->getInsertMode() == int(SqlKind::Insert) && NewRecord::hasFoundNumber(*key);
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
    const auto hasKey = [](LightDMTView *page) { return !page->searchLoadField().isEmpty(); };
    const auto first = std::ranges::find_if(pages, &LightDMTView::hasRecord);
    if (first != pages.end() && std::any_of(pages.begin(), first, hasKey))
        std::rotate(pages.begin(), first, first + 1);
    return pages;
}

// Each behind those that its key reads.
std::vector<MultiList> FollowingRecords::inOrder() const
{
    std::vector<MultiList> waiting, ordered;
    for (const auto &page : m_pForm->getViewList()) {
        const std::vector<MultiList> records = page->searchLoadFieldArray();
        std::ranges::copy_if(records, std::back_inserter(waiting), [this](const auto &each) { return contains(each); });
    }
    const auto isReady = [&](const MultiList &record) {
        const QList<CAtom *> sources = sourcesOf(record);
        return std::ranges::none_of(waiting, [&](const MultiList &other) {
            const int table = other.getAt(0)->getTableIndex();
            return table != record.getAt(0)->getTableIndex() && std::ranges::any_of(sources, [table](const CAtom *each) {
                       return !isVariable(each) && each->getTableIndex() == table;
                   });
        });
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
    // The order is made anew each time: the events of one record may take widgets of the next away.
    std::vector<MultiList> records = inOrder();
    for (size_t i = 0; i < records.size(); ++i, records = inOrder()) {
        const MultiList record = records[i];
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
    const bool showsInput = !hasMoved && key->getInsertMode() == int(SqlKind::Insert);
    if (!showsInput)
        m_pForm->getFirstView()->emptyAtomList(&fields, 0);
    int result = 0;
    if (std::ranges::any_of(record, hasText)) {
        key->occurEvent(RequestCause::Lookup);
        result = key->loadRecord(RecordOperation::Load, m_pForm->appSetting());
    }
    key->setInsertMode(result);
    fields.forEach([&](CAtom *atom) {
        atom->refresh();
        if (!showsInput || result == 1 || atom->isLoadField()) // else it would drop what the user has put in
            atom->loadEnding();
        if (!atom->hasLeft())
            atom->onRunOperate(param);
    });
    fields.forEach([&](const CAtom *atom) { loadLists(*atom, hasMoved); });
    return result;
}

// New rows stay when the field's new value has none.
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
            const int result = isNamed ? atom->loadRecord(RecordOperation::Follow, m_pForm->appSetting()) : 0;
            const bool showsOther = (!isNamed || result == RecordState::Unread) && (hasMoved || hasRows(*rows, "UC"));
            if (showsOther)
                atom->clearContent(true, false);
            atom->setInsertMode(result);
        });
    }
}

int FollowingRecords::follow(const CAtom &field) const
{
    for (const auto &page : m_pForm->getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            if (record.contains(&field) && isFurtherKey(field))
                return loadRecord(record, false, FormulaRun::LoadedAlone);
        }
    }
    loadLists(field);
    return 1;
}

void FollowingRecords::beginInsert() const
{
    QSet<int> others;
    for (const auto &page : m_pForm->getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            RowScroll *rows = record.getAt(0)->getRowScroll();
            const bool isNew = hangsOnFirst(record);
            if (isNew && rows)
                rows->beginNextRecord();
            else if (!isNew && (rows ? rows->builtContent() > 0 : std::ranges::any_of(record, hasText)))
                others.insert(record.getAt(0)->getTableIndex());
        }
    }
    DBMaster &master = *m_pForm->getDBMaster();
    for (int table = 0; table < master.getSize(); ++table) {
        if (!others.contains(table))
            master.setInsertMode(int(SqlKind::Insert), table);
    }
}
