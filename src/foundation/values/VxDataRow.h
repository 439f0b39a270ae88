#pragma once

#include <QStringList>

#include <string>
#include <vector>

// A row of a query result. Its cells lie packed in one piece of memory and become a QString when asked for.
// The null text stands for a missing value (NULL) and for a cell outside the row.
class VxDataRow
{
public:
    VxDataRow() = default;
    VxDataRow(const QStringList &cells);

    int getCount() const { return int(m_ends.size()); }
    QString getAt(int column) const;
    bool isNull(int column) const;
    QStringList toStringList() const;

    void reserve(int cells, int bytes);
    void add(const QString &text);
    void add(const char *utf8, qsizetype size);  // null: a missing value
    void setAt(int column, const QString &text); // nothing outside the row
    void insertAt(int column, const QString &text);

private:
    size_t begin(int column) const { return column == 0 ? 0 : end(column - 1); }
    size_t end(int column) const { return m_ends[column] >> 1; }

    std::string m_strCells;     // UTF-8, one after the other
    std::vector<size_t> m_ends; // the end of each cell, times 2, plus 1 for a missing value
};
