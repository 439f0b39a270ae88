#pragma once

#include "engine/document/NewRecord.h"
#include "engine/document/page/MultiList.h"

#include <vector>

class CAtom;
class RecordSave;
class VudirERer;

// The record that a form shows: what is loaded from the database, moved through, saved and deleted.
class FormRecords
{
public:
    explicit FormRecords(VudirERer &document);

    int DBIO(bool load, int operation, CAtom *messageAtom, CAtom *ownerAtom); // see VudirERer
    void finishInput();    // before a save, and whatever is checked for it
    void loadPresentDay(); // after a deletion by the user, when the key is a date: it shows today by itself
    NewRecord &newRecord() { return m_newRecord; }

private:
    std::vector<MultiList> recordsOf(const CAtom *ownerAtom) const;
    int load(int operation, CAtom *ownerAtom, CAtom *key);
    CAtom *namedKey() const;
    int keepRecord(CAtom &key, bool isTyped);
    int keepNewRecord(CAtom &key);
    int beginDBIO(int operation);
    int endLoad(int operation, int result);
    void showNotFound();
    int save(int operation, CAtom *ownerAtom);
    void emptyNumbers();
    void emptyPages();

    VudirERer &m_document;
    NewRecord m_newRecord;
    RecordSave *m_pSave = nullptr; // whose event is running
    bool m_bIsLoading = false;     // formulas that run meanwhile lead to no further load
};
