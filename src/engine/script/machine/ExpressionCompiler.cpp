/*
 * Turns the stored postfix expressions of a script into instructions. parse builds a tree from the
 * items, evaluate and evaluateNode walk it, and item hands each leaf that is more than a variable
 * to call, member or format, which evaluate their arguments the same way. m_nTempsInUse works like
 * a stack: a method remembers it, takes registers above it and sets it back when the values are
 * done with. A failure at run time goes to a label given to rescue; for an argument that may be
 * missing, this is a detour that completeArguments writes at the end.
 */
#include "engine/script/machine/ExpressionCompiler.h"

#include "engine/script/machine/FormExe.h"
#include "engine/script/machine/ScriptOperators.h"

#include <algorithm>

namespace {

constexpr int MaxDepth = 200; // of expressions within each other; far above what any script needs

enum Member { ElementMember = 0, CountMember = 1, AddMember = 2, LengthMember = 5, ElementMemberEverywhere = 203 };

bool isOperator(const ExprItem *item, Operator code)
{
    return item->kind == ItemKind::OpItem && item->symId == int(code);
}

// Holds only while Equal to NotEqual stand in one row in Operator; jump turns the distance from
// Equal into an instruction.
bool isComparison(const ExprItem *item)
{
    return item->kind == ItemKind::OpItem && item->symId >= int(Operator::Equal) &&
           item->symId <= int(Operator::NotEqual);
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

// The instructions stand in the same order as the operators: from Op::Add, code 0 gives Add itself
// and code 3 the third one behind it.
Op shifted(Op first, int places)
{
    return Op(int(first) + places);
}

bool canFail(Op op)
{
    return op == Op::Divide || op == Op::Call || op >= Op::Fail; // Return stands in no expression
}

} // namespace

// Works out the value before the target's own arguments, then drops it, hands it to store, appends
// it or puts it into a variable. A failure on the way goes on behind the assignment, so the rest
// of it is skipped.
void ExpressionCompiler::assign(const AssignExe &exe, const BlockExe &block)
{
    const Expression value = parse(block.getExprExe(exe.value()), block);
    if (value.nodes.empty())
        return;
    const int first = place();
    const ExprItem *target = block.getExprItem(exe.target());
    if (!target || target->kind == ItemKind::OpItem || target->kind == ItemKind::FuncItem) {
        const Value unused = evaluate(value);
        if (unused.temp >= 0)
            put(Op::Clear, unused.operand, 0, 1); // gives an object back at once
    } else if (target->kind != ItemKind::IDItem && target->kind != ItemKind::FormatIDItem) {
        store(*target, block, evaluate(value));
    } else if (!append(*target, value)) {
        const Variable variable = this->variable(*target);
        const bool isConstant = variable.symbol && variable.symbol->getSymbolKind() == SymbolKind::Constant;
        // Without a wanted place, as for a constant, the expression still runs for what its calls
        // do.
        const Operand wanted = isConstant ? None : variable.operand;
        const Value result = evaluate(value, wanted);
        // An operation can write straight into the wanted place, but in a = b the value comes back
        // as the place of b and needs a Copy. Take is for a result in a register.
        if (wanted != None && result.operand != None && result.operand != wanted)
            put(result.temp < 0 ? Op::Copy : Op::Take, wanted, result.operand);
    }
    const int next = newLabel();
    rescue(first, next);
    bind(next);
}

// Writes a property, an element or a widget's property.
void ExpressionCompiler::store(const ExprItem &item, const BlockExe &block, Value value)
{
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
bool ExpressionCompiler::append(const ExprItem &item, const Expression &value)
{
    const Variable text = variable(item);
    if (value.isBroken || value.roots.size() != 1 || text.operand == None ||
        (text.symbol && text.symbol->getSymbolKind() != SymbolKind::Variable))
        return false;
    std::vector<int> pieces;
    int node = value.roots.front();
    // Goes down the left sides from the last operator to the first item, which has to be the
    // target itself. For s + x + y the nodes are s, x, +, y, + with the numbers 0 to 4, so pieces
    // becomes 4, 2 and, turned round, 2, 4.
    while (isOperator(value.nodes[node].item, Operator::Plus) || isOperator(value.nodes[node].item, Operator::Concat)) {
        pieces.push_back(node);
        node = value.nodes[node].left;
    }
    const ExprItem &first = *value.nodes[node].item;
    if (pieces.size() < 2 || first.kind != ItemKind::IDItem || first.exeId != item.exeId || first.symId != item.symId)
        return false;
    std::reverse(pieces.begin(), pieces.end());

    // All pieces are read before the text changes, so nothing behind the first may look at it.
    std::vector<Expression> parts;
    for (const int piece : pieces) {
        const int last = value.nodes[piece].right;
        // A subtree is an unbroken run of nodes that ends with its root, so the right side begins
        // just behind the root of the left. For the last + of s + x + y, left is 2 and right is 3,
        // so begin and last are both 3.
        const int begin = value.nodes[piece].left + 1; // nodes stand in the order of evaluation
        Expression part;
        part.block = value.block;
        part.nodes.assign(value.nodes.begin() + begin, value.nodes.begin() + last + 1);
        for (Node &one : part.nodes) {
            one.left = one.left < 0 ? -1 : one.left - begin;
            one.right = one.right < 0 ? -1 : one.right - begin;
        }
        part.roots = {last - begin};
        // A lone variable is passed as its place, not as a copy. In s + s + x the first addition
        // still reads the old text, but in s + x + s the second would read the text already
        // lengthened.
        if (!parts.empty() && uses(part, item))
            return false;
        parts.push_back(std::move(part));
    }
    // With true, a piece that fails stops the whole assignment instead of counting as empty. No
    // addition has run by then, so the text is never left half extended.
    const std::vector<Operand> operands = evaluateAll(parts, true);
    for (std::size_t i = 0; i < pieces.size(); ++i)
        put(shifted(Op::Add, value.nodes[pieces[i]].item->symId), text.operand, text.operand, operands[i]);
    return true;
}

// Whether the expression may read or change the variable.
bool ExpressionCompiler::uses(const Expression &expression, const ExprItem &variable)
{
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
        // What is not looked into counts as a use. That costs little: append refuses, and the text
        // is built in the ordinary way.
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
ExpressionCompiler::Expression ExpressionCompiler::parse(const std::vector<int> *items, const BlockExe &block)
{
    Expression expression;
    expression.block = &block;
    if (!items || isTooLarge())
        return expression;
    addWork(int(items->size()));
    // A stack of finished subtrees, and in the end the roots. The row a, b, c, *, + leaves one
    // root; two items without an operator leave two, and evaluate runs both but keeps the value of
    // the last.
    std::vector<int> &values = expression.roots;
    for (const int id : *items) {
        const ExprItem *item = block.getExprItem(id);
        if (!item)
            continue;
        Node node{item};
        if (item->kind == ItemKind::OpItem) {
            const bool isUnary = isOperator(item, Operator::Negate);
            if (values.size() < (isUnary ? 1 : 2)) {
                // The nodes read so far stay, so evaluate still runs them before it reports a
                // failure.
                expression.isBroken = true;
                break;
            }
            if (!isUnary) {
                node.right = values.back();
                values.pop_back();
            }
            node.left = values.back();
            values.pop_back();
            // Plain means built from variables that have a place and operators other than
            // Division, with no call inside. evaluateAll and jump rely on this.
            node.isPlain = !isOperator(item, Operator::Division) && expression.nodes[node.left].isPlain &&
                           (isUnary || expression.nodes[node.right].isPlain);
        } else {
            node.isPlain = item->kind == ItemKind::IDItem && variable(*item).operand != None;
        }
        values.push_back(int(expression.nodes.size()));
        expression.nodes.push_back(node);
    }
    return expression;
}

ExpressionCompiler::Value ExpressionCompiler::evaluate(const Expression &expression, Operand target)
{
    if (expression.nodes.empty())
        return fail();
    Value value;
    for (const int root : expression.roots)
        value = evaluateNode(expression, root, root == expression.roots.back() ? target : None);
    return expression.isBroken ? fail() : value;
}

// Goes down the left sides to the first leaf, then applies the gathered operators from the inside
// out: a + b + c starts with a, adds b, then c. Only the outermost operator may write to target,
// since the right sides are still to be read before it. A missing value on either side ends the
// loop and leaves None.
ExpressionCompiler::Value ExpressionCompiler::evaluateNode(const Expression &expression, int node, Operand target)
{
    // giveUp uses up the allowed work, so isTooLarge becomes true and no further item is
    // evaluated.
    if (++m_nDepth > MaxDepth)
        giveUp();
    // Long sums lean to the left, so only the right sides need a call of their own.
    std::vector<int> operators;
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

// Gives the registers of the operands back before it asks for a place, the right one first because
// it was taken last. With left in 3 and right in 4 the count goes to 4 and then 3, so the result
// can take over the register of left.
ExpressionCompiler::Value ExpressionCompiler::operation(int code, Value left, Value right, Operand wanted)
{
    if (right.temp >= 0)
        m_nTempsInUse = right.temp;
    if (left.temp >= 0)
        m_nTempsInUse = left.temp;
    const Value result = target(wanted);
    // An unknown code gets a cleared result, so the operators around it still have a value to work
    // on.
    if (code >= 0 && code <= int(Operator::Square))
        put(shifted(Op::Add, code), result.operand, left.operand, right.operand, left.temp >= 0);
    else
        put(Op::Clear, result.operand, 0, 1);
    return result;
}

// Goes to the label when the value of a plain node is true, or when it is false; else on.
void ExpressionCompiler::jump(const Expression &expression, int index, int label, bool when)
{
    const Node &node = expression.nodes[index];
    const int mark = m_nTempsInUse;
    if (isComparison(node.item)) {
        const Value left = evaluateNode(expression, node.left, None);
        const Value right = evaluateNode(expression, node.right, None);
        if (left.operand != None && right.operand != None)
            put(shifted(when ? Op::IfEqual : Op::UnlessEqual, node.item->symId - int(Operator::Equal)), label,
                left.operand, right.operand);
    } else if (isOperator(node.item, Operator::And) && expression.nodes[node.right].isPlain &&
               m_nDepth < MaxDepth / 4) {
        // A plain right side has no call whose effect would be missed, so it may be jumped over.
        // From a depth of 50 on, a quarter of MaxDepth, evaluateNode takes over, which follows the
        // left sides in a loop instead of calling itself.
        ++m_nDepth;
        // To jump when false, either side goes to label by itself. To jump when true, a false left
        // side must get past the right one, so it needs a label bound just behind.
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
void ExpressionCompiler::jumpUnless(const Expression &condition, int label)
{
    const int first = place();
    if (condition.isBroken || condition.roots.size() > 1) {
        const Value value = evaluate(condition);
        if (value.operand != None)
            put(Op::Unless, label, value.operand);
    } else {
        jump(condition, condition.roots.front(), label, false);
    }
    rescue(first, label);
}

ExpressionCompiler::Value ExpressionCompiler::item(const ExprItem &item, const BlockExe &block, Operand target)
{
    switch (item.kind) {
    case ItemKind::IDItem: {
        const Variable variable = this->variable(item);
        // A variable costs no instruction: its own place is the value, target stays unused, and
        // the caller copies where it has to.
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

ExpressionCompiler::Value ExpressionCompiler::call(const ExprItem &item, const BlockExe &block, Operand wanted)
{
    const Symbol *function = item.exeId == -1 ? m_form.getSymbol(item.symId) : nullptr;
    if (!function || function->getSymbolKind() != SymbolKind::Function)
        return fail();
    const std::vector<Expression> args = arguments(item.call->args, block);
    const int mark = m_nTempsInUse;
    // Call is given only base and the number of arguments, so they must follow base in a row. With
    // mark 2 and three arguments, base is 2, the arguments are 3 to 5, and their own intermediate
    // values start at 6.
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
ExpressionCompiler::Value ExpressionCompiler::member(const ExprItem &item, const BlockExe &block, Operand wanted)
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
    const bool isTwofold = item.kind == ItemKind::ObjectItemEx || item.kind == ItemKind::FuncObjItemEx ||
                           (isNamed(item.kind) && call.propIdEx != -1);
    // Gives back the registers of the arguments, so the result may take one of them. If a second
    // member follows, the first result must not go to wanted, which is for the final value.
    m_nTempsInUse = mark;
    const Value first = target(isTwofold ? None : wanted);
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
    // The count goes back to mark only after this, because the first result is still needed while
    // these arguments are worked out.
    second.args = evaluateAll(args);
    second.outputs = outputs(args);
    m_nTempsInUse = mark;
    const Value result = target(wanted);
    put(call.hasArgsEx ? Op::Action : Op::GetProperty, result.operand, first.operand, newSite(second));
    return result;
}

// A text with places for values.
ExpressionCompiler::Value ExpressionCompiler::format(const ExprItem &item, const BlockExe &block, Operand wanted)
{
    const int mark = m_nTempsInUse;
    std::vector<Expression> args;
    for (const int id : item.call->args) {
        // The numbers are items here, not expressions, so each becomes an expression of one item.
        // A lone operator finds no operands and ends as an empty value.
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

// A number without an expression drops out and leaves no gap: of 3, 99 and 4, with 99 outside the
// table, two arguments remain and 4 becomes the second. Callers must count the result, not the
// numbers.
std::vector<ExpressionCompiler::Expression> ExpressionCompiler::arguments(const std::vector<int> &expressions,
                                                                          const BlockExe &block)
{
    std::vector<Expression> found;
    for (const int id : expressions) {
        if (const std::vector<int> *items = block.getExprExe(id))
            found.push_back(parse(items, block));
    }
    return found;
}

// The values stay in use until the caller gives the registers back. A missing value is empty, unless all are needed.
std::vector<Operand> ExpressionCompiler::evaluateAll(const std::vector<Expression> &expressions, bool areNeeded)
{
    // For a, g(), b the call stands at 1: a is copied to a register because g may change it, while
    // b is read in place. Without such a call, each lone variable is read in place.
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
            // Taken before the evaluation, so that intermediate values lie behind this register
            // and do not overwrite it.
            operands.push_back(temp(m_nTempsInUse++));
            evaluateInto(one, operands.back(), areNeeded);
        }
    }
    return operands;
}

// Leaves the value in wanted and gives back the other registers it took. If the code can fail, a
// failure takes a detour that clears wanted and comes back just behind the argument. With isNeeded
// there is no detour, and the failure is left to the rescue of a caller, such as the one in
// assign.
void ExpressionCompiler::evaluateInto(const Expression &expression, Operand wanted, bool isNeeded)
{
    const int mark = m_nTempsInUse;
    const int first = place();
    const Value value = evaluate(expression, wanted);
    if (value.operand != None && value.operand != wanted)
        put(value.temp < 0 ? Op::Copy : Op::Take, wanted, value.operand);
    m_nTempsInUse = mark;
    // Taken only now, since the evaluation adds instructions and may move them; the index first
    // stays good.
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
std::vector<Operand> ExpressionCompiler::outputs(const std::vector<Expression> &arguments)
{
    std::vector<Operand> operands;
    for (const Expression &argument : arguments) {
        // Each argument has an entry, so the places match those of the arguments. For a + 1 the
        // first node is a, and so a is the one that takes the new value.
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
bool ExpressionCompiler::onlyReads(const ExprItem &item) const
{
    if (item.exeId == -1 && item.symId < 4) // the server symbols
        return false;
    // A wrong true here would let evaluateAll read a variable in place although a later call
    // changes it first.
    if (item.kind == ItemKind::FuncObjItem)
        return item.call->propId == ElementMember;
    return item.kind == ItemKind::ObjectItem && (item.call->propId == CountMember || item.call->propId == LengthMember);
}

Operand ExpressionCompiler::widgetIndex(const ExprItem &item, const BlockExe &block)
{
    if (item.call->atomIndex == -1)
        return None;
    // Stays taken on return, because the caller's instruction has yet to read it.
    const Operand index = temp(m_nTempsInUse++);
    evaluateInto(parse(block.getExprExe(item.call->atomIndex), block), index);
    return index;
}

// Finds the place of an item's symbol: with exeId -1 among those of the form, otherwise in the
// statement of that number, which must be one that declares variables. If it has three symbols, 0
// to 2 are valid. Callers take an operand of None to mean that there is no such variable, and a
// null symbol beside a place to mean a local variable or the function's result.
ExpressionCompiler::Variable ExpressionCompiler::variable(const ExprItem &item)
{
    if (item.exeId == -1) {
        Symbol *symbol = m_form.getSymbol(item.symId);
        if (!symbol)
            return {};
        if (symbol->getSymbolKind() == SymbolKind::Function && item.symId == m_code->function)
            return {0, nullptr}; // the result of the running call
        if (symbol->getSymbolKind() == SymbolKind::Field)
            m_form.bindField(*symbol);
        return {global(item.symId), symbol};
    }
    const ExeCore *exe = m_form.getExecute(item.exeId);
    const auto *block = dynamic_cast<const DeclVarExe *>(exe);
    if (!block || item.symId < 0 || item.symId >= block->symbolCount())
        return {};
    return {local(item.exeId, item.symId), nullptr};
}

// Writes the detours that evaluateInto noted. It has to run after the last expression of the
// function, since later ones could add more, and the code in front must not run on into it. Until
// then the labels of the detours have no place.
void ExpressionCompiler::completeArguments()
{
    for (const Missing &one : m_missing) {
        bind(one.label);
        put(Op::Clear, one.argument, 0, 1);
        put(Op::Jump, one.back);
    }
}
