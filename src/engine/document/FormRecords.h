#pragma once

#include "engine/document/NewRecord.h"
#include "engine/document/page/MultiList.h"

#include <QSet>

#include <vector>

class CAtom;
class DataSourceInfo;
class VudirERer;

// The record that a form shows: what is loaded from the database, moved through, saved and deleted.
class FormRecords
{
public:
    explicit FormRecords(VudirERer &document);

    int DBIO(bool load, int operation, CAtom *messageAtom, CAtom *ownerAtom); // see VudirERer
    void finishInput();    // before a save, and whatever is checked for it
    int startNewRecord();  // in the emptied form. Answers how many keys got a number.
    void loadPresentDay(); // after a deletion by the user, when the key is a date: it shows today by itself
    NewRecord &newRecord() { return m_newRecord; }
    void setStored(); // what has just been saved, although the event after the save still runs
    void takeMode();  // a script is about to set one. In that event it holds for what the handler saves.

    // A script's own transaction, on a server or on the files of this device. When it is rolled back, what the form has
    // saved there since its begin is still to be saved.
    void scriptHasBegun(bool isOnDevice);
    void scriptHasRolledBack(const DataSourceInfo *server); // nullptr: the files of this device

private:
    std::vector<MultiList> recordsOf(const CAtom *ownerAtom) const;
    int load(int operation, CAtom *ownerAtom, CAtom *typedKey);
    int keepNewRecord(CAtom &key);
    int beginDBIO(int operation);
    int endLoad(int operation, int result);
    void showNotFound();
    int save(int operation, CAtom *ownerAtom);
    void endSave(int operation, int result);
    void emptyNumbers();
    void emptyPages();

    VudirERer &m_document;
    NewRecord m_newRecord;
    bool m_bHasScriptMode = false;    // see takeMode()
    bool m_bTellsFormerModes = false; // see setStored()
    QSet<int> m_savedSinceBegin;      // the databases, by index
};
