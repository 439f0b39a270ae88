/*
 * Turns the stored texts of a query's nodes into SQL and converts between table numbers, aliases
 * and circled symbols. A node finds its query by climbing the parent links, and the number of
 * tables there decides whether scanTableInfo() writes aliases or drops the symbols. So the parent
 * has to be set before toQuery() can write aliases. Text that names its tables in full goes
 * through tableAliasing() instead, which needs no node.
 */
#include "engine/data/query/SQLNode.h"

#include "engine/data/query/DBMgrNode.h"
#include "engine/data/query/FieldNode.h"
#include "engine/data/query/NodeProperties.h"
#include "engine/data/query/ProcedureNode.h"
#include "engine/data/query/SqlConditionExprNode.h"
#include "engine/data/query/SqlJoinExprNode.h"
#include "engine/data/query/SqlOrderByExprNode.h"
#include "engine/data/query/SubSqlTable.h"
#include "engine/data/sql/SqlPieces.h"
#include "foundation/archive/CArchiveX.h"

#include <QRegularExpression>

#include <algorithm>
#include <limits>

namespace {

constexpr char16_t firstSymbol = u'ⓐ';
constexpr int letterCount = 26;

// Reads the letters as digits to base 26, with `zero` as 0, and adds 1: "ba" is 1 * 26 + 0 + 1 =
// 27. The clamp in each step keeps long texts from overflowing and leaves room for the final 1.
int numberOf(const QString &digits, char16_t zero)
{
    qint64 number = 0;
    for (const QChar digit : digits)
        number = std::clamp<qint64>(number * letterCount + digit.unicode() - zero, std::numeric_limits<int>::min(),
                                    std::numeric_limits<int>::max() - 1);
    return int(number + 1);
}

// Finds the given tables in front of a dot. A name behind "#" or "?" is that of a widget.
QRegularExpression tablePattern(QStringList tables)
{
    // The pattern takes the first name that fits, so longer ones go first: with DBO and DBO.EMP,
    // the text DBO.EMP.NAME must match as DBO.EMP.
    std::sort(tables.begin(), tables.end(), [](const QString &a, const QString &b) { return a.size() > b.size(); });
    for (QString &table : tables)
        table = QRegularExpression::escape(table);
    // The look behind keeps EMP from matching in TEMP.NAME. The dot is only looked at, so it stays
    // in the text.
    return QRegularExpression(R"((?<![\w$@#?])(?:)" + tables.join('|') + R"()(?=\.))",
                              QRegularExpression::CaseInsensitiveOption |
                                  QRegularExpression::UseUnicodePropertiesOption);
}

template <class Replacement>
QString replaced(const QString &text, const QRegularExpression &pattern, const Replacement &replacement)
{
    QString result;
    qsizetype done = 0;
    for (const QRegularExpressionMatch &match : pattern.globalMatch(text)) {
        result += text.mid(done, match.capturedStart() - done) + replacement(match);
        done = match.capturedEnd();
    }
    return result + text.mid(done);
}

} // namespace

void SQLNode::serialize(CArchiveX &archive)
{
    m_strText = archive.toStringX();
}

void SQLNode::open(const SQLNode &source)
{
    m_strText = source.getText();
}

QString SQLNode::toQuery() const
{
    return scanTableInfo(m_strText);
}

SQLNode *SQLNode::getParent() const
{
    const std::shared_ptr<SQLNode *> parent = m_objParent.lock();
    return parent ? *parent : nullptr;
}

void SQLNode::setParent(SQLNode *parent)
{
    m_objParent = parent ? parent->m_pSelf : nullptr;
}

// A node inside a nested query stops at that query, so its aliases depend on the tables there;
// moveToTopNode() climbs past it.
const DBMgrNode *SQLNode::getRootDBMgrNode() const
{
    for (const SQLNode *node = this; node; node = node->getParent()) {
        if (const auto *query = dynamic_cast<const DBMgrNode *>(node))
            return query;
    }
    return nullptr;
}

const SQLNode *SQLNode::moveToTopNode() const
{
    const SQLNode *node = this;
    while (const SQLNode *parent = node->getParent())
        node = parent;
    return node;
}

int SQLNode::getSqlMode() const
{
    const DBMgrNode *query = getRootDBMgrNode();
    return query ? query->nSqlMode() : -1;
}

int SQLNode::getTableCount() const
{
    const DBMgrNode *query = getRootDBMgrNode();
    return query ? int(query->getTables().size()) : 0;
}

int SQLNode::getMappingFieldIndex(const ListColumn &) const
{
    return -1;
}

std::shared_ptr<SQLNode> SQLNode::createNode(int classCode)
{
    switch (classCode) {
    case 0:
        return std::make_shared<DBMgrNode>();
    case 1:
        return std::make_shared<TableNode>();
    case 2:
        return std::make_shared<SubSqlTable>();
    case 3:
        return std::make_shared<FieldNode>();
    case 4:
        return std::make_shared<SqlExpressionNode>();
    case 5:
        return std::make_shared<SqlJoinExprNode>();
    case 6:
        return std::make_shared<SqlConditionExprNode>();
    case 7:
        return std::make_shared<SqlOrderByExprNode>();
    case 8:
        return std::make_shared<ProcedureNode>();
    case 9:
        return std::make_shared<ParameterNode>();
    default:
        return std::make_shared<SQLNode>();
    }
}

std::shared_ptr<SQLNode> SQLNode::copy()
{
    const std::shared_ptr<SQLNode> copy = newOfSameClass(*this);
    NodeProperties::decode(*copy, NodeProperties::encode(*this));
    return copy;
}

void SQLNode::walk(NodeProperties &properties)
{
    properties.value("strText", m_strText);
    // The parent goes through a local variable, since the link itself is weak and only setParent()
    // can make it from a pointer.
    SQLNode *parent = getParent();
    properties.object("objParent", parent);
    setParent(parent);
}

QString SQLNode::getAliasIntToString(int number)
{
    QString alias;
    // A rest of 0 is still the digit a, so the loop ends with -1, not 0. For 28 the rest is 27: b
    // for 27 % 26, then b for 27 / 26, so "bb". Numbers below 1 give an empty text.
    for (qint64 rest = qint64(number) - 1; rest >= 0; rest = rest < letterCount ? -1 : rest / letterCount)
        alias.prepend(QChar(u'a' + int(rest % letterCount)));
    return alias;
}

int SQLNode::getAliasStringToInt(const QString &alias)
{
    return numberOf(alias.toLower(), u'a');
}

QString SQLNode::getAliasSymbol(int number)
{
    return getAliasSymbolWithString(getAliasIntToString(number));
}

QString SQLNode::getAliasSymbolWithString(const QString &alias)
{
    QString symbol = alias;
    for (QChar &letter : symbol) {
        const char16_t small = letter.toLower().unicode();
        if (small >= u'a' && small <= u'z')
            letter = QChar(small - u'a' + firstSymbol);
    }
    return symbol;
}

// Expects small symbols: Ⓐ lies 26 places before ⓐ and would give a negative number, so callers
// lower the text first.
int SQLNode::getAliasSymbolToInt(const QString &symbol)
{
    return symbol.isEmpty() ? -1 : numberOf(symbol, firstSymbol);
}

QString SQLNode::tableAliasing(const QString &text, const AliasMap &aliasMap, int dbKind)
{
    if (aliasMap.size() < 2)
        return text;
    // Keys are lowered because the pattern ignores case. An empty name would match without any
    // table in the text, so it is left out.
    AliasMap aliases;
    for (auto table = aliasMap.begin(); table != aliasMap.end(); ++table) {
        if (!table.key().isEmpty())
            aliases.insert(table.key().toLower(), table.value());
    }
    const QList<SqlPiece> pieces = sqlPieces(text, dbKind);
    auto piece = pieces.begin();
    return replaced(text, tablePattern(aliases.keys()), [&](const QRegularExpressionMatch &match) {
        // Matches come from left to right, so the piece only moves forward. This relies on the
        // pieces covering the text up to each match.
        while (piece->start + piece->text.size() <= match.capturedStart())
            ++piece;
        const bool isTable = piece->kind == SqlPiece::Code || piece->start == match.capturedStart(); // such as [Order]
        return isTable ? aliases.value(match.captured().toLower(), match.captured()) : match.captured();
    });
}

QString SQLNode::scanTableInfo(const QString &text) const
{
    const bool hasAliases = getTableCount() > 1;
    // ⓑNAME becomes b.NAME among several tables and NAME alone otherwise. Outside of a query the
    // count is 0, so symbols vanish there too.
    return replaced(text, symbolPattern(), [&](const QRegularExpressionMatch &match) {
        const int number = getAliasSymbolToInt(match.captured().toLower());
        return hasAliases ? getAliasIntToString(number) + '.' : QString();
    });
}

const QRegularExpression &SQLNode::symbolPattern()
{
    // A run of circled letters is one symbol: ⓑⓐ is table 27, not tables 2 and 1.
    static const QRegularExpression pattern(QStringLiteral("[ⓐ-ⓩⒶ-Ⓩ]+"));
    return pattern;
}
