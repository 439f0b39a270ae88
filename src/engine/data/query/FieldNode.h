#pragma once

#include "engine/data/query/SQLNode.h"

#include <QStringList>

class TieNode;

// A column that a query reads or writes. Its text is the column's name or an expression.
class FieldNode : public SQLNode
{
    STORED_CLASS(FieldNode, SQLNode)
public:
    enum Kind { Column = 0, Average, Count, Sum, Minimum, Maximum, Substring, IfNull, Expression };

    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    QString toQuery() const override;
    int getMappingFieldIndex(const ListColumn &column) const override; // 1: it feeds the column
    void walk(NodeProperties &properties) override;

    QString getFieldName() const { return m_fieldName; }
    QString getAlias() const { return m_alias; }
    QString getTail() const { return m_tail; }
    const QStringList &getLinkedVariables() const { return m_linkedVariableList; }
    int getFieldKind() const { return m_fieldKind; }
    int getDataType() const { return m_dataType; }
    int getFieldIndex() const { return m_fieldIndex; }              // in the form's data binding; -1: not bound
    bool isLoadKey() const { return m_isLoadKey; }
    bool isAutoIncrease() const { return m_isAutoIncrease; }
    QString getFieldKey() const { return m_fieldKey; }
    const std::vector<std::shared_ptr<TieNode>> &getTieNodes() const { return m_tieFieldList; }

    static QString getProperVarName(const QString &text); // "#LIST.NAME" is NAME

private:
    QString columnText() const;
    QString withFunction(const QString &column) const;

    bool m_isLoadKey = false;
    bool m_isAutoIncrease = false;
    int m_fieldKind = Column;
    int m_dataType = -1;
    int m_fieldIndex = -1;
    QString m_fieldKey;
    QString m_fieldName; // the column where the text holds a whole function
    QString m_alias;
    QString m_tail;                   // further arguments of the function
    QStringList m_linkedVariableList; // widgets and script variables
    std::vector<std::shared_ptr<TieNode>> m_tieFieldList;
};
