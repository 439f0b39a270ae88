#pragma once

#include <QList>
#include <QSet>

#include <functional>
#include <vector>

class CAtom;
class LightDMTView;
class MultiList;
class VudirERer;

// The records of a form beside its first one, by which it moves, and the rows of its lists.
// - Some have a key of their own. The key of others is a formula: an order shows its customer, whose code stands in a
//   field of the order. Such a record is loaded after what its formula reads, and again when that changes.
// - All are saved with the first one, unless nobody has entered anything.
// - They are deleted with it, but for those that hang on a field which is no key: a customer outlives his orders.
//
// A record, or the rows of a list, is given here by the widgets of its key.
class FollowingRecords
{
public:
    explicit FollowingRecords(VudirERer *form) : m_pForm(form) {} // nullptr: a page without form has none

    bool contains(const MultiList &record) const;     // its key reads another record
    bool isFurtherKey(const CAtom &field) const;      // of a record beside the first one, whether it follows or not
    bool isBlank(const MultiList &record) const;      // nobody has entered anything, so it is not saved
    bool isReferredTo(const MultiList &record) const; // hangs on a field that is no key
    bool hasNewNumber(const MultiList &record) const; // found for a new record, so that others may have used it by now

    static bool isScrollList(const MultiList &record); // false for a list that only finds a number for the form
    std::vector<LightDMTView *> pages() const;         // that of the first record before those with its rows

    // Loads all records that follow others. `typedKey` has just been entered, so its formula leaves it alone; nullptr:
    // none. With `isOther` what the fields show belongs to another record. Answers as the last record on the last page
    // does; -1: there is none.
    int load(const CAtom *typedKey, bool isOther) const;
    // The field has a new value: loads the record, or the rows, that belong to it. All others stay as they are.
    int follow(const CAtom &field) const;
    // The first record is a new one, with all that hangs on its key. Others that show remain what they are. Answers the
    // way back to the record that shows, for a copy of it that could not be saved.
    std::function<void()> beginInsert() const;

private:
    std::vector<MultiList> records() const; // of all pages
    const CAtom *firstKey() const;          // nullptr: the form has only lists
    QList<CAtom *> sourcesOf(const MultiList &record) const;
    QSet<int> tablesReadBy(const MultiList &record) const; // by its key, beside its own
    bool hangsOnFirst(const MultiList &record) const;
    std::vector<MultiList> inOrder() const;
    int loadRecord(const MultiList &record, bool hasMoved, int param) const;
    void loadLists(const CAtom &field, bool hasMoved = false) const;

    VudirERer *m_pForm;
};
