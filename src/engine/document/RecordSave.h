#pragma once

#include <memory>

class CTransXMgr;
class VudirERer;

// One save or deletion of all that a form shows. Files of this device, and servers that speak JSON, take it whole or
// nothing of it.
class RecordSave
{
public:
    RecordSave(VudirERer &document, int operation) : m_document(document), m_nOperation(operation) {}
    int run(); // answers as the last page does; -1: failed

    // After the event that tells the script of it. A handler that saves by itself comes after this save, too. False: the
    // server has not kept it, or the handler has rolled it back.
    bool commit();

private:
    int savePages();
    bool isUndone(int dbIndex) const; // what was written there, when the save fails
    void finish();

    VudirERer &m_document;
    int m_nOperation;
    std::shared_ptr<CTransXMgr> m_transaction; // on a JSON server; nullptr: it has none of its own
    bool m_bWaits = false;                     // for the commit
    bool m_bIsSaved = false;
};
