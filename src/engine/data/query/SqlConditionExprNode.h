#pragma once

#include "engine/data/query/SqlExpressionNode.h"

// A comparison of up to three operands, with the AND or OR that ties it to the one before.
class SqlConditionExprNode : public SqlExpressionNode
{
    STORED_CLASS(SqlConditionExprNode, SqlExpressionNode)
public:
    enum Connector { NoConnector = -1, And, Or };
    enum Operator { Equal, Greater, Less, GreaterEqual, LessEqual, NotEqual, Between, In, NotIn, StartsWith, Contains };

    void serialize(CArchiveX &archive) override;
    void open(const SQLNode &source) override;
    QString toQuery() const override;
    QList<int> indexOfTableArray() const override; // each once
    QStringList getExpressions() const override;

    // The condition with these texts for its operands. An operand without text is as good as missing.
    QString compared(const QString &first, const QString &second, const QString &third) const;
    QString connected(const QString &comparison) const;         // puts its AND or OR in front; "" stays ""
    static QString withoutConnector(const QString &conditions); // the first one ties to nothing
    int getAndOr() const { return m_nAndOr; }
    int getOperator() const { return m_nOperator; }
    const SQLNode *getFirstOperand() const { return m_firstOperand.get(); } // null: none
    const SQLNode *getSecondOperand() const { return m_secondOperand.get(); }
    const SQLNode *getThirdOperand() const { return m_thirdOperand.get(); }

private:
    std::shared_ptr<SQLNode> openOperand(const std::shared_ptr<SQLNode> &source);
    QString textOf(const SQLNode *operand) const;

    int m_nAndOr = NoConnector;
    int m_nOperator = -1;
    std::shared_ptr<SQLNode> m_firstOperand;
    std::shared_ptr<SQLNode> m_secondOperand; // also the list of IN and the lower bound of BETWEEN
    std::shared_ptr<SQLNode> m_thirdOperand;  // the upper bound of BETWEEN
};
