#pragma once

#include "samples/writer/Archive.h"

namespace sample {

// A part of a stored statement. In its text the letters ⓐ, ⓑ, ... stand for the tables 1, 2, ...: "ⓐNAME".
struct SqlNode
{
    explicit SqlNode(const QString &nodeText = {}) : text(nodeText) {}
    virtual ~SqlNode() = default;
    virtual int code() const { return 10; } // the class number in lists that hold several kinds
    virtual void write(Archive &archive) const { archive.text(text); }

    QString text;
};

using SqlNodes = std::vector<std::shared_ptr<SqlNode>>;

struct Expression : SqlNode
{
    using SqlNode::SqlNode;
    int code() const override { return 4; }
};

struct SqlCondition : Expression
{
    enum Operator { Equal, Greater, Less, GreaterEqual, LessEqual, NotEqual, Between, In, NotIn, StartsWith, Contains };
    enum Connector { None = -1, And, Or };

    SqlCondition(const QString &first, Operator comparison, const QString &second, Connector nodeConnector = None);
    int code() const override { return 6; }
    void write(Archive &archive) const override;

    Connector connector;
    Operator comparison;
    std::shared_ptr<SqlNode> operands[3]; // null: absent
};

struct Join : Expression
{
    enum Kind { Inner, LeftOuter, FullOuter };

    explicit Join(Kind joinKind = Inner) : kind(joinKind) {}
    int code() const override { return 5; }
    void write(Archive &archive) const override;

    Kind kind;
    SqlNodes conditions;
};

struct OrderBy : Expression
{
    explicit OrderBy(const QString &expression, bool isAscending = true)
        : Expression(expression), ascending(isAscending)
    {}
    int code() const override { return 7; }
    void write(Archive &archive) const override;

    bool ascending;
};

// A value that a column shares with further variables.
struct Tie : SqlNode
{
    void write(Archive &archive) const override;

    QString name;
    QString variable;
    bool isScriptVariable = false;
};

struct SqlField : SqlNode
{
    enum Kind { Column, Average, Count, Sum, Minimum, Maximum, Substring, IfNull, Free };
    enum DataType { Unset, Integer, Double = 4, DateTime = 5 }; // unset: written between quotes

    explicit SqlField(const QString &column = {}, const QString &variable = {});
    void write(Archive &archive) const override;

    QString name;
    QString alias;
    QString tail;
    QStringList variables; // "#NAME": the widget or script variable NAME
    int kind = Column;
    int dataType = Unset;
    int fieldIndex = -1;
    bool isLoadKey = false;
    QString key;
    bool autoIncrease = false;
    std::vector<std::shared_ptr<Tie>> ties;
};

struct SqlTable : SqlNode
{
    explicit SqlTable(const QString &name = {}, int tableIndex = 1) : SqlNode(name), index(tableIndex) {}
    int code() const override { return 1; }
    void write(Archive &archive) const override;

    int dbIndex = 0;
    int index; // 1 is ⓐ
    int kind = 0;
    int tag = 0;
    std::vector<std::shared_ptr<SqlField>> fields;
};

struct SqlParameter : SqlNode
{
    using SqlNode::SqlNode;
    void write(Archive &archive) const override;

    bool isDbBase = false;
    bool isUsed = true;
    int length = 0;
    int direction = 0; // in, in and out, out
    int dataType = 8;  // 1 int, 4 double, 5 date and time, 8 text
    QStringList variables;
};

struct Procedure : SqlNode
{
    using SqlNode::SqlNode;
    int code() const override { return 8; }
    void write(Archive &archive) const override;

    int dbIndex = 0;
    std::vector<std::shared_ptr<SqlParameter>> parameters;
};

// A statement. Its text is its name, by which others refer to it.
struct Statement : SqlNode
{
    enum Mode { Select, Insert, Update, Delete, CallProcedure, FreeText };

    explicit Statement(const QString &name = {}, Mode statementMode = Select) : SqlNode(name), mode(statementMode) {}
    int code() const override { return 0; }
    void write(Archive &archive) const override;

    Mode mode;
    bool distinct = false;
    bool unionAll = false;
    SqlNodes tables, joins, where, groupBy, having, orderBy, unions, procedures;
};

// A table whose rows come from a statement.
struct SubQuery : SqlTable
{
    using SqlTable::SqlTable;
    int code() const override { return 2; }
    void write(Archive &archive) const override;

    std::shared_ptr<Statement> statement;
};

// A statement of the form itself, with the fields that its columns feed.
struct Query : Object
{
    enum Flag { LoadAlone = 1 << 2, UserEdit = 1 << 4, Automatic = 1 << 6, OuterSql = 1 << 7, Browse = 1 << 8 };

    explicit Query(const QString &name = {}, Statement::Mode mode = Statement::Select) : statement(name, mode) {}
    int classId() const override { return 264; }
    void write(Archive &archive) const override;

    Statement statement;
    int flags = 0;
    int dbIndex = 0;
    int sqlIndex = 0;
    int page = 0;
    QString tieLoad;
    QString freeText;
    std::vector<std::shared_ptr<SqlCondition>> navigationKeys;
    std::vector<std::shared_ptr<SqlCondition>> scrollKeys;
    QList<int> fieldIndexes;
};

} // namespace sample
