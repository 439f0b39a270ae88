/*
 * Turns linked statements into instructions by following the links and keeping track of the blocks
 * around each statement. Each way to compile sets up an outermost context for compile(), which
 * lets follow() run down one chain and then takes up the places that jumps lead to, last one
 * first, until none is left. Inside an If or While follow() asks leave() whether the block is
 * over. A statement is compiled once for each context it is met in; m_places remembers it, so that
 * meeting it again gives a jump instead of the same code.
 */
#include "engine/script/machine/ScriptCompiler.h"

#include "engine/script/machine/FormExe.h"
#include "foundation/io/VxLog.h"

std::unique_ptr<ScriptCode> ScriptCompiler::compileFunction(int symbol)
{
    const Symbol *function = m_form.getSymbol(symbol);
    const int statement = function ? function->getFuncExeId() : -1;
    const ExeCore *exe = m_form.getExecute(statement);
    if (!exe || exe->getExeKind() != ExeKind::Function)
        return nullptr;
    start(symbol, statement);
    return compile(exe->nextExeId(), ExeKind::Function, statement);
}

std::unique_ptr<ScriptCode> ScriptCompiler::compileGlobals()
{
    start(-1, -1);
    return compile(m_form.nextExeId(), ExeKind::Form, -1);
}

// Takes over the holders from the finished function first. follow() sees the rest with only the
// function around it and would note the function as holder of a statement that really stands in an
// If; its try_emplace keeps an entry that is there already.
std::unique_ptr<ScriptCode> ScriptCompiler::compileRest(const ScriptCode &function, int statement)
{
    for (const ScriptCode::Statement &one : function.statements)
        m_blocks.emplace(one.id, one.block);
    const int block = m_form.getSymbol(function.function)->getFuncExeId();
    start(function.function, block);
    return compile(statement, ExeKind::Function, block);
}

std::unique_ptr<ScriptCode> ScriptCompiler::compile(int firstStatement, ExeKind kind, int block)
{
    m_contexts.push_back({kind, block, -1});
    follow(firstStatement, 0, -1);
    while (!m_pending.empty()) {
        const Pending one = m_pending.back();
        m_pending.pop_back();
        bind(one.label);
        put(Op::Clear, one.clear);
        follow(one.statement, one.context, one.clear);
    }
    completeArguments();
    // Once isTooLarge() holds, follow() returns at once, so the loop above only empties m_pending.
    // The half-compiled code is dropped here.
    if (isTooLarge()) {
        VxLog::error("ScriptCompiler.compile - damaged script");
        return nullptr;
    }
    return finish();
}

// Compiles a statement and what runs behind it, up to a place that is compiled already. `from` ran in front of it.
void ScriptCompiler::follow(int statement, int context, int from)
{
    while (!isTooLarge()) {
        const Context place = m_contexts[context];
        const ExeCore *exe = m_form.getExecute(statement);
        if (place.kind == ExeKind::If || place.kind == ExeKind::While) {
            // Leaves one block in each turn: a Return inside an If inside a While clears the If,
            // then the While, and is compiled in the context of the function.
            if (const std::optional<int> outside = leave(statement, place)) {
                put(Op::Clear, place.block);
                statement = *outside;
                context = place.parent;
                from = place.block;
                continue;
            }
        } else if (!exe ||
                   (place.kind == ExeKind::Form ? statement == from : exe->getExeKind() == ExeKind::EndFunction)) {
            // The form ends at a statement that is linked to itself, a function at its
            // EndFunction, and both where a link leads to no statement. For If and While leave()
            // deals with a missing statement, so exe is not null below.
            end();
            return;
        }

        const auto [known, isNew] = m_places.try_emplace({statement, context});
        Loop &loop = known->second;
        if (!isNew) {
            m_nTempsInUse = 0;
            // A While with a plain condition gets the test at both ends: leave unless it holds,
            // the body, back to the body if it holds, jump to the exit. If the repeated test fails
            // to give a value, rescue() leads to the exit too.
            if (loop.body >= 0) { // repeating the condition here saves a jump in each pass
                const auto &repeated = static_cast<const DeclVarExe &>(*exe);
                const Expression condition = parse(repeated.getExprExe(repeated.condition()), repeated);
                const int first = this->place();
                jump(condition, condition.roots.back(), loop.body, true);
                rescue(first, loop.exit);
                put(Op::Jump, loop.exit);
            } else {
                put(Op::Jump, loop.label);
            }
            return;
        }
        addWork(10); // the block of a damaged script may hold itself
        loop.label = newLabel();
        bind(loop.label);
        // The first holder noted for a statement stays, also when it is compiled again in another
        // context.
        const int holder = m_blocks.try_emplace(statement, place.block).first->second;
        m_code->statements.push_back({this->place(), statement, holder});
        m_nTempsInUse = 0;
        from = statement;
        switch (exe->getExeKind()) {
        case ExeKind::Assign:
            assign(static_cast<const AssignExe &>(*exe), block(holder));
            statement = exe->nextExeId();
            break;
        case ExeKind::If:
        case ExeKind::While: {
            const auto &inner = static_cast<const DeclVarExe &>(*exe);
            // Without a condition the block is entered untested and no place behind it becomes
            // pending.
            if (inner.condition() != -1) {
                const Expression condition = parse(inner.getExprExe(inner.condition()), inner);
                if (condition.nodes.empty()) { // nothing follows a condition that does not exist
                    statement = -1;
                    break;
                }
                // The way around the block goes on in the outer context. If it leads to the
                // block's own end mark, compiling starts behind that mark, because in an outer
                // block of the same kind the mark would be taken for the end of that one.
                const ExeCore *branch = m_form.getExecute(inner.branch());
                const ExeKind end = exe->getExeKind() == ExeKind::If ? ExeKind::EndIf : ExeKind::EndWhile;
                const int otherwise = newLabel();
                m_pending.push_back({otherwise, statement,
                                     branch && branch->getExeKind() == end ? branch->nextExeId() : inner.branch(),
                                     context});
                jumpUnless(condition, otherwise);
                if (exe->getExeKind() == ExeKind::While && !condition.isBroken && condition.roots.size() == 1 &&
                    condition.nodes.back().isPlain) {
                    loop.body = newLabel();
                    loop.exit = otherwise;
                    bind(loop.body);
                }
            }
            m_contexts.push_back({exe->getExeKind(), statement, context});
            context = int(m_contexts.size()) - 1;
            statement = exe->nextExeId();
            break;
        }
        case ExeKind::Break:
        case ExeKind::Continue: { // leads out of its block, as to the step of a for loop, which is met there first
            // m_pending is taken from the back, so a place put in front comes last. If its
            // statement is compiled by then, follow() just adds a jump to it.
            const int outside = newLabel();
            put(Op::Jump, outside);
            m_pending.insert(m_pending.begin(), {outside, place.block, exe->nextExeId(), context});
            return;
        }
        case ExeKind::Form:
        case ExeKind::Function: // both stand outside every chain of statements
            statement = -1;
            break;
        default:
            statement = exe->nextExeId();
        }
    }
}

// Whether the statement ends the If or While around it, and which one the block around that sees next.
std::optional<int> ScriptCompiler::leave(int statement, const Context &place) const
{
    const bool isWhile = place.kind == ExeKind::While;
    const ExeCore *exe = m_form.getExecute(statement);
    // A chain that stops inside a While leads to the While itself, which m_places knows in the
    // outer context, so a jump back results. In an If, -1 passes the question on to the block
    // around it.
    if (!exe)
        return isWhile ? place.block : -1; // the next pass of the While
    const ExeCore *next = m_form.getExecute(exe->nextExeId());
    switch (exe->getExeKind()) {
    case ExeKind::Return:
        return statement;
    case ExeKind::EndIf:
        return isWhile ? std::nullopt : std::optional(exe->nextExeId());
    case ExeKind::EndWhile:
        return isWhile ? std::optional(exe->nextExeId()) : std::nullopt;
    case ExeKind::Continue:
        if (isWhile)
            return place.block;
        // Without a next statement the Continue climbs out of the If towards its While. Otherwise
        // it stays, and follow() jumps to where its link leads.
        return next ? std::nullopt : std::optional(statement);
    case ExeKind::Break: // the While around the If handles it
        // In the While the link of the Break is followed to the EndWhile, and from there behind
        // the loop.
        return !isWhile && next && next->getExeKind() == ExeKind::EndWhile ? std::optional(statement) : std::nullopt;
    default:
        return std::nullopt;
    }
}

// -1 stands for the form as the outermost block. Any other id has to be that of a block statement,
// since the cast does not test it.
const BlockExe &ScriptCompiler::block(int statement) const
{
    return statement == -1 ? m_form : static_cast<const BlockExe &>(*m_form.getExecute(statement));
}

void ScriptCompiler::end()
{
    // The result stands in register 0. If the function keeps its result, the global symbol gets a
    // copy, and rescue() makes sure that Return is reached even when copying fails.
    const Symbol *function = m_form.getSymbol(m_code->function);
    if (function && function->isResultKept()) {
        const int next = newLabel();
        const int first = put(Op::Copy, global(m_code->function), 0);
        rescue(first, next);
        bind(next);
    }
    put(Op::Return);
}
