// How a form page loads, saves and empties the record that its widgets show.

#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/bases/Bindatom.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"

#include <QSet>

#include <algorithm>
#include <map>

namespace {

// The widgets of one record by order number, which fields of two scrolls may share. They show different fields of one
// table and one repeating scroll.
using Group = std::multimap<int, CAtom *>;
using Groups = std::multimap<int, Group>; // by the order number of the widget that began the group

// Where the widget belongs; nullptr: into a group of its own.
Group *findGroup(Groups &groups, CAtom *atom)
{
    const QString table = atom->getDBInfo(DBInfo::Table);
    const QString field = atom->getDBInfo(DBInfo::Field);
    const CAtom *scroll = LightDMTView::getScrollAtom(atom);
    for (auto &[groupOrder, group] : groups) {
        CAtom *first = group.begin()->second;
        if (first->getDBInfo(DBInfo::Table) != table || LightDMTView::getScrollAtom(first) != scroll)
            continue;
        for (const auto &[order, member] : group) {
            if (member->getDBInfo(DBInfo::Field) == field)
                return nullptr; // a second record of the same table
        }
        return &group;
    }
    return nullptr;
}

bool holdsScrollAtom(const MultiList &group)
{
    return std::any_of(group.begin(), group.end(), [](CAtom *atom) { return atom->getScrollAtom() != nullptr; });
}

// A relation field of a scroll has the text of the widget that it repeats.
QString keyText(CAtom &atom)
{
    const RowScroll *scroll = atom.getRowScroll();
    const bool isRelation = scroll && scroll->getRelationFieldsAtoms().contains(&atom);
    return isRelation ? scroll->getRelationFieldValue(&atom) : atom.getContentString(false);
}

QStringList textsOf(const MultiList &group)
{
    QStringList texts;
    for (const CAtom *atom : group)
        texts.append(atom->getContentString(false));
    return texts;
}

} // namespace

// The groups

std::vector<MultiList> LightDMTView::seperateLoadField(bool isDelete) const
{
    // The rows of lists are deleted before the record that they belong to, also those on other pages.
    const AtomList lists = isDelete && m_objDoc ? AtomList(m_objDoc->getLoadFieldAtomList()) : getAtomsWithEmbedded();
    QList<CAtom *> candidates = m_loadFields.getValues();
    for (CAtom *atom : lists) {
        const RowScroll *scroll = atom->asRowScroll();
        for (CAtom *field : scroll ? scroll->getRelationFieldsAtoms() : QList<CAtom *>()) {
            if (!candidates.contains(field)) // two lists of one record have fields of the same name
                candidates.append(field);
        }
    }

    Groups groups;
    for (CAtom *atom : candidates) {
        const int order = atom->getOrder();
        if (order < 0 || atom->getDBInfo(DBInfo::Table).isEmpty())
            continue;
        if (Group *group = findGroup(groups, atom))
            group->emplace(order, atom);
        else
            groups.emplace(order, Group{{order, atom}});
    }

    std::vector<MultiList> result;
    for (const auto &[groupOrder, group] : groups) {
        MultiList &list = result.emplace_back();
        for (const auto &[order, atom] : group)
            list.addTail(atom);
    }
    if (isDelete)
        std::stable_partition(result.begin(), result.end(), holdsScrollAtom);
    return result;
}

const std::vector<MultiList> &LightDMTView::groups()
{
    if (m_poaOwnerAtom.empty())
        m_poaOwnerAtom = seperateLoadField(false);
    return m_poaOwnerAtom;
}

bool LightDMTView::hasRecord()
{
    return !std::ranges::all_of(groups(), holdsScrollAtom);
}

// Loading

// What has been loaded so far.
struct LightDMTView::Loaded
{
    QSet<int> sqlIndexes;
    QSet<QString> tables; // named by a widget that has a value
    int result = -1;      // what the last widget answered

    void load(const MultiList &group, int operation);
};

void LightDMTView::Loaded::load(const MultiList &group, int operation)
{
    const bool isMove = RecordOperation::isMove(operation);
    QStringList loadedKey;
    for (CAtom *atom : group) {
        if (atom->getScrollAtom())
            continue;
        // Several widgets may form the key. One statement loads all of them, unless a formula has given them another one.
        const bool isLoaded = sqlIndexes.contains(atom->getSqlIndex()) && (isMove || textsOf(group) == loadedKey);
        if (atom->getSqlIndex() >= 0 && !atom->getProperVar().isEmpty() && !isLoaded) {
            sqlIndexes.insert(atom->getSqlIndex());
            atom->occurEvent(RequestCause::Lookup);
            result = atom->loadRecord(operation);
            loadedKey = textsOf(group);
            if (isMove && result <= 0)
                return;
            if (result != -1)
                atom->onRunOperate();
            atom->setInsertMode(SqlKind(result));
        } else {
            atom->onRunOperate();
        }
    }
}

int LightDMTView::loadRecord(int operation)
{
    const std::vector<MultiList> groups = searchLoadFieldArray();
    if (groups.empty())
        return 1;
    const bool isMove = RecordOperation::isMove(operation);
    if (!isMove) // nothing of the former record may get into this one
        emptyAtomList(nullptr, SpareReferenced);

    Loaded loaded;
    AtomList unnamedLists; // lists whose record the form does not name now
    const FollowingRecords followers(m_objDoc);
    for (const MultiList &group : groups) {
        // The form loads those that follow later, when their keys are known, and moves only the first one.
        const bool isFollower = followers.contains(group) || (isMove && followers.isFurtherKey(*group.getAt(0)));
        if (isFollower && loaded.result == -1)
            loaded.result = 1;
        if (isFollower || !isKeyed(group, loaded)) {
            CAtom *list = group.getAt(0)->getScrollAtom();
            if (isMove && !isFollower && !list)
                return -1; // nothing lies before or behind a record without key: all that has been entered stays
            passOver(group, loaded);
            if (list)
                unnamedLists.addTail(list);
            continue;
        }
        loaded.load(group, operation);
        if (isMove && loaded.result <= 0)
            return loaded.result;
    }
    unnamedLists.forEach([isMove](CAtom *list) {
        if (isMove && list->asRowScroll()->hasOtherOwner()) // the rows of the former record
            list->clearContent(true, false);
    });
    loadOthers(operation, loaded);
    endLoading();
    return loaded.result;
}

void LightDMTView::endLoading()
{
    const QList<CAtom *> atoms = getAtomsWithEmbedded().atoms();
    for (CAtom *atom : atoms) {
        if (!isA(atom, AtomKind::Browse))
            atom->refresh();
        const bool holdsFile = dynamic_cast<RecordFileOwner *>(atom) || isA(atom, AtomKind::Picture);
        if (!holdsFile || !atom->isScrollBinded()) // a list loads it with each row that shows
            atom->loadEnding();
    }
}

// A group names its record when one of its widgets has a value or finds one by itself.
bool LightDMTView::isKeyed(const MultiList &group, Loaded &loaded)
{
    bool isAutoLoad = false;
    for (CAtom *atom : group) {
        const auto *attrib = atom->getAttrib<InputScndAttrib>();
        if (!attrib)
            continue;
        if (!keyText(*atom).isEmpty()) {
            loaded.tables.insert(attrib->getTableName(false));
            return true;
        }
        isAutoLoad = isAutoLoad || attrib->isAutoLoad();
    }
    return isAutoLoad;
}

// The widgets of a group without key are not loaded later either, unless their table was named elsewhere.
void LightDMTView::passOver(const MultiList &group, Loaded &loaded)
{
    for (const CAtom *atom : group) {
        const Attrib *attrib = atom->getAttrib();
        if (attrib && loaded.tables.contains(attrib->getTableName(false)))
            continue;
        loaded.sqlIndexes.insert(atom->getSqlIndex());
        if (const CAtom *scroll = atom->getScrollAtom())
            loaded.sqlIndexes.insert(scroll->getSqlIndex());
    }
}

// The widgets with a database field that are no part of the record's key, and the repeating scrolls.
void LightDMTView::loadOthers(int operation, Loaded &loaded)
{
    for (CAtom *atom : dataAtoms()) {
        const Attrib *attrib = atom->getAttrib();
        if (!attrib || attrib->getFieldName().isEmpty() || !atom->isDBIO())
            continue;
        CAtom *owner = atom;
        if (CAtom *scroll = atom->getScrollAtom()) {
            if (!scroll->isDBIO() && !atom->isLoadField())
                continue;
            owner = scroll;
        } else if (operation == LoadScrolls) {
            continue;
        }
        const int sqlIndex = owner->getSqlIndex();
        if (sqlIndex == -1 || loaded.sqlIndexes.contains(sqlIndex))
            continue;
        loaded.sqlIndexes.insert(sqlIndex);
        owner->occurEvent(RequestCause::Lookup);
        const int result = owner->loadRecord(operation == LoadScrolls ? LoadScrolls : Load);
        if (operation == LoadScrolls)
            continue;
        if (result != -1)
            owner->onRunOperate();
        else if (RecordOperation::isMove(operation) && owner->asRowScroll() && owner->asRowScroll()->hasOtherOwner())
            owner->clearContent(true, false); // the rows of the former record
        (owner->isDBIO() ? owner : atom)->setInsertMode(SqlKind(result));
    }
}

QList<CAtom *> LightDMTView::dataAtoms()
{
    QList<CAtom *> atoms;
    for (CAtom *atom : m_categoryList) {
        atoms.append(atom);
        const auto *tabs = isExactly(atom, AtomKind::TabView) ? atom->asTabPages() : nullptr;
        if (!tabs || !m_objDoc)
            continue;
        for (int i = 0; i < tabs->tabPageCount(); ++i) {
            if (LightDMTView *page = m_objDoc->getView(tabs->tabGroupIndex() + i))
                atoms.append(page->getCategoryList()->atoms());
        }
        m_objDoc->setTabStartIndex(1);
    }
    atoms.removeIf([](const CAtom *atom) { return !dynamic_cast<const Touch *>(atom); });
    return atoms;
}

// Saving

int LightDMTView::saveOrDelete(int operation, const QList<int> &savedTables)
{
    const bool isDelete = operation == Delete;
    const std::vector<MultiList> groups = isDelete ? seperateLoadField(true) : searchLoadFieldArray();
    // A grid writes rows of its own: it neither stands for the record of its group, nor does that record hold them.
    QList<CAtom *> gridsLeft = getAtomsWithEmbedded().atoms();
    gridsLeft.removeIf([](const CAtom *atom) { return !isA(atom, AtomKind::DBGridEx) || !atom->canSave(); });
    const FollowingRecords followers(m_objDoc);
    int result = 1;
    for (const MultiList &group : groups) {
        if (isDelete ? followers.isReferredTo(group) || followers.hasNewNumber(group) : followers.isBlank(group))
            continue;
        for (CAtom *atom : group) {
            if (!atom->isLoadField() || !atom->canSave())
                continue;
            const SqlKind kind = isDelete ? SqlKind::Delete : atom->getInsertMode();
            if (gridsLeft.removeOne(atom)) {
                result = atom->saveOrDelete(kind, atom->getTableIndex());
                if (result == -1)
                    break;
                continue;
            }
            CAtom *scroll = atom->getScrollAtom();
            if (scroll || !savedTables.contains(atom->getTableIndex()))
                result = (scroll ? scroll : atom)->saveOrDelete(kind, atom->getTableIndex());
            break; // that was the whole record of the group
        }
        if (result == -1)
            break;
    }
    const auto fails = [&](CAtom *grid) {
        return grid->saveOrDelete(grid->getInsertMode(), grid->getTableIndex()) == -1;
    };
    if (result == -1 || (!isDelete && std::ranges::any_of(gridsLeft, fails)))
        return -1;
    const QList<CAtom *> atoms = getAtomsWithEmbedded().atoms();
    bool isComplete = true;
    for (CAtom *atom : atoms)
        isComplete = atom->saveEnding(isDelete ? int(NoRecord::Deleted) : result) && isComplete;
    if (isDelete)
        m_poaOwnerAtom = seperateLoadField(false);
    return isComplete ? result : -1;
}

// Emptying

void LightDMTView::emptyAtomList(const AtomList *list, int dwOption, bool isNotClear)
{
    const FrameAttrib *frame = getFrameAttrib();
    const bool keepValue = isNotClear && frame && frame->isNotClear();
    const QList<CAtom *> atoms = list ? list->atoms() : getAtomsWithEmbedded().atoms();
    for (CAtom *atom : atoms) {
        if (atom->isNeverCleared())
            continue;
        if (dwOption & SpareReferenced && isSpared(*atom, dwOption))
            atom->setIsRefAtom(false);
        else
            atom->clearContent((dwOption & ClearLoadFields) != 0, keepValue);
    }
}

// Text inputs keep what the opening form handed over, and what a lookup popup put beside the record's key.
bool LightDMTView::isSpared(const CAtom &atom, int dwOption)
{
    if (!isExactly(&atom, AtomKind::Input))
        return false;
    if (atom.isRefAtom())
        return true;
    CAtom *host = atom.getAtomtoPatchOccur();
    if (dwOption & ClearPopupInputs || !isExactly(host, AtomKind::BindPopup))
        return false;
    const auto *popup = dynamic_cast<const Bindatom *>(host);
    const AtomList bound = popup ? popup->getBindedAtom() : AtomList();
    return std::any_of(bound.begin(), bound.end(), [](const CAtom *one) { return one->isLoadField(); });
}
