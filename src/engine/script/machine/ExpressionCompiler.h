#pragma once

#include "engine/script/machine/CodeWriter.h"
#include "engine/script/machine/ExeCore.h"

class FormExe;
class Symbol;

// Turns stored expressions and assignments into instructions. Every number in the tables is checked here, so that the
// instructions of a damaged script stay within its values too.
class ExpressionCompiler : protected CodeWriter
{
protected:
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

    explicit ExpressionCompiler(FormExe &form) : m_form(form) {}

    void assign(const AssignExe &exe, const BlockExe &block);
    Expression parse(const std::vector<int> *items, const BlockExe &block);
    void jump(const Expression &expression, int node, int label, bool when);
    void jumpUnless(const Expression &condition, int label);
    void completeArguments(); // once, behind everything else

    FormExe &m_form;

private:
    struct Missing
    { // an argument without value becomes an empty one
        int label;
        Operand argument;
        int back;
    };
    struct Variable
    {
        Operand operand = None;
        const Symbol *symbol = nullptr; // of a global variable
    };

    void store(const ExprItem &item, const BlockExe &block, Value value);
    bool append(const ExprItem &item, const Expression &value);
    bool uses(const Expression &expression, const ExprItem &variable);

    Value evaluate(const Expression &expression, Operand target = None);
    Value evaluateNode(const Expression &expression, int node, Operand target);
    Value operation(int code, Value left, Value right, Operand target);

    Value item(const ExprItem &item, const BlockExe &block, Operand target);
    Value call(const ExprItem &item, const BlockExe &block, Operand target);
    Value member(const ExprItem &item, const BlockExe &block, Operand target);
    Value format(const ExprItem &item, const BlockExe &block, Operand target);
    std::vector<Expression> arguments(const std::vector<int> &expressions, const BlockExe &block);
    std::vector<Operand> evaluateAll(const std::vector<Expression> &expressions, bool areNeeded = false);
    void evaluateInto(const Expression &expression, Operand target, bool isNeeded = false);
    std::vector<Operand> outputs(const std::vector<Expression> &arguments);
    bool onlyReads(const ExprItem &item) const;
    Operand widgetIndex(const ExprItem &item, const BlockExe &block);
    Variable variable(const ExprItem &item);

    std::vector<Missing> m_missing;
    int m_nDepth = 0;
};
