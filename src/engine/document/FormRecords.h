#pragma once

#include "engine/document/MultiList.h"
#include "engine/script/ScriptResult.h"

#include <QMap>

#include <memory>
#include <vector>

class CVarArrayX;
class DocQueryMgr;
class LightDMTView;
class StructDataService;
class VariantX;

// The record that a form shows: loading, saving, automatic numbers, formulas, the form's queries and transactions.
class FormRecords
{
public:
    explicit FormRecords(VudirERer &document);

    int DBIO(bool load, int operation, CAtom *messageAtom, CAtom *ownerAtom); // see VudirERer
    void calculateAll();                                                      // every formula of the form

    // Queries of the form, called by scripts
    ScriptResult raw_UserDefineSql(int propertyId, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_StructDataQuery(int propertyId, const CVarArrayX &args, VariantX &value);
    int executeQuery(DocQueryMgr &query, const CVarArrayX &args, VariantX &value);
    void releaseRetainedStructServices();

    // Transactions on servers that speak JSON
    void onAutoTransCommit();
    void onAutoTransRollback();
    void transactionEx();
    void closeDBCursor();

private:
    using LoadFields = std::vector<MultiList>; // the widgets of each record

    bool prepareDBIOArray(bool load, CAtom *ownerAtom, const LoadFields &loadFieldListArray, int &dbioOption);
    bool prepareDBIO(const MultiList &loadFieldList, int &dbioOption);
    int beginDBIO(bool load, int operation);
    QString loadLastNumber(CAtom *atom, const QList<CAtom *> &whereAtomList);
    void QueryTransControl(const DocQueryMgr &query);

    VudirERer &m_document;
    QMap<QString, std::shared_ptr<StructDataService>> m_retainedStructServices; // until their reply is there
};
