#pragma once

#include "engine/script/machine/ExprItem.h"

#include <memory>
#include <vector>

class CArchiveX;

enum class ExeKind {
    Assign, // also a call whose result nobody takes
    Form,
    Function,
    If,
    While,
    Break,
    Continue,
    Return,
    EndFunction,
    EndIf,
    EndWhile,
};

// A stored statement of a compiled script. Statements name each other by their number in the script, -1 being none.
class ExeCore
{
public:
    explicit ExeCore(ExeKind kind) : m_kind(kind) {}
    virtual ~ExeCore() = default;

    virtual void serialize(CArchiveX &archive);

    ExeKind getExeKind() const { return m_kind; }
    int nextExeId() const { return m_wNextExeId; } // the statement that follows

private:
    ExeKind m_kind;
    int m_wNextExeId = -1;
};

// Stores the value of an expression.
class AssignExe : public ExeCore
{
public:
    AssignExe() : ExeCore(ExeKind::Assign) {}

    void serialize(CArchiveX &archive) override;

    int target() const { return m_wLOpndKey; } // an item of the surrounding block; -1: the value is dropped
    int value() const { return m_wROpndKey; }  // an expression of the surrounding block

private:
    int m_wLOpndKey = -1;
    int m_wROpndKey = -1;
};

// A statement that holds others, with the expressions that these use.
class BlockExe : public ExeCore
{
public:
    using ExeCore::ExeCore;

    void serialize(CArchiveX &archive) override;

    const ExprItem *getExprItem(int id) const;        // null outside the table and for an empty place
    const std::vector<int> *getExprExe(int id) const; // the items of an expression in postfix order; null outside
    const std::vector<std::unique_ptr<ExprItem>> &exprItems() const { return m_exprItemTable; }

private:
    std::vector<std::unique_ptr<ExprItem>> m_exprItemTable;
    std::vector<std::vector<int>> m_exprExeTable;
};

// A block with variables of its own: a function, whose parameters come first, or an If or While.
class DeclVarExe : public BlockExe
{
public:
    using BlockExe::BlockExe;

    void serialize(CArchiveX &archive) override;

    int symbolCount() const { return m_nSymbols; }
    int condition() const { return m_wCondKey; } // an expression of this block; -1: always true
    int branch() const { return m_wBranchKey; }  // the statement that follows when the condition is false

private:
    int m_nSymbols = 0;
    int m_wCondKey = -1;
    int m_wBranchKey = -1;
};
