#pragma once

#include "widgets/input/lookup/TreeParam.h"

#include <optional>

class DataSourceInfo;
class TreeAttrib;

// What the columns of a tree say about its keys, and the SQL conditions for the rows of one node. Keys stand in them
// sealed.
class TreeConditions
{
public:
    TreeConditions() = default;
    explicit TreeConditions(const TreeAttrib &attrib);

    int getFieldKeyIndex() const { return m_nFieldKeyIndex; } // where a row has its key
    QString ofRoot(const DataSourceInfo *source) const;
    std::optional<QString> ofChildren(const QString &key, const DataSourceInfo *source) const; // none: no children
    // What the keys of the node and of all below it begin with; the values of other columns stay whole.
    QString withoutFill(const QString &value, int column) const;
    QString levelKeyOf(const QStringList &row) const; // without fill; "": the keys of this tree have no levels
    QString keyAbove(const QString &levelKey) const;  // "": the node stands at the top

private:
    QString makeKey(int level, const QString &key) const;

    int m_nTreeType = 0;
    TreeParam m_objTreeParam;
    int m_nFieldKeyIndex = 0;
    int m_nLevelColumn = -1;
    QString m_strField;
    QString m_parentField;
};
