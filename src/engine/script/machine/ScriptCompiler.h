#pragma once

#include "engine/script/machine/ExpressionCompiler.h"

#include <optional>

// Turns the stored statements of one function into instructions.
//
// Stored statements are linked, and where one leads depends on the blocks around it: the end of an If goes on behind
// that If, a Continue begins the next pass of its While. The compiler follows the links and always knows in which
// blocks it stands.
class ScriptCompiler : private ExpressionCompiler
{
public:
    explicit ScriptCompiler(FormExe &form) : ExpressionCompiler(form) {}

    // One call for each compiler. Null: the script is damaged.
    std::unique_ptr<ScriptCode> compileFunction(int symbol);
    std::unique_ptr<ScriptCode> compileGlobals();
    // A function from one of its statements on. The blocks around that statement are not entered again.
    std::unique_ptr<ScriptCode> compileRest(const ScriptCode &function, int statement);

private:
    struct Context
    {                 // a run through the statements of a block
        ExeKind kind; // Form, Function, If or While
        int block;    // its statement; -1: the form
        int parent;   // the context of that statement
    };
    struct Pending
    { // a place that jumps lead to and that is not compiled yet; the last one comes next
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

    std::unique_ptr<ScriptCode> compile(int firstStatement, ExeKind kind, int block);
    void follow(int statement, int context, int from);
    std::optional<int> leave(int statement, const Context &place) const;
    const BlockExe &block(int statement) const;
    void end();

    std::vector<Context> m_contexts;
    std::vector<Pending> m_pending;
    std::map<std::pair<int, int>, Loop> m_places; // statements by context
    std::map<int, int> m_blocks;                  // by statement: the block whose tables hold its expressions
};
