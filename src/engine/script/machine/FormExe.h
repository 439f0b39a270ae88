#pragma once

#include "engine/script/machine/ExeCore.h"
#include "engine/script/machine/ScriptCode.h"
#include "engine/script/machine/Symbol.h"

#include <QHash>

#include <optional>

class CScriptDoc;
class CVarArrayX;
class PausedScript;

// The compiled script of one document: its tables as they are stored, and the instructions made from them when a
// function first runs.
class FormExe : public BlockExe, public std::enable_shared_from_this<FormExe>
{
public:
    FormExe();
    ~FormExe() override;

    void serialize(CArchiveX &archive) override;

    // The first four symbols: the built-in functions, the app's global script, this form and its parent form.
    // false: the script has fewer than four symbols and cannot run.
    bool initServerSymbol(CScriptDoc *document);
    bool setParentForm(CScriptDoc *parent);

    bool useEBLSource() const { return m_bUseEBLSource; } // positions count from 1
    void setUseEBLSource(bool oneBased) { m_bUseEBLSource = oneBased; }

    void makeFunctionMap();
    void execute(); // the statements outside functions; clears the global variables first

    // Runs an event's handler unless another one is running; see ScriptServer.
    bool callMsgHandler(const QString &name, const CVarArrayX &args, VariantX &value);
    bool callFunction(const QString &name, const CVarArrayX &args, VariantX &value);

    Symbol *getSymbol(int id);               // of the form's global table; null outside
    const ExeCore *getExecute(int id) const; // null outside the table and for an empty place
    QString getTempString(int id) const;     // "" outside the table

private:
    friend class ExpressionCompiler;
    friend class PausedScript;
    friend class ScriptMachine;

    bool call(const QString &name, const CVarArrayX &args, VariantX &value);
    bool run(const ScriptCode &code, const QString &name, const CVarArrayX &args, VariantX &value,
             const PausedScript *answered = nullptr);
    void resume(const PausedScript &script);
    const ScriptCode *functionCode(int symbol) // null when the symbol is no function that can run
    {
        const bool isKnown = std::size_t(symbol) < m_functionCodes.size() && m_functionCodes[symbol];
        return isKnown ? m_functionCodes[symbol]->get() : compileFunction(symbol);
    }
    const ScriptCode *compileFunction(int symbol);
    void bindField(Symbol &symbol);
    void findKeptResults();

    std::vector<std::unique_ptr<ExeCore>> m_exeTable;
    std::vector<Symbol> m_gSymbolTable; // never grows once it is read: instructions address its places
    std::vector<QString> m_tempTable;
    QHash<QString, int> m_mapFunctions;                                      // symbols by name
    std::vector<std::optional<std::unique_ptr<ScriptCode>>> m_functionCodes; // by symbol; none before the first call
    std::unique_ptr<ScriptCode> m_globalCode;
    bool m_bExecute = false; // a handler is running
    bool m_bUseEBLSource = false;
    int m_nCallDepth = 0;
    std::optional<QString> m_app; // whose script it is
};
