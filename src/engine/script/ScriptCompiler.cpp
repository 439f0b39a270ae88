/*
 * Turns a form's linked statements and postfix expressions into a flat list of instructions for a
 * function, the rest of a function or the global statements. compile() follows the main chain and
 * then the branches waiting in m_pending; parse() builds trees and the evaluate methods put their
 * instructions. Until finish() runs, jumps aim at labels, local registers have even numbers and
 * global symbols odd ones. A value that cannot be had sends the run to the label of the rescue
 * range around it. The tables are not emptied between compiles, so a compiler serves for one
 * compile.
 */
#include "engine/script/ScriptCompiler.h"

#include "engine/script/FormExe.h"
#include "foundation/VxLog.h"

#include <algorithm>

namespace {

// Far above what any script needs; a damaged one may link its statements or expressions without end.
constexpr int MaxWork = 1 << 21;
// evaluateNode() counts its nested calls against this. Past 200 it raises the work to MaxWork, so
// the whole compile gives up before the stack runs out. jump() splits conditions only down to a
// quarter of it, 50.
constexpr int MaxDepth = 200;

// Operator items carry these codes in symId. Adding the code to Op::Add gives the instruction, and
// adding the code less 6 to Op::IfEqual or Op::UnlessEqual gives the comparing jump, so Op must
// keep the same order: code 11 is 5 places behind the first comparison.
enum OperatorCode {
    Plus = 0,
    Division = 3,
    Concatenation = 5,
    Equality = 6,
    Inequality = 11,
    LogicalAnd = 12,
    LogicalOr = 13,
    Negation = 14,
    Power = 15
};

enum Member { ElementMember = 0, CountMember = 1, AddMember = 2, LengthMember = 5, ElementMemberEverywhere = 203 };

bool isOperator(const ExprItem *item, int code)
{
    return item->kind == ItemKind::OpItem && item->symId == code;
}

bool isComparison(const ExprItem *item)
{
    return item->kind == ItemKind::OpItem && item->symId >= Equality && item->symId <= Inequality;
}

bool isNamed(ItemKind kind)
{
    return kind >= ItemKind::TempItem && kind <= ItemKind::FuncTempItemExS;
}

bool isMethod(ItemKind kind)
{
    switch (kind) {
    case ItemKind::FuncObjItem:
    case ItemKind::FuncObjItemEx:
    case ItemKind::FuncTempItem:
    case ItemKind::FuncTempItemEx:
    case ItemKind::FuncTempItemS:
    case ItemKind::FuncTempItemExS:
        return true;
    default:
        return false;
    }
}

Op shifted(Op first, int places)
{
    return Op(int(first) + places);
}

bool canFail(Op op)
{
    return op == Op::Divide || op == Op::Call || op >= Op::Fail; // Return stands in no expression
}

// The operands of an instruction that are values; bit 0 stands for a.
int valueOperands(Op op)
{
    // Each bit marks an operand that finish() turns into a register offset. 7 means a, b and c; 6
    // leaves out a, which is a label; 3 leaves out c, which may be the number of a call site or a
    // symbol. A wrong mask would scale such a number or leave a register unplaced.
    if (op <= Op::Power)
        return op == Op::Negate ? 3 : 7;
    if (op <= Op::IfNotEqual)
        return 6;
    switch (op) {
    case Op::Unless:
    case Op::If:
        return 2;
    case Op::Jump:
    case Op::Return:
    case Op::Fail:
        return 0;
    case Op::Clear:
        return 1;
    case Op::Element:
    case Op::SetElement:
    case Op::AddElement:
        return 7;
    default:
        return 3;
    }
}

bool isJump(Op op)
{
    // finish() reads a of these as a label, so a new jump belongs inside this range and needs bit
    // 0 clear in valueOperands().
    return op >= Op::UnlessEqual && op <= Op::Jump;
}

} // namespace

// Answers null when the symbol has no function statement or when the compile gives up. Compiling
// starts behind the function's head statement, whose id also names the block that holds the
// parameters.
std::unique_ptr<ScriptCode> ScriptCompiler::compileFunction(int symbol)
{
    const Symbol *function = m_form.getSymbol(symbol);
    const int statement = function ? function->getFuncExeId() : -1;
    const ExeCore *exe = m_form.getExecute(statement);
    if (!exe || exe->getExeKind() != ExeKind::Function)
        return nullptr;
    m_code = std::make_unique<ScriptCode>();
    m_code->function = symbol;
    return compile(exe->nextExeId(), ExeKind::Function, statement);
}

std::unique_ptr<ScriptCode> ScriptCompiler::compileGlobals()
{
    m_code = std::make_unique<ScriptCode>();
    return compile(m_form.nextExeId(), ExeKind::Form, -1);
}

std::unique_ptr<ScriptCode> ScriptCompiler::compileRest(const ScriptCode &function, int statement)
{
    // The rest starts in a plain function context even if the statement stands inside an If or
    // While. The blocks recorded by the first compile then tell blockOf() whose tables hold its
    // expressions.
    for (const ScriptCode::Statement &one : function.statements)
        m_blocks.emplace(one.id, one.block);
    m_code = std::make_unique<ScriptCode>();
    m_code->function = function.function;
    return compile(statement, ExeKind::Function, m_form.getSymbol(function.function)->getFuncExeId());
}

std::unique_ptr<ScriptCode> ScriptCompiler::compile(int firstStatement, ExeKind kind, int block)
{
    m_nFunctionExe = block;
    m_contexts.push_back({kind, block, -1});
    follow(firstStatement, 0, -1);
    // The branch added last is compiled first, and following it may add more. A branch starts at
    // the label its condition jumps to and clears the variables of the If or While in front of it.
    while (!m_pending.empty()) {
        const Pending one = m_pending.back();
        m_pending.pop_back();
        bind(one.label);
        put(Op::Clear, one.clear);
        follow(one.statement, one.context, one.clear);
    }
    // These detours stand behind the last statement, so a run without failures does not pass
    // through them. They empty the argument's register and jump back behind the argument. The
    // branches add to the list too, so it has to wait for them.
    for (const Missing &one : m_missing) {
        bind(one.label);
        put(Op::Clear, one.argument, 0, 1);
        put(Op::Jump, one.back);
    }
    if (isTooLarge()) {
        VxLog::error("ScriptCompiler.compile - damaged script");
        return nullptr;
    }
    finish();
    return std::move(m_code);
}

// Compiles a statement and what runs behind it, up to a place that is compiled already. `from` ran in front of it.
void ScriptCompiler::follow(int statement, int context, int from)
{
    while (!isTooLarge()) {
        const Context place = m_contexts[context];
        const ExeCore *exe = m_form.getExecute(statement);
        if (place.kind == ExeKind::If || place.kind == ExeKind::While) {
            // Leaving may take several rounds. A Return inside an If inside a While is handed from
            // the If to the While and then to the function, and each round clears the variables of
            // the block it leaves.
            if (const std::optional<int> outside = leave(statement, place)) {
                put(Op::Clear, place.block);
                statement = *outside;
                context = place.parent;
                from = place.block;
                continue;
            }
        } else if (!exe ||
                   (place.kind == ExeKind::Form ? statement == from : exe->getExeKind() == ExeKind::EndFunction)) {
            end();
            return;
        }

        // The context is part of the key, so a statement reached from two blocks is compiled once
        // for each. Reached again in the same context it becomes a jump and following stops, which
        // also ends links that run in a circle.
        const auto [known, isNew] = m_places.try_emplace({statement, context});
        Loop &loop = known->second;
        if (!isNew) {
            m_nTempsInUse = 0;
            // The body label is set for a While alone, so the cast holds. A true condition goes
            // straight to the body, behind the first test; a false or failed one goes to the exit,
            // where the waiting branch clears the block.
            if (loop.body >= 0) { // asks for the next pass here and saves a jump in each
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
        loop.label = newLabel();
        bind(loop.label);
        const int holder = blockOf(statement, place);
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
            if (inner.condition() != -1) {
                const Expression condition = parse(inner.getExprExe(inner.condition()), inner);
                if (condition.nodes.empty()) { // nothing follows a condition that does not exist
                    statement = -1;
                    break;
                }
                const ExeCore *branch = m_form.getExecute(inner.branch());
                const ExeKind end = exe->getExeKind() == ExeKind::If ? ExeKind::EndIf : ExeKind::EndWhile;
                const int otherwise = newLabel();
                // The way for a false condition runs in the context around the block, not in the
                // block's own. If branch() is the matching end it is stepped over; any other
                // statement there is compiled itself.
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
    // An empty result means that following goes on inside the block. For a missing statement, a
    // While answers its own id, which the caller meets again as the next pass, and an If answers
    // -1, so that the block around it decides what the end means.
    const bool isWhile = place.kind == ExeKind::While;
    const ExeCore *exe = m_form.getExecute(statement);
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
        return next ? std::nullopt : std::optional(statement);
    case ExeKind::Break: // the While steps on it to its end
        // Take a Break inside an If, followed by EndWhile. The If hands out the Break itself; the
        // While does not leave on it but follows its link to EndWhile and leaves there.
        return !isWhile && next && next->getExeKind() == ExeKind::EndWhile ? std::optional(statement) : std::nullopt;
    default:
        return std::nullopt;
    }
}

// The statement whose tables hold the expressions of this one.
int ScriptCompiler::blockOf(int statement, const Context &place) const
{
    const auto known = m_blocks.find(statement);
    return place.kind == ExeKind::Function && known != m_blocks.end() ? known->second : place.block;
}

const BlockExe &ScriptCompiler::block(int statement) const
{
    return statement == -1 ? m_form : static_cast<const BlockExe &>(*m_form.getExecute(statement));
}

void ScriptCompiler::assign(const AssignExe &exe, const BlockExe &block)
{
    const Expression value = parse(block.getExprExe(exe.value()), block);
    if (value.nodes.empty())
        return;
    // A failure from here on continues behind the assignment, so the script goes on with its next
    // statement.
    const int first = place();
    const ExprItem *target = block.getExprItem(exe.target());
    if (!target || target->kind == ItemKind::OpItem || target->kind == ItemKind::FuncItem) {
        evaluate(value);
    } else if (target->kind != ItemKind::IDItem && target->kind != ItemKind::FormatIDItem) {
        store(*target, block, evaluate(value));
    } else if (!append(*target, value)) {
        const Variable variable = this->variable(*target);
        const bool isConstant = variable.symbol && variable.symbol->getSymbolKind() == SymbolKind::Constant;
        // For a constant the value is evaluated for what its calls do, and nothing is written.
        // Otherwise the last operation writes straight into the variable. For x = y the result is
        // the register of y itself and has to be copied, while a temp can be taken because nothing
        // reads it again.
        const Operand wanted = isConstant ? None : variable.operand;
        const Value result = evaluate(value, wanted);
        if (wanted != None && result.operand != None && result.operand != wanted)
            put(result.temp < 0 ? Op::Copy : Op::Take, wanted, result.operand);
    }
    const int next = newLabel();
    rescue(first, next);
    bind(next);
}

// Writes a property, an element or a widget's property.
void ScriptCompiler::store(const ExprItem &item, const BlockExe &block, Value value)
{
    // Up to the check below nothing is put, so returning there leaves no half-made write in the
    // code. The register of the value stays in use while the arguments get theirs.
    const Variable object = variable(item);
    const std::vector<Expression> args = arguments(item.call->args, block);
    if (value.operand == None || object.operand == None ||
        (item.kind >= ItemKind::FuncObjItem && item.kind <= ItemKind::FuncObjItemEx && args.empty()))
        return;
    CallSite site;
    site.propertyId = item.call->propId;
    site.isField = object.symbol && object.symbol->getSymbolKind() == SymbolKind::Field;
    site.dropsErrors = isMethod(item.kind) || isNamed(item.kind);
    site.args = evaluateAll(args);
    if (isNamed(item.kind)) {
        site.name = m_form.getTempString(item.call->objId);
        site.index = widgetIndex(item, block);
        put(Op::SetNamed, value.operand, object.operand, newSite(site));
        return;
    }
    site.objectId = item.call->objId;
    Operand receiver = object.operand;
    if (object.symbol && object.symbol->getSymbolKind() == SymbolKind::Constant) {
        receiver = this->target(None).operand; // a constant never changes
        put(Op::Copy, receiver, object.operand);
    }
    if ((site.propertyId == ElementMember || site.propertyId == ElementMemberEverywhere) && site.args.size() == 1)
        put(Op::SetElement, value.operand, receiver, site.args.front());
    put(Op::SetProperty, value.operand, receiver, newSite(site));
}

// s = s + x + y: puts the pieces behind the text that s holds instead of making new texts. False: not of that form.
bool ScriptCompiler::append(const ExprItem &item, const Expression &value)
{
    const Variable text = variable(item);
    if (value.isBroken || value.roots.size() != 1 || text.operand == None ||
        (text.symbol && text.symbol->getSymbolKind() != SymbolKind::Variable))
        return false;
    // For s = s + x + y the nodes 0 to 4 are s, x, +, y, +. The walk finds the operators 4 and 2
    // and stops at node 0, which must be s. With a single operator the ordinary assignment is
    // used.
    std::vector<int> pieces;
    int node = value.roots.front();
    while (isOperator(value.nodes[node].item, Plus) || isOperator(value.nodes[node].item, Concatenation)) {
        pieces.push_back(node);
        node = value.nodes[node].left;
    }
    const ExprItem &first = *value.nodes[node].item;
    if (pieces.size() < 2 || first.kind != ItemKind::IDItem || first.exeId != item.exeId || first.symId != item.symId)
        return false;
    std::reverse(pieces.begin(), pieces.end());

    // All pieces are read before the text changes, so nothing behind the first may look at it.
    std::vector<Expression> parts;
    // A right side stands between the operator's left node and its right node. Operator 4 has left
    // 2 and right 3, so its part begins and ends at node 3. The copied links are lowered by begin
    // because the part counts from 0.
    for (const int piece : pieces) {
        const int last = value.nodes[piece].right;
        const int begin = value.nodes[piece].left + 1; // nodes stand in the order of evaluation
        Expression part;
        part.block = value.block;
        part.nodes.assign(value.nodes.begin() + begin, value.nodes.begin() + last + 1);
        for (Node &one : part.nodes) {
            one.left = one.left < 0 ? -1 : one.left - begin;
            one.right = one.right < 0 ? -1 : one.right - begin;
        }
        part.roots = {last - begin};
        // A variable is handed over as its register and read when its own addition runs. With "a"
        // in s and "b" in x, s = s + x + s must give "aba", but the second addition would already
        // see "ab" and give "abab".
        if (!parts.empty() && uses(part, item))
            return false;
        parts.push_back(std::move(part));
    }
    const std::vector<Operand> operands = evaluateAll(parts, true);
    for (std::size_t i = 0; i < pieces.size(); ++i)
        put(shifted(Op::Add, value.nodes[pieces[i]].item->symId), text.operand, text.operand, operands[i]);
    return true;
}

// Whether the expression may read or change the variable.
bool ScriptCompiler::uses(const Expression &expression, const ExprItem &variable)
{
    // In doubt the answer is true, which costs just the shortcut. Items with a second argument
    // list, a widget index or a format text are not looked into, and arguments may hold nothing
    // but operators and other variables.
    for (const Node &node : expression.nodes) {
        const ExprItem &item = *node.item;
        if (item.kind == ItemKind::OpItem)
            continue;
        if (item.exeId == variable.exeId && item.symId == variable.symId)
            return true;
        if (item.kind == ItemKind::IDItem)
            continue;
        if (variable.exeId == -1 && !onlyReads(item)) // other code may use a global variable
            return true;
        if (!item.call->argsEx.empty() || item.call->atomIndex != -1 || item.kind == ItemKind::FormatIDItem)
            return true;
        for (const Expression &argument : arguments(item.call->args, *expression.block)) {
            for (const Node &inner : argument.nodes) {
                if (inner.item->kind == ItemKind::OpItem)
                    continue;
                if (inner.item->kind != ItemKind::IDItem ||
                    (inner.item->exeId == variable.exeId && inner.item->symId == variable.symId))
                    return true;
            }
        }
    }
    return false;
}

// Puts the items in the order in which they work, as a tree.
ScriptCompiler::Expression ScriptCompiler::parse(const std::vector<int> *items, const BlockExe &block)
{
    Expression expression;
    expression.block = &block;
    if (!items || isTooLarge())
        return expression;
    m_nWork += int(items->size());
    std::vector<int> &values = expression.roots;
    // The items come in postfix order and the roots serve as a stack: a value is pushed, an
    // operator takes its operands off and pushes itself. The items a b + c + leave one root, node
    // 4, with left 2 and right 3.
    for (const int id : *items) {
        const ExprItem *item = block.getExprItem(id);
        if (!item)
            continue;
        Node node{item};
        if (item->kind == ItemKind::OpItem) {
            const bool isUnary = item->symId == Negation;
            // An operator that lacks operands ends the parse. The values found so far stay in the
            // roots, and evaluate() still runs them before it puts Fail.
            if (values.size() < (isUnary ? 1 : 2)) {
                expression.isBroken = true;
                break;
            }
            if (!isUnary) {
                node.right = values.back();
                values.pop_back();
            }
            node.left = values.back();
            values.pop_back();
            // Plain means variables joined by operators other than Division. Such a node calls
            // nothing, so jump() may skip it without losing any effect.
            node.isPlain = item->symId != Division && expression.nodes[node.left].isPlain &&
                           (isUnary || expression.nodes[node.right].isPlain);
        } else {
            node.isPlain = item->kind == ItemKind::IDItem && variable(*item).operand != None;
        }
        values.push_back(int(expression.nodes.size()));
        expression.nodes.push_back(node);
    }
    return expression;
}

ScriptCompiler::Value ScriptCompiler::evaluate(const Expression &expression, Operand target)
{
    if (expression.nodes.empty())
        return fail();
    Value value;
    // Several roots are values that no operator joined. They are evaluated in order for what their
    // calls do, and the last one gives the result.
    for (const int root : expression.roots)
        value = evaluateNode(expression, root, root == expression.roots.back() ? target : None);
    return expression.isBroken ? fail() : value;
}

ScriptCompiler::Value ScriptCompiler::evaluateNode(const Expression &expression, int node, Operand target)
{
    if (++m_nDepth > MaxDepth)
        m_nWork = MaxWork;
    // Long sums lean to the left, so only the right sides need a call of their own.
    std::vector<int> operators;
    // For a + b + c this collects the operators 4 and 2, evaluates a and then works back through 2
    // and 4. The target goes to the last operation alone; an earlier result stays in a temp, so a
    // variable is not overwritten while later operands still read it.
    while (expression.nodes[node].left >= 0) {
        operators.push_back(node);
        node = expression.nodes[node].left;
    }
    Value value;
    if (!isTooLarge())
        value = item(*expression.nodes[node].item, *expression.block, operators.empty() ? target : None);
    while (!operators.empty() && value.operand != None) {
        const Node &one = expression.nodes[operators.back()];
        operators.pop_back();
        Value right;
        if (one.right >= 0) {
            right = evaluateNode(expression, one.right, None);
            if (right.operand == None)
                value = right;
        }
        if (value.operand != None)
            value = operation(one.item->symId, value, right, operators.empty() ? target : None);
    }
    --m_nDepth;
    return value;
}

ScriptCompiler::Value ScriptCompiler::operation(int code, Value left, Value right, Operand wanted)
{
    // Temps are used as a stack, so the left one, which is lower, is given back last. With left in
    // temp 3 and right in temp 4 the count drops to 4, then to 3, and a result without a target
    // takes temp 3. The last argument of put() below records that left is a temp.
    if (right.temp >= 0)
        m_nTempsInUse = right.temp;
    if (left.temp >= 0)
        m_nTempsInUse = left.temp;
    const Value result = target(wanted);
    if (code >= 0 && code <= Power)
        put(shifted(Op::Add, code), result.operand, left.operand, right.operand, left.temp >= 0);
    else
        put(Op::Clear, result.operand, 0, 1);
    return result;
}

// Goes to the label when the value of a plain node is true, or when it is false; else on.
void ScriptCompiler::jump(const Expression &expression, int index, int label, bool when)
{
    const Node &node = expression.nodes[index];
    const int mark = m_nTempsInUse;
    if (isComparison(node.item)) {
        const Value left = evaluateNode(expression, node.left, None);
        const Value right = evaluateNode(expression, node.right, None);
        if (left.operand != None && right.operand != None)
            put(shifted(when ? Op::IfEqual : Op::UnlessEqual, node.item->symId - Equality), label, left.operand,
                right.operand);
    } else if (isOperator(node.item, LogicalAnd) && expression.nodes[node.right].isPlain && m_nDepth < MaxDepth / 4) {
        // When a false condition has to jump, either side jumps to the label by being false. When
        // a true one has to, a false left side goes past both jumps and a true right side jumps to
        // the label.
        ++m_nDepth;
        const int otherwise = when ? newLabel() : label;
        jump(expression, node.left, otherwise, false);
        jump(expression, node.right, label, when);
        if (when)
            bind(otherwise);
        --m_nDepth;
    } else if (const Value value = evaluateNode(expression, index, None); value.operand != None) {
        put(when ? Op::If : Op::Unless, label, value.operand);
    }
    m_nTempsInUse = mark;
}

// A condition without value counts as false.
void ScriptCompiler::jumpUnless(const Expression &condition, int label)
{
    const int first = place();
    // The last of several roots decides. A broken condition runs what it has and then puts Fail,
    // which the rescue range below sends to the same label as false.
    if (condition.isBroken || condition.roots.size() > 1) {
        const Value value = evaluate(condition);
        if (value.operand != None)
            put(Op::Unless, label, value.operand);
    } else {
        jump(condition, condition.roots.front(), label, false);
    }
    rescue(first, label);
}

ScriptCompiler::Value ScriptCompiler::item(const ExprItem &item, const BlockExe &block, Operand target)
{
    switch (item.kind) {
    case ItemKind::IDItem: {
        const Variable variable = this->variable(item);
        return variable.operand == None ? fail() : Value{variable.operand};
    }
    case ItemKind::FuncItem:
        return call(item, block, target);
    case ItemKind::FormatIDItem:
        return format(item, block, target);
    default:
        return member(item, block, target);
    }
}

ScriptCompiler::Value ScriptCompiler::call(const ExprItem &item, const BlockExe &block, Operand wanted)
{
    const Symbol *function = item.exeId == -1 ? m_form.getSymbol(item.symId) : nullptr;
    if (!function || function->getSymbolKind() != SymbolKind::Function)
        return fail();
    const std::vector<Expression> args = arguments(item.call->args, block);
    // The base gets temp `mark` and the arguments the temps behind it, reserved first so that
    // inner values use higher ones. With mark 2 and 3 arguments the base is temp 2, the arguments
    // are 3 to 5 and inner values start at 6. finish() places temps side by side, in the order of
    // a function's own registers: result, then parameters.
    const int mark = m_nTempsInUse;
    const Operand base = temp(mark);
    m_nTempsInUse += 1 + int(args.size());
    for (std::size_t i = 0; i < args.size(); ++i)
        evaluateInto(args[i], temp(mark + 1 + int(i)));
    m_nTempsInUse = mark;
    const Value result = target(wanted);
    put(Op::Call, result.operand, base, item.symId, int(args.size()));
    return result;
}

// A property or method of an object or a named widget, and perhaps a member of that.
ScriptCompiler::Value ScriptCompiler::member(const ExprItem &item, const BlockExe &block, Operand wanted)
{
    const ExprItem::Call &call = *item.call;
    const Variable object = variable(item);
    if (object.operand == None)
        return fail();
    const SymbolKind kind = object.symbol ? object.symbol->getSymbolKind() : SymbolKind::Variable;
    const int mark = m_nTempsInUse;
    CallSite site;
    site.propertyId = call.propId;
    site.isField = kind == SymbolKind::Field;
    Op op = Op::GetProperty;
    Operand receiver = object.operand;
    if (isMethod(item.kind)) {
        op = Op::Action;
        if (kind == SymbolKind::Constant && !isNamed(item.kind)) { // a constant never changes
            receiver = target(None).operand;
            put(Op::Copy, receiver, object.operand);
        }
        const std::vector<Expression> args = arguments(call.args, block);
        site.args = evaluateAll(args);
        site.outputs = outputs(args);
    }
    if (isNamed(item.kind)) {
        site.name = m_form.getTempString(call.objId);
        site.index = widgetIndex(item, block);
        op = op == Op::Action ? Op::ActionNamed : Op::GetNamed;
    } else {
        site.objectId = call.objId;
    }
    // Such an item goes on to a member of the first result. That result then needs a temp, and the
    // caller's target is kept for the second access.
    const bool isTwofold = item.kind == ItemKind::ObjectItemEx || item.kind == ItemKind::FuncObjItemEx ||
                           (isNamed(item.kind) && call.propIdEx != -1);
    // The registers of the arguments are free from here, so the result may get the same one as the
    // first argument. The instruction has to read its arguments before it writes.
    m_nTempsInUse = mark;
    const Value first = target(isTwofold ? None : wanted);
    // The short forms are put directly in front of the general instruction, with the same result
    // and receiver, and do not replace it in the code.
    if (op == Op::GetProperty && (call.propId == CountMember || call.propId == LengthMember))
        put(Op::Size, first.operand, receiver, 0, call.propId);
    if (op == Op::Action && (call.propId == ElementMember || call.propId == AddMember) && site.args.size() == 1)
        put(call.propId == AddMember ? Op::AddElement : Op::Element, first.operand, receiver, site.args.front());
    put(op, first.operand, receiver, newSite(site));
    if (!isTwofold)
        return first;

    CallSite second;
    second.objectId = call.hasArgsEx ? call.objId : -1;
    second.propertyId = call.propIdEx;
    second.isSecond = true;
    const std::vector<Expression> args = arguments(call.argsEx, block);
    second.args = evaluateAll(args);
    second.outputs = outputs(args);
    m_nTempsInUse = mark;
    const Value result = target(wanted);
    put(call.hasArgsEx ? Op::Action : Op::GetProperty, result.operand, first.operand, newSite(second));
    return result;
}

// A text with places for values.
ScriptCompiler::Value ScriptCompiler::format(const ExprItem &item, const BlockExe &block, Operand wanted)
{
    const int mark = m_nTempsInUse;
    std::vector<Expression> args;
    // These ids name single items, not whole expressions, so each is wrapped in a list of its own
    // for parse().
    for (const int id : item.call->args) {
        const std::vector<int> single{id};
        args.push_back(parse(&single, block));
    }
    CallSite site;
    site.args = evaluateAll(args);
    Operand text = variable(item).operand;
    if (text == None) {
        text = target(None).operand;
        put(Op::Clear, text, 0, 1);
    }
    m_nTempsInUse = mark;
    const Value result = target(wanted);
    put(Op::Format, result.operand, text, newSite(site));
    return result;
}

std::vector<ScriptCompiler::Expression> ScriptCompiler::arguments(const std::vector<int> &expressions,
                                                                  const BlockExe &block)
{
    std::vector<Expression> found;
    for (const int id : expressions) {
        if (const std::vector<int> *items = block.getExprExe(id))
            found.push_back(parse(items, block));
    }
    return found;
}

// The values stay in use until the caller gives the registers back. One without value is empty, unless all are needed.
std::vector<Operand> ScriptCompiler::evaluateAll(const std::vector<Expression> &expressions, bool areNeeded)
{
    // For the arguments a, f(), b this becomes 1. The variable a is copied to a temp because f()
    // may change it, while b is read from its own register. Without calls it stays 0 and no plain
    // variable is copied.
    std::size_t lastCall = 0; // a variable in front of it may change before the values are used
    for (std::size_t i = 0; i < expressions.size(); ++i) {
        for (const Node &node : expressions[i].nodes) {
            if (node.item->kind != ItemKind::OpItem && node.item->kind != ItemKind::IDItem && !onlyReads(*node.item))
                lastCall = i;
        }
    }
    std::vector<Operand> operands;
    for (std::size_t i = 0; i < expressions.size(); ++i) {
        const Expression &one = expressions[i];
        const bool isVariable = one.nodes.size() == 1 && one.nodes.front().isPlain;
        if (isVariable && i >= lastCall) {
            operands.push_back(evaluate(one).operand);
        } else {
            operands.push_back(temp(m_nTempsInUse++));
            evaluateInto(one, operands.back(), areNeeded);
        }
    }
    return operands;
}

void ScriptCompiler::evaluateInto(const Expression &expression, Operand wanted, bool isNeeded)
{
    const int mark = m_nTempsInUse;
    const int first = place();
    const Value value = evaluate(expression, wanted);
    if (value.operand != None && value.operand != wanted)
        put(value.temp < 0 ? Op::Copy : Op::Take, wanted, value.operand);
    m_nTempsInUse = mark;
    // If an instruction in this range can fail, the range gets a detour that compile() puts at the
    // end: it empties the wanted register and comes back here. For a value that is needed there is
    // no detour, and the failure goes to the range around it.
    const auto begin = m_code->instructions.begin() + first;
    if (!isNeeded &&
        std::any_of(begin, m_code->instructions.end(), [](const Instruction &one) { return canFail(one.op); })) {
        const Missing missing{newLabel(), wanted, newLabel()};
        rescue(first, missing.label);
        bind(missing.back);
        m_missing.push_back(missing);
    }
}

// The variables that take a new value when a method changes its arguments: those that stand first in an argument.
std::vector<Operand> ScriptCompiler::outputs(const std::vector<Expression> &arguments)
{
    // Holds one entry for each argument, so positions match those of the values, with None where
    // nothing is written back. Constants and fields stay None. An argument a + 1 counts as
    // starting with a.
    std::vector<Operand> operands;
    for (const Expression &argument : arguments) {
        operands.push_back(None);
        if (argument.nodes.empty() || argument.nodes.front().item->kind != ItemKind::IDItem)
            continue;
        const Variable variable = this->variable(*argument.nodes.front().item);
        if (!variable.symbol || variable.symbol->getSymbolKind() == SymbolKind::Variable)
            operands.back() = variable.operand;
    }
    return operands;
}

// Whether a call of the member only reads a variable: an element, the length, the number of elements.
bool ScriptCompiler::onlyReads(const ExprItem &item) const
{
    if (item.exeId == -1 && item.symId < 4) // the server symbols
        return false;
    if (item.kind == ItemKind::FuncObjItem)
        return item.call->propId == ElementMember;
    return item.kind == ItemKind::ObjectItem && (item.call->propId == CountMember || item.call->propId == LengthMember);
}

Operand ScriptCompiler::widgetIndex(const ExprItem &item, const BlockExe &block)
{
    if (item.call->atomIndex == -1)
        return None;
    const Operand index = temp(m_nTempsInUse++);
    evaluateInto(parse(block.getExprExe(item.call->atomIndex), block), index);
    return index;
}

ScriptCompiler::Variable ScriptCompiler::variable(const ExprItem &item)
{
    if (item.exeId == -1) {
        Symbol *symbol = m_form.getSymbol(item.symId);
        if (!symbol)
            return {};
        // Inside a function its own name stands for register 0, the result. The null symbol makes
        // callers treat it like a local variable.
        if (symbol->getSymbolKind() == SymbolKind::Function && item.symId == m_code->function)
            return {0, nullptr}; // the result of the running call
        if (symbol->getSymbolKind() == SymbolKind::Field)
            m_form.bindField(*symbol);
        return {global(item.symId), symbol};
    }
    const ExeCore *exe = m_form.getExecute(item.exeId);
    // exeId names the block that declares the variable, and the number must lie within that block.
    // Any other reference has no operand, which callers take as a failure.
    const auto *block = dynamic_cast<const DeclVarExe *>(exe);
    if (!block || item.symId < 0 || item.symId >= block->symbolCount())
        return {};
    // The first use picks the register and later uses find it again. Doubling keeps the number
    // even, apart from the odd ones of global symbols.
    const auto [known, isNew] = m_variables.try_emplace({item.exeId, item.symId});
    if (isNew)
        known->second = 2 * m_nRegisters++;
    return {known->second, nullptr};
}

ScriptCompiler::Value ScriptCompiler::target(Operand wanted)
{
    if (wanted != None)
        return {wanted};
    const int index = m_nTempsInUse++;
    return {temp(index), index};
}

Operand ScriptCompiler::temp(int index)
{
    // An index keeps its register for the whole compile, so the number of temps grows with the
    // deepest use, not with the length of the code.
    while (int(m_temps.size()) <= index)
        m_temps.push_back(2 * m_nRegisters++);
    return m_temps[index];
}

Operand ScriptCompiler::global(int symbol)
{
    // This is the symbol's byte offset plus 1. It is odd as long as sizeof(Symbol) is even, and
    // finish() leaves odd operands as they are.
    return Operand(symbol * sizeof(Symbol) + 1);
}

int ScriptCompiler::put(Op op, Operand a, Operand b, Operand c, int n)
{
    ++m_nWork;
    m_code->instructions.push_back({op, std::uint16_t(n), a, b, c});
    return place() - 1;
}

ScriptCompiler::Value ScriptCompiler::fail()
{
    put(Op::Fail);
    return {};
}

int ScriptCompiler::newSite(CallSite site)
{
    m_code->callSites.push_back(std::move(site));
    return int(m_code->callSites.size()) - 1;
}

int ScriptCompiler::newLabel()
{
    // Holds -1 until the label is bound. A label used by a jump or a rescue must be bound before
    // finish(), which uses the value as an index.
    m_labels.push_back(-1);
    return int(m_labels.size()) - 1;
}

// When an instruction from the first one on fails, the run goes on at the label. Even an addition can fail: when its text
// becomes too long.
void ScriptCompiler::rescue(int first, int label)
{
    if (first < place())
        m_code->rescues.push_back({first, place(), label});
}

void ScriptCompiler::end()
{
    const Symbol *function = m_form.getSymbol(m_code->function);
    // The result is copied from register 0 to the function's symbol as well. If that copy fails,
    // the run still reaches the Return.
    if (function && function->isResultKept()) {
        const int next = newLabel();
        const int first = put(Op::Copy, global(m_code->function), 0);
        rescue(first, next);
        bind(next);
    }
    put(Op::Return);
}

bool ScriptCompiler::isTooLarge() const
{
    return m_nWork >= MaxWork;
}

// Gives the registers their places, leaves out what clears nothing, and turns labels into instructions.
void ScriptCompiler::finish()
{
    ScriptCode &code = *m_code;
    std::vector<int> registers(m_nRegisters, 0); // places of the registers by their number while compiling
    std::map<int, std::pair<int, int>> blocks;   // first register and number of the variables of each block
    // The frame holds the result in register 0, then the parameters by number, the variables of
    // other blocks and the temps. If the function's block uses symbols 0 and 1 and an If has one
    // variable, parameters is 2, that variable gets register 3 and the temps start at 4. The
    // highest parameter must be known before the others get places.
    for (const auto &[key, operand] : m_variables) {
        if (key.first == m_nFunctionExe)
            code.parameters = std::max(code.parameters, key.second + 1);
    }
    code.locals = 1 + code.parameters;
    for (const auto &[key, operand] : m_variables) { // ordered by block
        if (key.first == m_nFunctionExe) {
            registers[operand / 2] = 1 + key.second;
            continue;
        }
        // The map keeps the variables of a block together, so they get neighbouring registers and
        // one Clear with a start and a count covers them.
        const auto [block, isNew] = blocks.try_emplace(key.first, code.locals, 0);
        ++block->second.second;
        registers[operand / 2] = code.locals++;
    }
    for (std::size_t i = 0; i < m_temps.size(); ++i)
        registers[m_temps[i] / 2] = code.locals + int(i);
    code.size = code.locals + int(m_temps.size());
    // Turns an even operand into a byte offset in the frame. The offset may be even again, so an
    // operand must pass through here just once.
    const auto settle = [&registers](Operand &operand) {
        if (operand % 2 == 0)
            operand = registers[operand / 2] * int(sizeof(VariantX));
    };

    std::vector<int> places; // of the instructions, without those that are left out
    std::vector<Instruction> kept;
    for (Instruction &one : code.instructions) {
        // An instruction that is left out gets the number of the next one kept. If instruction 3
        // goes, 3 and 4 both become 3, so a jump to it lands on what follows.
        places.push_back(int(kept.size()));
        // With c at 0, a names a block, which is replaced by its first register and their number.
        // With c at 1 a single register is cleared, and that is settled like others.
        if (one.op == Op::Clear && one.c == 0) {
            const auto block = blocks.find(one.a);
            if (block == blocks.end())
                continue;
            one.a = block->second.first * int(sizeof(VariantX));
            one.c = block->second.second;
        } else {
            const int values = valueOperands(one.op);
            for (int i = 0; i < 3; ++i) {
                if (values & 1 << i)
                    settle(i == 0 ? one.a : i == 1 ? one.b : one.c);
            }
        }
        kept.push_back(one);
    }
    places.push_back(int(kept.size()));
    // Jumps may lead forward, so they are resolved when the table of places is complete.
    for (Instruction &one : kept) {
        if (isJump(one.op))
            one.a = places[m_labels[one.a]];
    }
    code.instructions = std::move(kept);

    for (CallSite &site : code.callSites) {
        for (Operand &operand : site.args)
            settle(operand);
        for (Operand &operand : site.outputs)
            settle(operand);
        settle(site.index);
    }
    for (ScriptCode::Rescue &one : code.rescues)
        one = {places[one.first], places[one.last], places[m_labels[one.target]]};
    // Of two ranges with the same start the longer comes first, such as 4 to 9 before 4 to 6.
    // Inner ranges thus stand behind the ones around them.
    std::sort(code.rescues.begin(), code.rescues.end(), [](const ScriptCode::Rescue &a, const ScriptCode::Rescue &b) {
        return a.first != b.first ? a.first < b.first : a.last > b.last;
    });
    for (ScriptCode::Statement &one : code.statements)
        one.first = places[one.first];
    std::sort(code.statements.begin(), code.statements.end(),
              [](const ScriptCode::Statement &a, const ScriptCode::Statement &b) { return a.first < b.first; });
}
