#pragma once

#include <QString>

#include <cstdint>
#include <vector>

// What one instruction of the script machine does with its operands a, b and c.
enum class Op : std::uint16_t {
    // a = b op c, in the order of the operator codes in files. n = 1: b is not needed any more
    Add,
    Subtract,
    Multiply,
    Divide,
    Remainder,
    Concat,
    Equal,
    Less,
    Greater,
    LessEqual,
    GreaterEqual,
    NotEqual,
    And,
    Or,
    Negate, // a = -b
    Power,

    // Unless...: go to instruction a unless b and c compare so; If...: go there if they do
    UnlessEqual,
    UnlessLess,
    UnlessGreater,
    UnlessLessEqual,
    UnlessGreaterEqual,
    UnlessNotEqual,
    IfEqual,
    IfLess,
    IfGreater,
    IfLessEqual,
    IfGreaterEqual,
    IfNotEqual,
    Unless, // go to instruction a unless b is true
    If,
    Jump, // go to instruction a

    Copy,  // a = b
    Take,  // a = b, which is not needed any more
    Clear, // the c registers from a on are empty

    // Short ways for the most frequent members. When they work, the general instruction behind them is left out
    Size,       // a = number of elements of the array b (n = 1), or length of its text (n = 5)
    Element,    // a = b[c]
    SetElement, // b[c] = a
    AddElement, // a = index of c, which the array b takes as its last element

    Call,   // a = result of the function with symbol c. b: a free register; the n arguments stand behind it
    Return, // ends the function
    Fail,   // the expression has no value

    // Members. c: the call site
    GetProperty, // a = property of b
    SetProperty, // property of b = a
    Action,      // a = result of a method of b
    GetNamed,    // GetNamed, SetNamed, ActionNamed: members of a widget of the form b, by its name
    SetNamed,
    ActionNamed,
    Format, // a = text b with the arguments in its places
};

// A value: its distance in bytes from the registers of the running function or, with the lowest bit set, from the
// script's global symbols.
using Operand = std::int32_t;

struct Instruction
{
    Op op;
    std::uint16_t n;
    Operand a;
    Operand b;
    Operand c;
};

// What a call of a member fixes beforehand.
struct CallSite
{
    int objectId = -1;
    int propertyId = -1;
    QString name; // of a widget
    std::vector<Operand> args;
    std::vector<Operand> outputs; // for each argument the variable that may take a new value; -1: none
    Operand index = -1;           // stands in brackets behind the widget's name; -1: none
    bool isField = false;         // the receiver is a form field
    bool isSecond = false;        // a member of what another member gave
    bool dropsErrors = false;     // of a write
};

// The instructions of a function, or of the statements outside functions.
struct ScriptCode
{
    struct Rescue
    { // where a failed expression among the instructions [first, last) goes on
        int first;
        int last;
        int target;
    };
    struct Statement
    {
        int first; // instruction
        int id;
        int block; // the statement that holds it; -1: the form
    };

    std::vector<Instruction> instructions;
    std::vector<CallSite> callSites;
    std::vector<Rescue> rescues;       // by first instruction, outer ones in front of inner ones
    std::vector<Statement> statements; // by first instruction
    int function = -1;                 // symbol; -1: the statements outside functions
    int parameters = 0;                // registers for arguments, from 1 on; 0 holds the result
    int locals = 1;                    // registers that are empty at the start, with result and parameters
    int size = 1;                      // all registers

    int rescue(int instruction) const; // the place to go on after a failure; each instruction that can fail has one
    Statement statementAt(int instruction) const; // the statement that the instruction belongs to
};
