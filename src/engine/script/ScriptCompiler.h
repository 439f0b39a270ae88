#pragma once

#include "engine/script/ExeCore.h"
#include "engine/script/ScriptCode.h"

#include <map>
#include <optional>

class FormExe;
class Symbol;

// Turns the stored statements of one function into instructions. Every number in the tables is checked here, so that
// the instructions of a damaged script stay within its values too.
//
// Stored statements are linked, and where one leads depends on the blocks around it: the end of an If goes on behind
// that If, a Continue begins the next pass of its While. The compiler follows the links and always knows in which
// blocks it stands.
class ScriptCompiler
{
public:
    explicit ScriptCompiler(FormExe &form) : m_form(form) {}

    // One call for each compiler. Null: the script is damaged.
    std::unique_ptr<ScriptCode> compileFunction(int symbol);
    std::unique_ptr<ScriptCode> compileGlobals();
    // A function from one of its statements on. The blocks around that statement are not entered again.
    std::unique_ptr<ScriptCode> compileRest(const ScriptCode &function, int statement);

private:
    static constexpr Operand None = -1;

    struct Context
    {                 // a run through the statements of a block
        ExeKind kind; // Form, Function, If or While
        int block;    // its statement; -1: the form
        int parent;   // the context of that statement
    };
    struct Pending
    { // a place that jumps lead to and that is not compiled yet
        int label;
        int clear; // the block that ends there
        int statement;
        int context;
    };
    struct Loop
    {
        int label;
        int body = -1; // labels of a While with a plain condition
        int exit = -1;
    };
    struct Missing
    { // an argument without value becomes an empty one
        int label;
        Operand argument;
        int back;
    };
    struct Node
    { // an item of an expression, with its operands
        const ExprItem *item;
        int left = -1;
        int right = -1;
        bool isPlain = true; // calls nothing and always has a value
    };
    struct Expression
    {
        const BlockExe *block = nullptr; // holds what its items refer to
        std::vector<Node> nodes;         // in the order of evaluation
        std::vector<int> roots;          // the last one is the value; more than one in a damaged script only
        bool isBroken = false;           // an operator lacks its operands
    };
    struct Value
    {
        Operand operand = None; // None: there is no value
        int temp = -1;          // -1: a variable, read where it stands
    };
    struct Variable
    {
        Operand operand = None;
        const Symbol *symbol = nullptr; // of a global one
    };

    std::unique_ptr<ScriptCode> compile(int firstStatement, ExeKind kind, int block);
    void follow(int statement, int context, int from);
    std::optional<int> leave(int statement, const Context &place) const;
    int blockOf(int statement, const Context &place) const;
    const BlockExe &block(int statement) const;

    void assign(const AssignExe &exe, const BlockExe &block);
    void store(const ExprItem &item, const BlockExe &block, Value value);
    bool append(const ExprItem &item, const Expression &value);

    Expression parse(const std::vector<int> *items, const BlockExe &block);
    Value evaluate(const Expression &expression, Operand target = None);
    Value evaluateNode(const Expression &expression, int node, Operand target);
    Value operation(int code, Value left, Value right, Operand target);
    void jump(const Expression &expression, int node, int label, bool when);
    void jumpUnless(const Expression &condition, int label);

    Value item(const ExprItem &item, const BlockExe &block, Operand target);
    Value call(const ExprItem &item, const BlockExe &block, Operand target);
    Value member(const ExprItem &item, const BlockExe &block, Operand target);
    Value format(const ExprItem &item, const BlockExe &block, Operand target);
    std::vector<Expression> arguments(const std::vector<int> &expressions, const BlockExe &block);
    std::vector<Operand> evaluateAll(const std::vector<Expression> &expressions, bool areNeeded = false);
    void evaluateInto(const Expression &expression, Operand target, bool isNeeded = false);
    std::vector<Operand> outputs(const std::vector<Expression> &arguments);
    bool uses(const Expression &expression, const ExprItem &variable);
    bool onlyReads(const ExprItem &item) const;
    Operand widgetIndex(const ExprItem &item, const BlockExe &block);
    Variable variable(const ExprItem &item);

    Value target(Operand wanted);
    Operand temp(int index);
    static Operand global(int symbol);
    int put(Op op, Operand a = 0, Operand b = 0, Operand c = 0, int n = 0);
    Value fail();
    int newSite(CallSite site);
    int newLabel();
    void bind(int label) { m_labels[label] = place(); }
    int place() const { return int(m_code->instructions.size()); }
    void rescue(int first, int label);
    void end();
    bool isTooLarge() const;
    void finish();

    FormExe &m_form;
    std::unique_ptr<ScriptCode> m_code;
    int m_nFunctionExe = -1;
    std::vector<Context> m_contexts;
    std::vector<Pending> m_pending;
    std::vector<Missing> m_missing;
    std::map<std::pair<int, int>, Loop> m_places; // statements by context
    std::map<int, int> m_blocks;                  // the blocks of statements, when only a rest is compiled
    std::vector<int> m_labels;                    // instructions

    // While compiling, register n is the operand 2n. In the end the variables of each block come to stand together,
    // and the intermediate values behind them.
    std::map<std::pair<int, int>, Operand> m_variables; // by statement and symbol
    std::vector<Operand> m_temps;
    int m_nRegisters = 1; // 0 holds the result
    int m_nTempsInUse = 0;
    int m_nDepth = 0;
    int m_nWork = 0;
};
