#pragma once

#include <QList>
#include <QString>
#include <QStringList>

#include <optional>

class CAtom;
class CTransXMgr;

// The value that the server checks for duplicates before it inserts a record.
struct DupulicateField
{
    QString fieldValue;
    QString prefix; // the fixed beginning of the key
};

// Who asks, and what a record write carries beside its statement: the context of one database call.
struct RequestInfo
{
    explicit RequestInfo(const QString &modelUID = {}, const QString &modelTitle = {}, const QString &atomVar = {},
                         const QString &eventName = {})
        : modelUID(modelUID), modelTitle(modelTitle), atomVar(atomVar), eventName(eventName)
    {}

    QString modelUID;
    QString modelTitle;
    QString atomVar;
    QString eventName;
    QStringList saRealSQLs;         // the statements of a write that goes out as one request
    QList<QList<CAtom *>> atomList; // for each statement the widgets whose files travel with it
    QString tableName;
    std::optional<DupulicateField> dupulicateField;
    CTransXMgr *pTransXMgr = nullptr; // of the form
};
