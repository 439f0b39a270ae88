#pragma once

#include "engine/roles/RecordFile.h"

#include <QList>
#include <QString>
#include <QStringList>

#include <optional>

class CTransXMgr;

// The key of a new record. In the statement it stands as 'prefix[<value>]', or as the number [<value>]; the server, or
// the file on this device, gets it without the markers.
struct DupulicateField
{
    QString fieldValue; // without prefix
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
    QString reader;                    // of a cursor, where `atomVar` is the same for several lists
    QStringList saRealSQLs;            // the statements of a write that goes out as one request, named "multiQurey"
    QList<QList<RecordFile>> atomList; // for each statement the files that travel with it
    QString tableName;
    std::optional<DupulicateField> dupulicateField; // of an INSERT with such a key, on this device too
    CTransXMgr *pTransXMgr = nullptr;               // of the form
    bool needsRow = false;                          // a write on this device tells when it has found none
    bool *lacksAnswer = nullptr;                    // becomes true when a server may have done a write or not
    bool isExact = false; // cells come with all digits, and with the blanks around the texts of an XML server
};
