#include "engine/script/machine/CodeWriter.h"

#include "engine/script/machine/Symbol.h"

#include <algorithm>

namespace {

// The operands of an instruction that are values; bit 0 stands for a.
int valueOperands(Op op)
{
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
    return op >= Op::UnlessEqual && op <= Op::Jump;
}

} // namespace

void CodeWriter::start(int symbol, int function)
{
    m_code = std::make_unique<ScriptCode>();
    m_code->function = symbol;
    m_nFunction = function;
}

Operand CodeWriter::local(int statement, int symbol)
{
    const auto [known, isNew] = m_variables.try_emplace({statement, symbol});
    if (isNew)
        known->second = 2 * m_nRegisters++;
    return known->second;
}

CodeWriter::Value CodeWriter::target(Operand wanted)
{
    if (wanted != None)
        return {wanted};
    const int index = m_nTempsInUse++;
    return {temp(index), index};
}

Operand CodeWriter::temp(int index)
{
    while (int(m_temps.size()) <= index)
        m_temps.push_back(2 * m_nRegisters++);
    return m_temps[index];
}

Operand CodeWriter::global(int symbol)
{
    return Operand(symbol * sizeof(Symbol) + 1);
}

int CodeWriter::put(Op op, Operand a, Operand b, Operand c, int n)
{
    ++m_nWork;
    m_code->instructions.push_back({op, std::uint16_t(n), a, b, c});
    return place() - 1;
}

CodeWriter::Value CodeWriter::fail()
{
    put(Op::Fail);
    return {};
}

int CodeWriter::newSite(CallSite site)
{
    m_code->callSites.push_back(std::move(site));
    return int(m_code->callSites.size()) - 1;
}

int CodeWriter::newLabel()
{
    m_labels.push_back(-1);
    return int(m_labels.size()) - 1;
}

// When an instruction from the first one on fails, the run goes on at the label. Even an addition can fail: when its text
// becomes too long.
void CodeWriter::rescue(int first, int label)
{
    if (first < place())
        m_code->rescues.push_back({first, place(), label});
}

// Gives the registers their places, leaves out what clears nothing, and turns labels into instructions.
std::unique_ptr<ScriptCode> CodeWriter::finish()
{
    ScriptCode &code = *m_code;
    std::vector<int> registers(m_nRegisters, 0); // places of the registers by their number while compiling
    std::map<int, std::pair<int, int>> blocks;   // first register and number of the variables of each block
    for (const auto &[key, operand] : m_variables) {
        if (key.first == m_nFunction)
            code.parameters = std::max(code.parameters, key.second + 1);
    }
    code.locals = 1 + code.parameters;
    for (const auto &[key, operand] : m_variables) { // ordered by block
        if (key.first == m_nFunction) {
            registers[operand / 2] = 1 + key.second;
            continue;
        }
        const auto [block, isNew] = blocks.try_emplace(key.first, code.locals, 0);
        ++block->second.second;
        registers[operand / 2] = code.locals++;
    }
    for (std::size_t i = 0; i < m_temps.size(); ++i)
        registers[m_temps[i] / 2] = code.locals + int(i);
    code.size = code.locals + int(m_temps.size());
    const auto settle = [&registers](Operand &operand) {
        if (operand % 2 == 0)
            operand = registers[operand / 2] * int(sizeof(VariantX));
    };

    std::vector<int> places; // of the instructions, without those that are left out
    std::vector<Instruction> kept;
    for (Instruction &one : code.instructions) {
        places.push_back(int(kept.size()));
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
    std::sort(code.rescues.begin(), code.rescues.end(), [](const ScriptCode::Rescue &a, const ScriptCode::Rescue &b) {
        return a.first != b.first ? a.first < b.first : a.last > b.last;
    });
    for (ScriptCode::Statement &one : code.statements)
        one.first = places[one.first];
    std::sort(code.statements.begin(), code.statements.end(),
              [](const ScriptCode::Statement &a, const ScriptCode::Statement &b) { return a.first < b.first; });
    return std::move(m_code);
}
