#include "engine/document/FormRecords.h"

#include "platform/NotBuilt.h"

FormRecords::FormRecords(VudirERer &document) : m_document(document) {}

int FormRecords::DBIO(bool, int, CAtom *, CAtom *)
{
    notBuilt("FormRecords::DBIO");
    return {};
}

void FormRecords::calculateAll()
{
    notBuilt("FormRecords::calculateAll");
}

ScriptResult FormRecords::raw_UserDefineSql(int, const CVarArrayX &, VariantX &)
{
    notBuilt("FormRecords::raw_UserDefineSql");
    return ScriptResult::NotHandled;
}

ScriptResult FormRecords::raw_StructDataQuery(int, const CVarArrayX &, VariantX &)
{
    notBuilt("FormRecords::raw_StructDataQuery");
    return ScriptResult::NotHandled;
}

int FormRecords::executeQuery(DocQueryMgr &, const CVarArrayX &, VariantX &)
{
    notBuilt("FormRecords::executeQuery");
    return {};
}

void FormRecords::releaseRetainedStructServices()
{
    notBuilt("FormRecords::releaseRetainedStructServices");
}

void FormRecords::onAutoTransCommit()
{
    notBuilt("FormRecords::onAutoTransCommit");
}

void FormRecords::onAutoTransRollback()
{
    notBuilt("FormRecords::onAutoTransRollback");
}

void FormRecords::transactionEx()
{
    notBuilt("FormRecords::transactionEx");
}

void FormRecords::closeDBCursor()
{
    notBuilt("FormRecords::closeDBCursor");
}

bool FormRecords::prepareDBIOArray(bool, CAtom *, const LoadFields &, int &)
{
    notBuilt("FormRecords::prepareDBIOArray");
    return {};
}

bool FormRecords::prepareDBIO(const MultiList &, int &)
{
    notBuilt("FormRecords::prepareDBIO");
    return {};
}

int FormRecords::beginDBIO(bool, int)
{
    notBuilt("FormRecords::beginDBIO");
    return {};
}

QString FormRecords::loadLastNumber(CAtom *, const QList<CAtom *> &)
{
    notBuilt("FormRecords::loadLastNumber");
    return {};
}

void FormRecords::QueryTransControl(const DocQueryMgr &)
{
    notBuilt("FormRecords::QueryTransControl");
}
