#pragma once

#include <QSet>

#include <vector>

class CAtom;
class LightDMTView;
class MultiList;
class VudirERer;

// The records of a form that follow its first one. Their key is a formula that reads another record: an order shows its
// customer, whose code is what a field of the order says.
// - They are loaded after the first one, and again when their key changes.
// - They are saved with it, unless they are blank.
// - They are deleted with it, unless it only refers to them: a customer outlives his orders, and may have several.
//
// A record, or the rows of a list, is given here by the widgets of its key.
class FollowingRecords
{
public:
    explicit FollowingRecords(VudirERer *form) : m_pForm(form) {} // nullptr: a page without form has none

    bool contains(const MultiList &record) const;
    bool isFurtherKey(const CAtom &field) const;      // of a record beside the first one, whether it follows or not
    bool isBlank(const MultiList &record) const;      // a further one without key, and nobody has typed anything
    bool isReferredTo(const MultiList &record) const; // for a list: its rows belong to such a record or field
    // After "save and next number" it still shows, since its key doesn't depend on that number.
    bool staysWithNextNumber(const MultiList &record) const;
    // It is new, under a number that the form has found: by now that may belong to a record of somebody else.
    bool hasNewNumber(const MultiList &record) const;

    static bool isScrollList(const MultiList &record); // not a list that only finds a number for the form
    std::vector<LightDMTView *> pages() const;         // the first record before the rows that belong to it

    // Loads all. `typedKey` has just been entered, so its formula leaves it alone; nullptr: none. With `isOther` what the
    // fields show belongs to another record. Answers as the last record on the last page does; -1: there is none.
    int load(const CAtom *typedKey, bool isOther) const;
    // The field has a new value: loads the record, or the rows, that belong to it. All others stay as they are.
    int follow(const CAtom &field) const;
    // Before a save: tries again those that the database has not sent, unless something has been typed into them.
    void loadUnread() const;

    // How the next save writes the records
    void beginInsert() const; // adds all, whatever shows; but what the new record refers to remains what it is
    void setStored() const;   // changes all that show, but adds a blank or deleted one
    void keepStored() const;  // after "save and next number": changes those that still show

private:
    const CAtom *firstKey() const; // of the record by which the form moves; nullptr: it has only lists
    template <class Test> QSet<int> tablesOf(const Test &isMeant) const;
    MultiList keysBehind(const MultiList &record) const;
    std::vector<MultiList> inOrder() const;
    int loadRecord(const MultiList &record, bool hasMoved, int param) const;
    void loadLists(const CAtom &field, bool hasMoved = false) const;

    VudirERer *m_pForm;
};
