#include "engine/document/FollowingRecords.h"

#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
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

// The other tables whose fields the key's formula reads, if need be through variables of the form.
QSet<QString> tablesReadBy(const CAtom &key)
{
    QSet<QString> tables;
    const AtomMap *names = key.getProperVarMap(true);
    if (!names || !key.getAttrib() || key.getAttrib()->getOperateObArray().isEmpty())
        return tables;
    QList<const CAtom *> formulas{&key};
    for (qsizetype i = 0; i < formulas.size(); ++i) {
        for (const QString &name : OperateList::namesReadBy(*formulas[i])) {
            const CAtom *read = names->lookup(name);
            if (!read || read->getScrollAtom())
                continue;
            const QString table = read->getDBInfo(DBInfo::Table);
            if (!table.isEmpty())
                tables.insert(table);
            else if (!formulas.contains(read))
                formulas.append(read);
        }
    }
    tables.remove(key.getDBInfo(DBInfo::Table));
    return tables;
}

bool readsOtherRecord(const CAtom *key)
{
    return !tablesReadBy(*key).isEmpty();
}

// A list has hidden fields that repeat those of the record to which its rows belong.
QString repeatedName(const CAtom *relationField)
{
    return relationField->getOperate().remove(u'#');
}

bool hasOnlyNewRows(const RowScroll &rows)
{
    QString flags;
    for (int row = 0; row < rows.builtContent(); ++row)
        flags += rows.getSaveFlag(row);
    return flags.contains(u'I') && !flags.contains(u'U') && !flags.contains(u'C');
}

// "Save and next number" raises it.
bool isNumberOfForm(const CAtom *key)
{
    const auto *attrib = key->getAttrib<InputScndAttrib>();
    return attrib && attrib->isAutoInc() && !key->getScrollAtom();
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

bool FollowingRecords::contains(const MultiList &record) const
{
    return isFurtherKey(*record.getAt(0)) && std::ranges::any_of(record, readsOtherRecord);
}

bool FollowingRecords::isFurtherKey(const CAtom &field) const
{
    const CAtom *first = field.isLoadField() && !field.getScrollAtom() ? firstKey() : nullptr;
    return first && field.getTableIndex() != first->getTableIndex();
}

bool FollowingRecords::isBlank(const MultiList &record) const
{
    return isFurtherKey(*record.getAt(0)) && std::ranges::none_of(record, hasText) &&
           std::ranges::none_of(fieldsOf(record, *m_pForm), isTyped);
}

// By a field that is no key. What belongs to such a record is referred to with it.
bool FollowingRecords::isReferredTo(const MultiList &record) const
{
    const AtomMap *names = record.getAt(0)->getProperVarMap(true);
    if (!names)
        return false;
    QList<CAtom *> keys = record.atoms();
    if (CAtom *list = record.getAt(0)->getScrollAtom()) {
        keys.clear();
        bool hasPlainField = false;
        for (const CAtom *field : list->asRowScroll()->getRelationFieldsAtoms()) {
            CAtom *source = names->lookup(repeatedName(field));
            if (source && source->isLoadField())
                keys.append(source);
            else if (source && !source->getDBInfo(DBInfo::Table).isEmpty())
                hasPlainField = true;
        }
        if (keys.isEmpty())
            return hasPlainField;
    }
    for (qsizetype i = 0; i < keys.size(); ++i) {
        MultiList key;
        key.addTail(keys[i]);
        for (const QString &name : contains(key) ? OperateList::namesReadBy(*keys[i]) : QStringList()) {
            CAtom *read = names->lookup(name);
            const bool isVariable = read && read->getDBInfo(DBInfo::Table).isEmpty();
            if (read && !read->isLoadField() && !isVariable)
                return true;
            if (read && !keys.contains(read))
                keys.append(read);
        }
    }
    return false;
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

// All on which its key depends.
MultiList FollowingRecords::keysBehind(const MultiList &record) const
{
    MultiList read = record;
    const AtomMap *names = record.getAt(0)->getProperVarMap(true);
    if (!names)
        return read;
    if (CAtom *list = record.getAt(0)->getScrollAtom()) {
        read = {};
        for (const CAtom *field : list->asRowScroll()->getRelationFieldsAtoms()) {
            if (CAtom *source = names->lookup(repeatedName(field)))
                read.addTail(source);
        }
    }
    for (int i = 0; i < read.getSize(); ++i) {
        for (const QString &name : OperateList::namesReadBy(*read.getAt(i))) {
            if (CAtom *next = names->lookup(name); next && !read.contains(next))
                read.addTail(next);
        }
    }
    return read;
}

bool FollowingRecords::staysWithNextNumber(const MultiList &record) const
{
    if (isReferredTo(record))
        return true;
    const auto hasNumber = [](const MultiList &keys) { return std::ranges::any_of(keys, isNumberOfForm); };
    if (!m_pForm || std::ranges::none_of(m_pForm->searchLoadFieldArray(), hasNumber))
        return false;
    const MultiList read = keysBehind(record);
    return !read.isEmpty() && !hasNumber(read);
}

bool FollowingRecords::hasNewNumber(const MultiList &record) const
{
    return std::ranges::any_of(keysBehind(record), [](const CAtom *key) {
        return key->getInsertMode() == int(SqlKind::Insert) && NewRecord::hasFoundNumber(*key);
    });
}

// Each behind those that its key reads.
std::vector<MultiList> FollowingRecords::inOrder() const
{
    std::vector<MultiList> waiting, ordered;
    for (const auto &page : m_pForm->getViewList()) {
        const std::vector<MultiList> records = page->searchLoadFieldArray();
        std::ranges::copy_if(records, std::back_inserter(waiting), [this](const auto &each) { return contains(each); });
    }
    const auto isReady = [&waiting](const MultiList &record) {
        QSet<QString> tables;
        for (const CAtom *key : record)
            tables += tablesReadBy(*key);
        return std::ranges::none_of(
            waiting, [&](const MultiList &other) { return tables.contains(other.getAt(0)->getDBInfo(DBInfo::Table)); });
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
    for (size_t i = 0; i < inOrder().size(); ++i) {
        const MultiList record = inOrder()[i];
        const bool isOnLastPage = record.getAt(0)->getInformation() == m_pForm->getViewList().back()->getInformation();
        record.forEach([&](CAtom *key) {
            if (!record.contains(typedKey) && readsOtherRecord(key))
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
    int result = -1;
    if (std::ranges::any_of(record, hasText)) {
        key->occurEvent(RequestCause::Lookup);
        result = key->loadRecord(RecordOperation::Load, m_pForm->appSetting());
    }
    key->setInsertMode(result == 1 ? int(SqlKind::Update) : int(SqlKind::Insert));
    fields.forEach([&](CAtom *atom) {
        atom->refresh();
        if (!showsInput || result == 1 || atom->isLoadField()) // else it would drop what the user has put in
            atom->loadEnding();
        if (!atom->hasLeft())
            atom->onRunOperate(1, param);
    });
    fields.forEach([&](const CAtom *atom) { loadLists(*atom, hasMoved); });
    return result;
}

// Rows that are all new go with the new value, unless the form has moved to another record.
void FollowingRecords::loadLists(const CAtom &field, bool hasMoved) const
{
    const auto repeats = [&field](const CAtom *each) { return repeatedName(each) == field.getProperVar(); };
    for (const auto &page : m_pForm->getViewList()) {
        page->getAtomsWithEmbedded().forEach([&](CAtom *atom) {
            const RowScroll *rows = atom->asRowScroll();
            if (!rows || std::ranges::none_of(rows->getRelationFieldsAtoms(), repeats) ||
                (!hasMoved && !rows->hasOtherOwner()))
                return;
            if (!hasMoved && hasOnlyNewRows(*rows))
                return atom->setInsertMode(int(SqlKind::Update)); // they may come to others
            atom->clearContent(true, false);
            atom->setInsertMode(hasText(&field) ? atom->loadRecord(RecordOperation::Load, m_pForm->appSetting())
                                                : int(SqlKind::Insert));
        });
    }
}

int FollowingRecords::follow(const CAtom &field) const
{
    for (const auto &page : m_pForm->getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            if (record.contains(&field) && (isFurtherKey(field) || readsOtherRecord(&field)))
                return loadRecord(record, false, FormulaRun::LoadedAlone);
        }
    }
    loadLists(field);
    return 1;
}

void FollowingRecords::loadUnread() const
{
    const auto hasInput = [](const CAtom *atom) { return !atom->isLoadField() && isTyped(atom); };
    for (const auto &page : m_pForm->getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            const CAtom &key = *record.getAt(0);
            const TableMaster *table = m_pForm->getDBMaster()->getTable(key.getTableIndex());
            if (table && table->isUnread() && isFurtherKey(key) &&
                std::ranges::none_of(fieldsOf(record, *m_pForm), hasInput))
                loadRecord(record, false, FormulaRun::LoadedAlone);
        }
    }
}

// Of all records that show, on any page.
template <class Test> QSet<int> FollowingRecords::tablesOf(const Test &isMeant) const
{
    QSet<int> tables;
    for (const auto &page : m_pForm->getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            if (isMeant(record))
                tables.insert(record.getAt(0)->getTableIndex());
        }
    }
    return tables;
}

void FollowingRecords::beginInsert() const
{
    const auto stays = [this](const MultiList &record) { return isReferredTo(record) && !isBlank(record); };
    const QSet<int> stored = tablesOf(stays);
    DBMaster &master = *m_pForm->getDBMaster();
    for (int table = 0; table < master.getSize(); ++table) {
        if (!stored.contains(table))
            master.setInsertMode(int(SqlKind::Insert), table);
    }
}

void FollowingRecords::setStored() const
{
    const QSet<int> blank = tablesOf([this](const MultiList &record) { return isBlank(record); });
    DBMaster &master = *m_pForm->getDBMaster();
    for (int table = 0; table < master.getSize(); ++table) {
        const bool isMissing = blank.contains(table) || master.getInsertMode(table) == int(SqlKind::Delete);
        master.setInsertMode(int(isMissing ? SqlKind::Insert : SqlKind::Update), table);
    }
}

void FollowingRecords::keepStored() const
{
    const auto stays = [this](const MultiList &record) { return staysWithNextNumber(record) && !isBlank(record); };
    for (int table : tablesOf(stays))
        m_pForm->getDBMaster()->setInsertMode(int(SqlKind::Update), table);
}
