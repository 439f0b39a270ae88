/*
 * Finds out which tables an expression uses by looking for circled symbols in its texts. The texts
 * come from the virtual getExpressions(), so a subclass that holds other nodes only has to collect
 * theirs with expressionsIn().
 */
#include "engine/data/query/SqlExpressionNode.h"

#include "engine/data/query/TableNode.h"

#include <QRegularExpression>

#include <algorithm>

int SqlExpressionNode::indexOfTable() const
{
    return SqlExpressionNode::indexOfTableArray().value(0, -1);
}

QList<int> SqlExpressionNode::indexOfTableArray() const
{
    QList<int> numbers;
    for (const QString &text : getExpressions()) {
        // "ⓐPAY + ⓑBONUS" gives 1 and 2. A table named twice is listed twice here.
        for (const QRegularExpressionMatch &match : symbolPattern().globalMatch(text))
            numbers.append(getAliasSymbolToInt(match.captured().toLower()));
    }
    return numbers;
}

bool SqlExpressionNode::isRelativeTo(const TableNode &table) const
{
    const QString symbol = getAliasSymbol(table.getTableIndex());
    const QStringList texts = getExpressions();
    // A table number below 1 has an empty symbol, which every text would contain.
    return !symbol.isEmpty() &&
           std::any_of(texts.begin(), texts.end(), [&](const QString &text) { return text.contains(symbol); });
}

QStringList SqlExpressionNode::expressionsIn(const NodeList &nodes)
{
    QStringList texts;
    for (const auto &node : nodes) {
        if (const auto *expression = dynamic_cast<const SqlExpressionNode *>(node.get()))
            texts += expression->getExpressions();
    }
    return texts;
}

// Keeps the first of each number in its place: 2, 1, 2 becomes 2, 1.
QList<int> SqlExpressionNode::withoutRepeats(const QList<int> &numbers)
{
    QList<int> result;
    for (int number : numbers) {
        if (!result.contains(number))
            result.append(number);
    }
    return result;
}
