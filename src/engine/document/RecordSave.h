#pragma once

#include <memory>

class CTransXMgr;
class VudirERer;

// One save or deletion of all that a form shows. Files of this device, and servers that speak JSON, keep all of a save
// or nothing.
class RecordSave
{
public:
    RecordSave(VudirERer &document, int operation) : m_document(document), m_nOperation(operation) {}
    int run(); // answers as the last page does; -1: failed

    // Ends the save, after the event that tells the script of it. False: the server has not kept the record, or the
    // handler has rolled the save back.
    bool commit();
    // Commits the save whose event is running: before a form closes, and before the handler begins a transaction by
    // itself, since a server has one at a time.
    static bool commitWaiting();
    static void endWaiting(); // before the handler saves by itself

private:
    bool findUncertain();
    int savePages();
    void readRowsAgain();
    bool isUndone(int dbIndex) const; // the failed save leaves nothing in that database
    void finish();

    VudirERer &m_document;
    int m_nOperation;
    std::shared_ptr<CTransXMgr> m_transaction; // of this save on a JSON server; nullptr: none, or that of a script
    bool m_bWaits = false;                     // the server has still to commit; files have done so
    bool m_bIsSaved = false;
};
