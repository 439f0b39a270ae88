#pragma once

#include <QString>

class AtomMap;
class CObArray;
class DBMaster;

// Works out a compiled formula with the present values of the form. Numbers in a result have ten decimals; what cannot be
// worked out gives "".
class Calculate
{
public:
    // The row is that of a list whose widgets the formula names; -1: no row. A sum adds the rows to `start`.
    Calculate(const DBMaster *master, const CObArray &tokenList, const AtomMap *varMap, int row, double start = 0);

    // Whether the formula reads all rows of a list, as a sum does. Else a list gives the value of one row.
    static bool readsAllRows(const CObArray &tokenList);
    static QString summedColumn(const CObArray &tokenList); // "": it is no plain sum
    const QString &getResult() const { return m_strResult; }
    // The result as widgets keep it. Text columns may still hold some with their zeros, cut to the length of the field.
    static QString withoutZeros(const QString &result, int fieldLength = 0);

private:
    QString m_strResult;
};
