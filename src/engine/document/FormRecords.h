#pragma once

#include "engine/document/NewRecord.h"
#include "engine/document/page/MultiList.h"

#include <utility>
#include <vector>

class CAtom;
class Touch;
class VudirERer;

// The record that a form shows: what is loaded from the database, moved through, saved and deleted.
class FormRecords
{
public:
    explicit FormRecords(VudirERer &document);

    int DBIO(bool load, int operation, CAtom *messageAtom, CAtom *ownerAtom); // see VudirERer
    // Before a save, and before required values are checked. False: as leave().
    bool finishInput();
    // The widget gives up the keyboard. False: it has asked for the record of its new key, and got no answer. Nobody
    // goes on then: what shows is not what the user has meant.
    bool leave(CAtom &edited, CAtom *next = nullptr);
    void forgetFailure();                          // the user goes on after a key that has got no answer
    void refuseCopy() { m_bIsCopyRefused = true; } // "save as new" has failed: he may enter another number for it
    int find(CAtom &key);  // whether there is a record under the key. The load that follows asks no more.
    void loadPresentDay(); // after the user has deleted a record whose key is a date: the key shows today by itself
    NewRecord &newRecord() { return m_newRecord; }

    // Around a step that writes into fields: what they hold before, and the records of the keys that it has changed.
    // False: nobody has answered.
    using Values = std::vector<std::pair<Touch *, QString>>;
    Values values() const; // outside lists
    static bool loadChanged(const Values &before);

private:
    std::vector<MultiList> recordsOf(const CAtom *ownerAtom) const;
    int load(int operation, CAtom *ownerAtom, CAtom *key);
    CAtom *namedKey() const;
    int keepRecord(CAtom &key, bool isTyped);
    int keepNewRecord(CAtom &key);
    int beginDBIO(int operation);
    int follow(const CAtom &field); // see FollowingRecords
    int endLoad(int operation, int result);
    void showNotFound();
    int save(int operation, CAtom *ownerAtom);
    void emptyNumbers();
    void emptyPages();

    VudirERer &m_document;
    NewRecord m_newRecord;
    bool m_bHasBegun = false; // to load
    bool m_bIsCopyRefused = false;
    bool m_bIsLoading = false;   // formulas that work out a key meanwhile lead to no further load
    bool m_bLacksAnswer = false; // to a key that has changed
};
