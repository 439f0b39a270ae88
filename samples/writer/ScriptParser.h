#pragma once

#include "samples/writer/ScriptTables.h"

namespace sample {

// Turns the text of a script into its tables. README.md shows the language. A fault in the text ends the program and
// names its line.
class ScriptParser
{
public:
    // The widgets are those that the script may name, with their script indexes.
    ScriptParser(const QString &text, const QMap<QString, int> &widgets);

    ScriptTables parse();

private:
    struct Token
    {
        enum Kind { Name, Number, Text, Sign, End };
        Kind kind = End;
        QString text;
        int line = 0;
    };
    // A block that is being written: the whole script, a function, an If or a While.
    struct Scope
    {
        int statement = -1;
        ScriptBlock block;
        QMap<QString, int> variables;
    };

    void split(const QString &text);
    void nameFunctions();
    [[noreturn]] void fail(const QString &what) const;
    const Token &token(int ahead = 0) const;
    bool take(const QString &word);
    void expect(const QString &word);
    QString takeName();
    QString eventHandler();

    void function(const QString &name);
    void body();
    void statement();
    void declaration();
    void condition();
    void loop();
    void assign(const ScriptItem *target, int value);
    int create(ScriptStatement::Kind kind);
    int append(ScriptStatement::Kind kind);
    void leadTo(const QList<int> &from, int to);
    void openScope(int statement);
    void closeScope();

    int expression();
    int expressionOf(const QList<int> &items);
    void operation(QList<int> &items, int level);
    void operand(QList<int> &items);
    ScriptItem reference();
    ScriptItem widgetByName(const QString &name);
    void members(ScriptItem &item);
    int member();
    QList<int> arguments();
    ScriptItem constant(const QVariant &value);
    ScriptItem format();
    int addItem(const ScriptItem &item);

    QList<Token> m_tokens;
    int m_at = 0;
    QMap<QString, int> m_widgets;
    QMap<QString, int> m_functions; // name and symbol
    ScriptTables m_tables;
    QList<Scope> m_scopes;
    int m_function = -1;      // the symbol of the function being written
    QList<int> m_ends = {-1}; // statements that lead to the next one written; -1: the script itself
    QList<int> m_returns;
    QList<int> m_breaks;
};

} // namespace sample
