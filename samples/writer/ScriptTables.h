#pragma once

#include "samples/writer/Archive.h"

namespace sample {

// One element of an expression in postfix order. Which numbers count depends on the kind.
struct ScriptItem
{
    enum Kind {
        Operator,
        Id,
        Call,   // of a function of the script
        Member, // of an object
        MemberOfMember,
        Method,
        MemberOfMethod,
        NamedMember, // of a widget that a text names
        NamedMemberEx,
        NamedMethod,
        NamedMethodEx,
        RowMember, // of a widget in a row
        RowMemberEx,
        RowMethod,
        RowMethodEx,
        Format,
    };

    Kind kind = Id;
    int statement = -1; // whose symbols hold the symbol; -1: those of the whole script
    int symbol = -1;    // the operator's code for an operator
    int line = 0;
    QList<int> args; // expressions, for a format items
    int object = -1; // script index of a widget, or the number of a text
    int member = -1;
    int memberEx = -1;
    bool hasArgsEx = false;
    QList<int> argsEx;
    int row = -1; // expression
};

// The expressions that the statements of a block use, and how many variables it declares.
struct ScriptBlock
{
    QList<ScriptItem> items;
    QList<QList<int>> expressions;
    int variables = 0;
};

struct ScriptStatement
{
    enum Kind { Empty = -1, Function = 1, If, While, Assign, Break, Continue, Return, EndFunction, EndIf, EndWhile };

    Kind kind = Empty;
    int next = -1;
    int condition = -1; // expression of this statement's own block
    int branch = -1;    // where an If or While goes when its condition fails
    int target = -1;    // item, of an assignment
    int value = -1;     // expression
    ScriptBlock block;
};

struct ScriptSymbol
{
    enum Kind { Constant, Variable, Function, Field };

    Kind kind = Variable;
    QVariant value;     // text, double or int of a constant
    QString name;       // of a function or field
    int statement = -1; // of a function
    int line = 0;
};

// A compiled script as the file holds it.
struct ScriptTables
{
    ScriptBlock block;
    int first = -1; // the first statement outside functions
    QList<ScriptStatement> statements;
    QList<ScriptSymbol> symbols;  // the first four: built-in functions, global script, form, parent form
    QStringList texts;            // the names by which items address widgets
    QMap<QString, int> variables; // the symbols of the script's own variables, which queries may read

    void write(Archive &archive, int version) const;
};

} // namespace sample
