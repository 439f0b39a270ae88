/*
 * Loads a compiled script from an archive, links its fixed symbols to engine objects and runs its
 * functions and event handlers. serialize fills the tables first; makeFunctionMap then maps names
 * to symbols, and until it has run, calls by name are refused. Functions are compiled at their
 * first call and kept by symbol. Calls, the global statements and resumed handlers meet in run,
 * which sets up the app and the message box answers around the ScriptMachine. When a message box
 * pauses the machine, run completes the PausedScript from which resume later compiles and runs the
 * rest.
 */
#include "engine/script/machine/FormExe.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DataNotice.h"
#include "engine/document/CScriptDoc.h"
#include "engine/script/ScriptApp.h"
#include "engine/script/ScriptMessageInfo.h"
#include "engine/script/ScriptServer.h"
#include "engine/script/machine/ScriptCompiler.h"
#include "engine/script/machine/ScriptMachine.h"
#include "engine/script/machine/StoredList.h"
#include "engine/script/objects/FieldServer.h"
#include "engine/script/objects/FormServer.h"
#include "engine/script/objects/FuncServer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"
#include "platform/io/Net.h"

#include <QScopedValueRollback>

namespace {

// Places in the global symbol table. The script's own symbols start at FirstVariable, 4, so
// execute can clear from there without losing the linked objects.
enum ServerSymbol { BuiltInFunctions, GlobalScript, ThisForm, ParentForm, FirstVariable };

// The classes of statements by their numbers in files.
std::unique_ptr<ExeCore> newStatement(int stored)
{
    // The numbers belong to the file format and must stay as they are. Functions, ifs and whiles
    // share a class and differ by their kind only.
    switch (stored) {
    case 0:
        return std::make_unique<FormExe>();
    case 1:
        return std::make_unique<DeclVarExe>(ExeKind::Function);
    case 2:
        return std::make_unique<DeclVarExe>(ExeKind::If);
    case 3:
        return std::make_unique<DeclVarExe>(ExeKind::While);
    case 4:
        return std::make_unique<AssignExe>();
    case 5:
        return std::make_unique<ExeCore>(ExeKind::Break);
    case 6:
        return std::make_unique<ExeCore>(ExeKind::Continue);
    case 7:
        return std::make_unique<ExeCore>(ExeKind::Return);
    case 8:
        return std::make_unique<ExeCore>(ExeKind::EndFunction);
    case 9:
        return std::make_unique<ExeCore>(ExeKind::EndIf);
    case 10:
        return std::make_unique<ExeCore>(ExeKind::EndWhile);
    default:
        // Null stands for an empty place as well as for an unknown number; serialize tells the two
        // apart.
        return nullptr;
    }
}

// These handlers run even while another one does: those of the form for Close, Save, SaveEnded, SearchEnded and
// InputEnded, and that of a list which has loaded its rows (80).
bool isForced(const QString &name)
{
    static const QSet<QString> events{"IM35", "IM40", "IM41", "IM42", "IM96"};
    // The position must be above 0: "List1_80" counts, while a bare "_80", found at 0, does not.
    return events.contains(name) || name.indexOf("_80") > 0;
}

} // namespace

FormExe::FormExe() : BlockExe(ExeKind::Form) {}

FormExe::~FormExe() = default;

void FormExe::serialize(CArchiveX &archive)
{
    // A stored statement can itself be a form, whose serialize comes back here, so the depth has
    // to be limited.
    const CArchiveX::Level level(archive);
    if (level.isTooDeep())
        return;
    BlockExe::serialize(archive);
    bool isDamaged = false;
    m_exeTable = readTable(archive, [&] {
        const int stored = archive.toInt();
        // -1 marks an empty place and is no damage. The null stays in the table, because
        // statements are addressed by their index.
        std::unique_ptr<ExeCore> exe = newStatement(stored);
        if (exe)
            exe->serialize(archive);
        else
            isDamaged |= stored != -1;
        return exe;
    });
    if (isDamaged) // the records behind an unknown one are read from the wrong place
        VxLog::error("FormExe.serialize - unknown statement");
    // An Operand is a 32-bit distance in bytes, so the count of symbols is limited by their size.
    // If a Symbol took 64 bytes, 33554431 of them would be the most.
    constexpr int mostSymbols = INT_MAX / int(sizeof(Symbol)); // instructions address them by bytes
    m_gSymbolTable = readTable(
        archive, [&archive] { return Symbol::read(archive); }, mostSymbols);
    m_tempTable = readTable(archive, [&archive] { return archive.toObject().toString(); });
    // One slot for each symbol, still without a value, which means that compiling has not been
    // tried.
    m_functionCodes.resize(m_gSymbolTable.size());
    // Needs both the statements and the symbols, so it comes after all tables are read.
    findKeptResults();
}

// The result of a function belongs to its call. Only where a script reads it outside that function, the last one stays.
void FormExe::findKeptResults()
{
    QHash<int, int> functions; // symbols by statement
    for (std::size_t i = 0; i < m_gSymbolTable.size(); ++i) {
        if (m_gSymbolTable[i].getSymbolKind() == SymbolKind::Function)
            functions.insert(m_gSymbolTable[i].getFuncExeId(), int(i));
    }
    // Marks the global symbols that a block reads, except the one of the function it stands in.
    // With function 7, an item for symbol 7 is passed over in its own body but marked in the body
    // of function 9.
    const auto lookAt = [this](const BlockExe &block, int function) {
        for (const std::unique_ptr<ExprItem> &item : block.exprItems()) {
            const bool isSymbol = item && item->kind != ItemKind::OpItem && item->kind != ItemKind::FuncItem;
            Symbol *symbol = isSymbol && item->exeId == -1 ? getSymbol(item->symId) : nullptr;
            if (symbol && item->symId != function)
                symbol->keepResult();
        }
    };
    // No symbol has the id -1, so here every global symbol that is found gets marked.
    lookAt(*this, -1);
    int function = -1; // its statements stand behind it, up to its end
    for (std::size_t i = 0; i < m_exeTable.size(); ++i) {
        const ExeCore *exe = m_exeTable[i].get();
        // This is set before the block is looked at, so the items of the Function statement itself
        // already count as inside. An EndFunction that is no function's statement gives -1 again.
        if (exe && (exe->getExeKind() == ExeKind::Function || exe->getExeKind() == ExeKind::EndFunction))
            function = functions.value(int(i), -1);
        if (const auto *block = dynamic_cast<const BlockExe *>(exe))
            lookAt(*block, function);
    }
}

bool FormExe::initServerSymbol(CScriptDoc *document)
{
    // Only a table that is too short gives false. A fixed symbol that is missing is logged, and
    // the result is still true.
    if (m_gSymbolTable.size() < FirstVariable)
        return false;
    // Kept for run, which enters this app each time the script runs.
    if (document && document->appSetting())
        m_app = document->appSetting()->appId();
    if (!getSymbol(BuiltInFunctions)) {
        VxLog::error("FormExe.initServerSymbol");
        return true;
    }
    const auto functions = std::make_shared<FuncServer>();
    functions->setDocument(document);
    getSymbol(BuiltInFunctions)->setValueWithCObjectX(functions);
    const ScriptApp *scripts = document && document->appSetting() ? document->appSetting()->scriptApp() : nullptr;
    if (Symbol *symbol = getSymbol(GlobalScript); symbol && scripts) {
        if (const std::shared_ptr<ScriptServer> global = scripts->getScriptServer(ScriptApp::GlobalName))
            symbol->setValueWithCObjectX(global);
    }
    if (Symbol *symbol = getSymbol(ThisForm); symbol && document)
        symbol->setValueWithCObjectX(std::make_shared<FormServer>(document));
    else if (document)
        VxLog::error("FormExe.initServerSymbol");
    return true;
}

// Puts a new FormServer into the symbol at each call, so a later parent takes the place of the
// former one.
bool FormExe::setParentForm(CScriptDoc *parent)
{
    if (m_gSymbolTable.size() < FirstVariable)
        return false;
    if (Symbol *symbol = getSymbol(ParentForm))
        symbol->setValueWithCObjectX(std::make_shared<FormServer>(parent));
    else
        VxLog::error("FormExe.setParentForm");
    return true;
}

void FormExe::makeFunctionMap()
{
    m_mapFunctions.clear();
    for (std::size_t i = 0; i < m_gSymbolTable.size(); ++i) {
        if (m_gSymbolTable[i].getSymbolKind() != SymbolKind::Function)
            continue;
        // The stored result of a function starts as 0. If two functions share a name, the insert
        // below lets the later symbol win.
        m_gSymbolTable[i].setValueWithInt(0);
        m_mapFunctions.insert(m_gSymbolTable[i].name(), int(i));
    }
}

void FormExe::execute()
{
    makeFunctionMap();
    for (std::size_t i = FirstVariable; i < m_gSymbolTable.size(); ++i) {
        const SymbolKind kind = m_gSymbolTable[i].getSymbolKind();
        // Constants keep their stored values, and fields keep the object that bindField gave them.
        if (kind != SymbolKind::Constant && kind != SymbolKind::Field)
            m_gSymbolTable[i].clear();
    }
    // Compiled once; later runs use the same instructions again.
    if (!m_globalCode)
        m_globalCode = ScriptCompiler(*this).compileGlobals();
    VariantX unused;
    if (m_globalCode)
        run(*m_globalCode, "", {}, unused); // a message box ends the run, and nothing goes on after its answer
}

bool FormExe::callMsgHandler(const QString &name, const CVarArrayX &args, VariantX &value)
{
    if (m_mapFunctions.isEmpty())
        return false;
    // A leading @ is cut off, and the handler runs without a look at m_bExecute.
    if (name.startsWith('@'))
        return call(name.mid(1), args, value);
    // Dropping the flag lets this handler run even during another one. "List1_98" has the single
    // underscore that is asked for; "My_List_98" has two and is treated like other names.
    if (name.count('_') == 1 && name.endsWith("_98"))
        m_bExecute = false;
    // An event that arrives while another handler runs is skipped but reported as true, the same
    // as one that was handled.
    return m_bExecute && !isForced(name) ? true : call(name, args, value);
}

bool FormExe::callFunction(const QString &name, const CVarArrayX &args, VariantX &value)
{
    // Unlike callMsgHandler, this does not look at whether a handler is running.
    return !m_mapFunctions.isEmpty() && call(name, args, value);
}

bool FormExe::call(const QString &name, const CVarArrayX &args, VariantX &value)
{
    // An unknown name becomes -1, for which functionCode returns null.
    const ScriptCode *code = functionCode(m_mapFunctions.value(name, -1));
    if (!code) {
        m_bExecute = false;
        return false;
    }
    VxLog::debug(QStringLiteral("스트림 >> %1 실행").arg(name));
    // While this is set, callMsgHandler skips the events that are not forced.
    m_bExecute = true;
    const bool isDone = run(*code, name, args, value);
    m_bExecute = false;
    return isDone;
}

// Runs a handler, or the rest of one whose message box has got its answer. False: it did not come to its end.
bool FormExe::run(const ScriptCode &code, const QString &name, const CVarArrayX &args, VariantX &value,
                  const PausedScript *answered)
{
    const plat::Net::AppScope own(m_app.value_or(plat::Net::app())); // a service goes on while another app is open
    // The former value comes back on every way out, exceptions included.
    const QScopedValueRollback reading(g_userWaits, false);
    // The answers are for the statement that showed the boxes, not for a handler that runs in between.
    ScriptMessageInfo *info = ScriptMessageInfo::sharedInstance();
    // A fresh run starts with no answers, a resumed one with those of its pause. The former list
    // is put back after the run.
    const QList<int> others = std::exchange(info->m_answers, answered ? answered->m_answers : QList<int>());
    bool isDone = false;
    try {
        isDone = ScriptMachine::instance().run(*this, code, args, value);
    } catch (const ScriptPause &pause) { // the buttons of its message box bring the rest
        // isDone stays false for a paused run. The name is kept because resume needs it for the
        // log and for a further pause.
        PausedScript &script = *pause.script();
        script.m_eventName = name;
        // The rest can pause again; where isBehind holds, the answers given so far go along to the
        // next resume.
        if (answered && script.isBehind(*answered))
            script.m_answers = answered->m_answers;
    }
    info->m_answers = others;
    return isDone;
}

void FormExe::resume(const PausedScript &script)
{
    const ScriptCode *function = functionCode(script.m_function);
    // The rest is compiled anew for each resume and lives only until this method ends. Without the
    // function's code or a rest to run, nothing happens.
    const auto rest = function ? ScriptCompiler(*this).compileRest(*function, script.m_statement) : nullptr;
    if (!rest)
        return;
    VxLog::debug(QStringLiteral("스트림 >> %1 실행 (ScriptMessageInfo)").arg(script.m_eventName));
    VariantX unused;
    run(*rest, script.m_eventName, {}, unused, &script);
    m_bExecute = false;
}

Symbol *FormExe::getSymbol(int id)
{
    const bool exists = id >= 0 && id < int(m_gSymbolTable.size());
    // A place of kind None counts as missing, so callers need just the null check.
    return exists && m_gSymbolTable[id].getSymbolKind() != SymbolKind::None ? &m_gSymbolTable[id] : nullptr;
}

const ExeCore *FormExe::getExecute(int id) const
{
    return id >= 0 && id < int(m_exeTable.size()) ? m_exeTable[id].get() : nullptr;
}

QString FormExe::getTempString(int id) const
{
    return id >= 0 && id < int(m_tempTable.size()) ? m_tempTable[id] : QString("");
}

const ScriptCode *FormExe::compileFunction(int symbol)
{
    if (symbol < 0 || symbol >= int(m_functionCodes.size()))
        return nullptr;
    // There are two levels: an optional without value was never tried, while one that holds null
    // was tried and gave no code. A failed function is therefore not compiled again at each call.
    if (!m_functionCodes[symbol])
        m_functionCodes[symbol] = ScriptCompiler(*this).compileFunction(symbol);
    return m_functionCodes[symbol]->get();
}

void FormExe::bindField(Symbol &symbol)
{
    // A field that already has its server keeps it, so binding twice does no harm.
    if (symbol.isExeServer())
        return;
    const Symbol *form = getSymbol(ThisForm);
    if (!form)
        return;
    const auto field = std::make_shared<FieldServer>(symbol.name());
    // The symbol holds the server before initialize links it to the form, which is taken from the
    // ThisForm symbol.
    symbol.setValueWithCObjectX(field);
    field->initialize(form->objectAs<FormServer>());
}
