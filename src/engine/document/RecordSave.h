#pragma once

#include "engine/data/InsertModes.h"

class DataSourceInfo;
class LocalTransaction;
class VudirERer;

// One save or deletion of all that a form shows: the databases take it whole, or nothing of it.
class RecordSave
{
public:
    RecordSave(VudirERer &document, int operation);
    int run(); // answers as the last page does; -1: failed

private:
    int savePagesOnJson();
    int savePagesOnXml();
    int beginDBIO();
    void forgetSave(const LocalTransaction &files);
    void tellSaveFinished(bool isSaved);

    VudirERer &m_document;
    int m_nOperation;
    InsertModes m_modes; // before it
    QList<const DataSourceInfo *> m_rolledBack;
};
