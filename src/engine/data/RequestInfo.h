#pragma once

#include "engine/data/RecordFile.h"

#include <QList>
#include <QString>
#include <QStringList>

#include <optional>

class CTransXMgr;

// The key of a new record. In the statement it stands between single quotes as prefix[<value>], or as the number [<value>],
// and the server, or the file on this device, gets it without the markers.
struct DupulicateField
{
    QString fieldValue; // without prefix; "": the statement has no such key
    QString prefix;     // the fixed beginning of the key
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
    QStringList saRealSQLs;            // the statements of a write that goes out as one request, named "multiQurey"
    QList<QList<RecordFile>> atomList; // for each statement the files that travel with it
    QString tableName;
    // Set by every save of a record, on this device too: without it all markers of an INSERT go, also typed ones.
    std::optional<DupulicateField> dupulicateField;
    CTransXMgr *pTransXMgr = nullptr; // of the form
};
