#pragma once

#include "foundation/archive/CObjectX.h"

#include <QMap>
#include <QString>

#include <memory>
#include <vector>

class DBMgrNode;
class NodeProperties;
class QRegularExpression;

// A column of a list, by the names under which a query may know it.
struct ListColumn
{
    QString browseVar;
    QString columnName;
    QString field;
};

// One piece of a stored query: a table, field, expression, condition. Nodes own the nodes in their lists.
//
// In the stored texts a circled letter in front of a column stands for its table: ⓐNAME is NAME of table 1. Statements
// have the alias in its place, a.NAME, or nothing when there is only one table.
class SQLNode : public CObjectX
{
    STORED_CLASS(SQLNode, CObjectX)
public:
    using NodeList = std::vector<std::shared_ptr<SQLNode>>; // without empty places
    using AliasMap = QMap<QString, QString>;                // table name to alias

    SQLNode() = default;
    Q_DISABLE_COPY(SQLNode)

    void serialize(CArchiveX &archive) override;
    virtual void open(const SQLNode &source); // fills this new node from another of its kind
    virtual QString toQuery() const;

    QString getText() const { return m_strText; }
    void setStrText(const QString &text) { m_strText = text; }
    SQLNode *getParent() const;
    void setParent(SQLNode *parent);
    const DBMgrNode *getRootDBMgrNode() const; // this node or the nearest one above it that is a query
    const SQLNode *moveToTopNode() const;
    int getSqlMode() const;    // of the query that holds this node; -1: none
    int getTableCount() const; // of the query that holds this node; 0: none
    virtual int getMappingFieldIndex(const ListColumn &column) const;

    static std::shared_ptr<SQLNode> createNode(int classCode);

    // A new node of the same class with the same values. Both share the nodes in their lists.
    std::shared_ptr<SQLNode> copy();
    virtual void walk(NodeProperties &properties); // hands over each named value

    // Tables are numbered from 1. Aliases count a, b, ..., z, ba, bb, ...; symbols are the same in circled letters.
    static QString getAliasIntToString(int number);
    static int getAliasStringToInt(const QString &alias);
    static QString getAliasSymbol(int number);
    static QString getAliasSymbolWithString(const QString &alias);
    static int getAliasSymbolToInt(const QString &symbol); // -1 for an empty text

    // Puts the aliases into a piece of SQL that names its tables: EMP.NAME becomes a.NAME.
    static QString tableAliasing(const QString &text, const AliasMap &aliasMap, int dbKind);

protected:
    QString scanTableInfo(const QString &text) const; // symbols become aliases
    static const QRegularExpression &symbolPattern();

    QString m_strText;

private:
    std::weak_ptr<SQLNode *> m_objParent; // the parent's m_pSelf, gone when the parent is
    std::shared_ptr<SQLNode *> m_pSelf = std::make_shared<SQLNode *>(this);
};
