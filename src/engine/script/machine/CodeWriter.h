#pragma once

#include "engine/script/machine/ScriptCode.h"

#include <map>
#include <memory>

// Writes the instructions of one function and gives places to its variables and intermediate values.
class CodeWriter
{
protected:
    static constexpr Operand None = -1;

    struct Value
    {
        Operand operand = None; // None: there is no value
        int temp = -1;          // -1: a variable, read where it stands
    };

    void start(int symbol, int function); // of a function: its symbol and its statement
    std::unique_ptr<ScriptCode> finish();
    bool isTooLarge() const { return m_nWork >= MaxWork; }
    void addWork(int work) { m_nWork += work; }
    void giveUp() { m_nWork = MaxWork; }

    static Operand global(int symbol);
    Operand local(int statement, int symbol); // a variable that the statement declares
    Operand temp(int index);
    Value target(Operand wanted); // the wanted place or, for None, a free one

    int put(Op op, Operand a = 0, Operand b = 0, Operand c = 0, int n = 0);
    Value fail();
    int newSite(CallSite site);
    int place() const { return int(m_code->instructions.size()); } // of the next instruction
    int newLabel();
    void bind(int label) { m_labels[label] = place(); }
    void rescue(int first, int label);

    std::unique_ptr<ScriptCode> m_code;
    int m_nTempsInUse = 0;

private:
    static constexpr int MaxWork = 1 << 21; // a damaged script may link its statements or expressions without end

    // While compiling, register n is the operand 2n. In the end the variables of each block come to stand together,
    // and the intermediate values behind them.
    std::map<std::pair<int, int>, Operand> m_variables; // by statement and symbol
    std::vector<Operand> m_temps;
    int m_nRegisters = 1;      // 0 holds the result
    std::vector<int> m_labels; // instructions
    int m_nFunction = -1;
    int m_nWork = 0;
};
