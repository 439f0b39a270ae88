#pragma once

#include <QString>

#include <vector>

class CArchiveX;

// A field of another table that belongs to a bound field.
struct JoinData
{
    int dbIndex = 0;
    QString dbName{};
    QString tableName{};
    QString fieldName{};
};

// The joined fields of a bound field, as the form file lists them.
class JoinDataManager
{
public:
    void serialize(CArchiveX &archive);
    const std::vector<JoinData> &joinData() const { return m_joinData; }

private:
    std::vector<JoinData> m_joinData;
};
