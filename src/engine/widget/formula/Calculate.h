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
    // The row is that of a list whose widgets the formula names; -1: no row.
    Calculate(const DBMaster *master, const CObArray &tokenList, const AtomMap *varMap, int row);

    const QString &getResult() const { return m_strResult; }
    // Other formulas may round the ten decimals, but nobody wants to read the zeros.
    static QString withoutZeros(const QString &result);

private:
    QString m_strResult;
};
