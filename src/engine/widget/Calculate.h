#pragma once

#include "foundation/CObArray.h"

#include <QString>

class AtomMap;
class DBMaster;

// Works out a compiled formula with the present values of the form.
class Calculate
{
public:
    // Row -1: the present record.
    Calculate(DBMaster *master, const CObArray &tokenList, const AtomMap *varMap, int row);

    QString getResult(); // "GS": no result

private:
    DBMaster *m_pDBMaster = nullptr;
    CObArray m_tokenList;
    const AtomMap *m_pVarMap = nullptr;
    int m_nRow = -1;
};
