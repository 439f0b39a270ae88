/*
 * Runs compiled scripts on registers that lie in chunks. run() enters a function and leaves the
 * work to execute(), one loop over the instructions; a script function called there gets a new
 * frame in the same loop, while a member of an object may start another run() on top of the
 * present frames. A failed statement does not end the run, because rescue() of the code tells
 * where to go on. Nested runs share the frames, chunks and argument lists and use them as stacks,
 * so each has to give back what it took, in reverse order.
 */
#include "engine/script/machine/ScriptMachine.h"

#include "engine/script/ScriptLimit.h"
#include "engine/script/ScriptMessageInfo.h"
#include "engine/script/machine/FormExe.h"
#include "engine/script/machine/InPlace.h"
#include "engine/script/machine/MemberCall.h"
#include "engine/script/machine/ScriptOperators.h"
#include "engine/script/objects/CDataColServer.h"
#include "engine/script/objects/CDataRowServer.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"

#include <QHash>

#ifdef VELTRA_FUZZ
int scriptStepsLeft = 0; // a damaged script may never end
#endif

namespace {

constexpr int MaxNesting = 100;

// Answers how many levels of arrays the value has. Copies share their elements, so a few arrays can be reached on more
// ways than can be followed: `known` holds the levels of those that were looked through.
int countLevels(const VariantX &value, int allowed, QHash<const void *, int> &known)
{
    const CVarArrayX *array = InPlace::array(value);
    if (!array)
        return 0;
    const void *shared = array->sharedValues();
    // 0 means not looked through yet, since even an empty array counts as one level. An array
    // known to have 60 levels is refused without another walk where only 40 are left.
    int levels = known.value(shared);
    if (levels > allowed || allowed == 0)
        throw ScriptLimit("arrays nested too deep");
    if (levels > 0)
        return levels;
    // With 100 levels allowed, the innermost of 100 nested arrays is met with 1 left and passes,
    // because its plain elements return before the limit is tested. Array 101 is met with 0 left
    // and throws.
    for (int i = 0; i < array->getCount(); ++i)
        levels = qMax(levels, countLevels((*array)[i], allowed - 1, known));
    ++levels;
    if (shared)
        known.insert(shared, levels);
    return levels;
}

// Throws ScriptLimit when the value is nested too deep. It has to run before the value is stored,
// so that a refused value changes nothing.
void checkNesting(const VariantX &value)
{
    QHash<const void *, int> known;
    countLevels(value, MaxNesting, known);
}

// An empty variable becomes an array when it gets an element.
bool mayBeArray(const VariantX &variable)
{
    return variable.type() == VariantX::Array || variable.type() == VariantX::Empty;
}

// Whether the value can go into the variable as it stands. An object may be a row, which arrives as an array, and the
// variable itself changes on the way.
bool isPlainArgument(const VariantX &value, const VariantX &variable)
{
    return value.type() != VariantX::EngineObject && &value != &variable;
}

int addElement(VariantX &variable, const VariantX &value)
{
    CVarArrayX *known = InPlace::array(variable);
    // Comes before makeVarArray(), which turns the variable into an array. Callers have asked
    // mayBeArray() already, so no text or number gets lost that way.
    if (InPlace::isHeavy(value))
        checkNesting(value);
    CVarArrayX &array = known ? *known : variable.makeVarArray();
    // The count is widened before 1 is added, so the sum cannot overflow an int.
    checkElements(qint64(array.getCount()) + 1);
    const int *number = InPlace::integer(value);
    return number ? array.add(*number) : array.add(value);
}

// Scripts count positions from 0 or 1.
int indexOf(const VariantX &position, bool isOneBased)
{
    const int *number = InPlace::integer(position);
    // Counting from 1, position 1 gives 0 and 5 gives 4, while 0 is not lowered and names the
    // first element as well. Counting from 0, 5 stays 5. A position that is not an integer gives
    // -1, which setElement() refuses.
    return number ? *number - (isOneBased && *number > 0) : -1;
}

const VariantX *elementAt(const VariantX &variable, int index)
{
    const CVarArrayX *array = InPlace::array(variable);
    return array ? array->getAt(index) : nullptr;
}

// False when the general way is needed, as for a place far behind the last element.
bool setElement(VariantX &variable, int index, const VariantX &value)
{
    CVarArrayX *array = InPlace::array(variable);
    const int count = array ? array->getCount() : 0;
    // With 3 elements, the indexes 0 to 2 replace one, 3 appends and 4 is refused. An empty
    // variable has the count 0, so only index 0 is taken.
    if (index < 0 || index > count || !mayBeArray(variable) || &value == &variable)
        return false;
    // A light value is written straight over the old element. A heavy one may bring arrays along
    // and goes through the nesting check first.
    VariantX *element = index < count && !InPlace::isHeavy(value) ? array->getAt(index) : nullptr;
    if (element) {
        InPlace::copy(*element, value);
    } else if (index == count) {
        addElement(variable, value);
    } else {
        checkNesting(value);
        array->setAt(index, value);
    }
    return true;
}

// A row or column of a query result reaches scripts and objects as an array of its cells.
void rowToArray(VariantX &argument)
{
    // For an object of another class both casts give null and the argument stays as it is. The
    // cells are fetched before the argument lets go of the table.
    auto *table = argument.objectAs<CDataTableServer>();
    if (dynamic_cast<CDataRowServer *>(table) || dynamic_cast<CDataColServer *>(table))
        argument.setValueWithCVarArrayX(table->getStringArrayData());
}

} // namespace

// Finds the values that operands name. Integers and doubles are worked on here, anything else by operate().
class ScriptMachine::Registers
{
public:
    // An operand is a distance in bytes, and its lowest bit tells registers from globals. The base
    // of the globals is one less to make up for that bit. If a value took 16 bytes, operand 32
    // would be register 2, and operand 33 would lead to globals - 1 + 33, which is 32 bytes behind
    // the first symbol. The symbol table must not move while this object is in use.
    explicit Registers(Symbol *globals) : m_bases{0, std::uintptr_t(globals) - 1} {}

    // Has to be called each time another frame becomes the running one, or operands would still
    // name the registers of the former function.
    void set(VariantX *registers) { m_bases[0] = std::uintptr_t(registers); }
    VariantX &operator[](Operand operand) const
    {
        return *reinterpret_cast<VariantX *>(m_bases[operand & 1] + std::uintptr_t(std::intptr_t(operand)));
    }

    // Integers are worked on as unsigned because an overflow of int is undefined: 2147483647 + 1
    // gives -2147483648. An integer and a double are worked on as doubles, so 1 + 0.5 gives 1.5.
    // With numbers the result is complete before the target is written, so the target may be one
    // of the operands.
    template <template <class> class Calculation> [[gnu::always_inline]] void calculate(const Instruction &one) const
    {
        VariantX &left = (*this)[one.b];
        const VariantX &right = (*this)[one.c];
        const int *a = InPlace::integer(left);
        const int *b = InPlace::integer(right);
        double x = 0;
        double y = 0;
        if (a && b)
            InPlace::set((*this)[one.a], int(Calculation<unsigned>()(*a, *b))); // wraps at 32 bits
        else if (InPlace::number(left, x) && InPlace::number(right, y))
            InPlace::set((*this)[one.a], Calculation<double>()(x, y));
        else
            operate(Operator(one.op), left, right, (*this)[one.a], one.n);
    }

    // Comparison serves for numbers and code for everything else, so both have to name the same
    // comparison.
    template <class Comparison> [[gnu::always_inline]] bool holds(const Instruction &one, Operator code) const
    {
        const VariantX &left = (*this)[one.b];
        const VariantX &right = (*this)[one.c];
        const int *a = InPlace::integer(left);
        const int *b = InPlace::integer(right);
        double x = 0;
        double y = 0;
        if (a && b)
            return Comparison()(*a, *b);
        if (InPlace::number(left, x) && InPlace::number(right, y))
            return Comparison()(x, y);
        return compare(code, left, right);
    }

    bool isTrue(const Instruction &one) const
    {
        const VariantX &value = (*this)[one.b];
        const int *number = InPlace::integer(value);
        return number ? *number != 0 : value.toBool();
    }

private:
    std::uintptr_t m_bases[2]; // of the running function and, less the bit that marks them, of the global symbols
};

// Brings the machine back to where it was, however the run ends.
class ScriptMachine::Run
{
public:
    Run(ScriptMachine &machine, FormExe &form, VariantX &value)
        : m_machine(machine), m_form(form), m_value(value), m_nFrames(machine.m_nFrames)
    {}
    ~Run()
    {
        // The result is moved out first, since the loop below clears register 0 of each frame.
        // When enter() has failed there is no frame of this run, and the caller's value stays
        // untouched. After an exception several frames may be left; they go from the top down.
        if (m_machine.m_nFrames > m_nFrames)
            InPlace::take(m_value, m_machine.m_frames[m_nFrames].registers[0]);
        while (m_machine.m_nFrames > m_nFrames) {
            InPlace::clear(m_machine.running().registers[0]);
            m_machine.leave(m_form);
        }
    }

private:
    ScriptMachine &m_machine;
    FormExe &m_form;
    VariantX &m_value;
    std::size_t m_nFrames;
};

ScriptMachine &ScriptMachine::instance()
{
    // Whoever uses this machine shares its frames and registers, and nothing here locks them. Runs
    // may be nested but must not overlap on two threads.
    static ScriptMachine machine;
    return machine;
}

bool ScriptMachine::run(FormExe &form, const ScriptCode &code, const CVarArrayX &args, VariantX &value)
{
    // Stands outside the try block, so its destructor runs after the handlers. The handler for
    // ScriptPause therefore still finds the paused function as the running one.
    const Run run(*this, form, value);
    const std::size_t bottom = m_nFrames;
    // Arguments beyond the parameters are ignored, and parameters without an argument stay empty,
    // as enter() has cleared them.
    const int argCount = qMin(args.argCount(), code.parameters);
    try {
        // The registers start right behind those of the running function. Without a running
        // function there is no such place, and null makes enter() begin in chunk 0.
        if (!enter(form, &code, m_nFrames == 0 ? nullptr : running().registers + running().code->size, 0))
            return false;
        for (int i = 1; i <= argCount; ++i)
            running().registers[i].copyWith(args[i]);
        execute(form, bottom);
    } catch (const std::bad_alloc &error) {
        VxLog::error(QStringLiteral("ScriptMachine.run - %1").arg(QLatin1String(error.what())));
        return false;
    } catch (const ScriptPause &pause) {
        PausedScript &script = *pause.script();
        const Frame &frame = running();
        script.m_pFormExe = form.weak_from_this();
        script.m_function = frame.code->function;
        // next already points behind the instruction that paused, hence the -1. If next is at 44
        // and the statement starts at 40, the instruction is 43 and the place within the statement
        // 3.
        const int instruction = int(frame.next - frame.code->instructions.data()) - 1;
        const ScriptCode::Statement statement = frame.code->statementAt(instruction);
        script.m_statement = statement.id;
        script.m_place = instruction - statement.first;
        throw;
    }
    return true;
}

// Places for a function's registers in the given chunk.
VariantX *ScriptMachine::reserve(int chunkIndex, int size)
{
    constexpr int ChunkSize = 1 << 14;
    constexpr int MaxChunks = 256;
    // Null tells enter() that the stack is full.
    if (chunkIndex == MaxChunks)
        return nullptr;
    // Chunks are taken in order, so the wanted one is at most one behind the last.
    if (chunkIndex == int(m_chunks.size()))
        m_chunks.emplace_back();
    Chunk &chunk = m_chunks[chunkIndex];
    // A chunk has at least 16384 registers, and more if one function needs more: 20000 for a
    // function of that size. Replacing the array is possible only because no frame uses this chunk
    // yet.
    if (chunk.size < size) {
        chunk.registers = std::make_unique<VariantX[]>(qMax(size, ChunkSize));
        chunk.size = qMax(size, ChunkSize);
    }
    return chunk.registers.get();
}

// Makes the function the running one. Its arguments stand behind the first of the wanted registers.
[[gnu::always_inline]] inline bool ScriptMachine::enter(FormExe &form, const ScriptCode *code, VariantX *wanted,
                                                        int argCount)
{
    int chunk = m_nChunk;
    VariantX *registers = wanted;
    // A null place is tested before the subtraction, which needs two pointers into the same chunk.
    // The depth is counted for each form, the room for all of them together.
    if (form.m_nCallDepth >= MaxCalls || !wanted || m_pEnd - wanted < code->size) [[unlikely]] {
        chunk = wanted ? m_nChunk + 1 : 0;
        registers = form.m_nCallDepth < MaxCalls ? reserve(chunk, code->size) : nullptr;
        if (!registers) {
            VxLog::error("FormExe.regCallStack - stack overflow");
            return false;
        }
        // The arguments were put behind the caller's registers in the old chunk and have to move
        // along.
        for (int i = 1; i <= qMin(argCount, code->parameters); ++i)
            InPlace::take(registers[i], wanted[i]);
    }
    // Register 0 is for the result; the parameters come next, then the local variables up to
    // code->locals, then temporaries up to code->size. With 3 parameters and 2 arguments, clearing
    // starts at register 3. Temporaries are not cleared here, so code must not count on them being
    // empty.
    VariantX *const end = registers + code->locals;
    for (VariantX *value = registers + 1 + qMin(argCount, code->parameters); value < end; ++value)
        InPlace::clear(*value);
    // Surplus arguments may lie behind code->size, where leave() would not reach them.
    for (int i = code->parameters + 1; i <= argCount; ++i) // more than the function takes
        InPlace::clear(wanted[i]);
    InPlace::clear(registers[0]);
    // Grows from 0 to 64, then 192, then 448 frames. This may move the frames, so no reference to
    // one may be kept across a call of enter(). It also comes before the frame is counted: if
    // memory runs out here, the count is still right.
    if (m_nFrames == m_frames.size()) [[unlikely]]
        m_frames.resize(2 * m_nFrames + 64);
    Frame &frame = m_frames[m_nFrames++];
    frame.code = code;
    frame.next = code->instructions.data();
    frame.registers = registers;
    // The chunk of the caller, noted before useChunk() changes it, so that leave() can go back
    // there.
    frame.chunk = m_nChunk;
    if (registers != wanted) [[unlikely]]
        useChunk(chunk);
    ++form.m_nCallDepth;
    return true;
}

void ScriptMachine::useChunk(int index)
{
    m_nChunk = index;
    // Points behind the last register; enter() measures the free room from here.
    m_pEnd = m_chunks[index].registers.get() + m_chunks[index].size;
}

// Ends the running function; its result stays in its first register.
[[gnu::always_inline]] inline void ScriptMachine::leave(FormExe &form)
{
    // The frame is still counted while its values go. A script that runs meanwhile gets its
    // registers behind those of this frame and cannot overwrite the ones that are yet to be
    // cleared.
    VariantX *const registers = running().registers;
    VariantX *const end = registers + running().code->size;
    for (VariantX *value = registers + 1; value < end; ++value) {
        if (InPlace::isHeavy(*value)) [[unlikely]]
            value->clear(); // may run a script, when an object goes
    }
    // Asks running() again, because a script that ran in the loop may have moved the frames.
    if (running().chunk != m_nChunk) [[unlikely]]
        useChunk(running().chunk);
    --m_nFrames;
    --form.m_nCallDepth;
}

// Runs until the function that was entered last has ended.
void ScriptMachine::execute(FormExe &form, std::size_t bottom)
{
    Registers at(form.m_gSymbolTable.data());
    const bool isOneBased = form.useEBLSource();

    // Kept outside the try block, so that both still hold after an exception. The next in the
    // frame is older: it is brought up to date only before instructions that may need it.
    const Instruction *first = nullptr;
    const Instruction *next = nullptr;
    const auto goOn = [&] { // in the function that is the last one now
        const Frame &frame = running();
        first = frame.code->instructions.data();
        next = frame.next;
        at.set(frame.registers);
    };
    goOn();

running:
    try {
        for (;;) {
#ifdef VELTRA_FUZZ
            if (scriptStepsLeft == 0)
                return;
            --scriptStepsLeft;
#endif
            // From here on next points behind the instruction at work, which is why its own index
            // is next - first - 1.
            const Instruction &one = *next++;
            bool isFailed = false;
            switch (one.op) {
            case Op::Add:
                at.calculate<std::plus>(one);
                break;
            case Op::Subtract:
                at.calculate<std::minus>(one);
                break;
            case Op::Multiply:
                at.calculate<std::multiplies>(one);
                break;
            // Goes to operate() even for two integers. This is the one calculation whose missing
            // result sends the statement to its rescue place.
            case Op::Divide:
                isFailed = !operate(Operator::Division, at[one.b], at[one.c], at[one.a], one.n);
                break;
            case Op::Remainder: {
                const int *a = InPlace::integer(at[one.b]);
                const int *b = InPlace::integer(at[one.c]);
                // A divisor above 0 keeps out two cases that are undefined for int: division by 0
                // and the smallest int with -1. The sign follows the left side, so -7 and 3 give
                // -1.
                if (a && b && *b > 0)
                    InPlace::set(at[one.a], *a % *b);
                else
                    operate(Operator::Modulus, at[one.b], at[one.c], at[one.a], one.n);
                break;
            }
            case Op::Equal:
                // Comparisons leave the integer 1 or 0, which isTrue() can test without a
                // conversion.
                InPlace::set(at[one.a], int(at.holds<std::equal_to<>>(one, Operator::Equal)));
                break;
            case Op::Less:
                InPlace::set(at[one.a], int(at.holds<std::less<>>(one, Operator::LessThan)));
                break;
            case Op::Greater:
                InPlace::set(at[one.a], int(at.holds<std::greater<>>(one, Operator::GreaterThan)));
                break;
            case Op::LessEqual:
                InPlace::set(at[one.a], int(at.holds<std::less_equal<>>(one, Operator::LessEqual)));
                break;
            case Op::GreaterEqual:
                InPlace::set(at[one.a], int(at.holds<std::greater_equal<>>(one, Operator::GreaterEqual)));
                break;
            case Op::NotEqual:
                InPlace::set(at[one.a], int(at.holds<std::not_equal_to<>>(one, Operator::NotEqual)));
                break;
            case Op::Concat:
            case Op::And:
            case Op::Or:
            case Op::Power:
                // The cast works only as long as Op and Operator give these operations the same
                // numbers. calculate() relies on this too.
                operate(Operator(one.op), at[one.b], at[one.c], at[one.a], one.n);
                break;
            case Op::Negate:
                // The operand is passed twice, as operate() wants a left and a right side.
                operate(Operator::Negate, at[one.b], at[one.b], at[one.a], one.n);
                break;

            // In jumps, a is an index from the start of the function, not a distance and not an
            // operand. An Unless cannot be replaced by the opposite If: with a double that is not
            // a number both Less and GreaterEqual are false, so UnlessLess jumps and
            // IfGreaterEqual does not.
            case Op::UnlessEqual:
                if (!at.holds<std::equal_to<>>(one, Operator::Equal))
                    next = first + one.a;
                break;
            case Op::UnlessLess:
                if (!at.holds<std::less<>>(one, Operator::LessThan))
                    next = first + one.a;
                break;
            case Op::UnlessGreater:
                if (!at.holds<std::greater<>>(one, Operator::GreaterThan))
                    next = first + one.a;
                break;
            case Op::UnlessLessEqual:
                if (!at.holds<std::less_equal<>>(one, Operator::LessEqual))
                    next = first + one.a;
                break;
            case Op::UnlessGreaterEqual:
                if (!at.holds<std::greater_equal<>>(one, Operator::GreaterEqual))
                    next = first + one.a;
                break;
            case Op::UnlessNotEqual:
                if (!at.holds<std::not_equal_to<>>(one, Operator::NotEqual))
                    next = first + one.a;
                break;
            case Op::IfEqual:
                if (at.holds<std::equal_to<>>(one, Operator::Equal))
                    next = first + one.a;
                break;
            case Op::IfLess:
                if (at.holds<std::less<>>(one, Operator::LessThan))
                    next = first + one.a;
                break;
            case Op::IfGreater:
                if (at.holds<std::greater<>>(one, Operator::GreaterThan))
                    next = first + one.a;
                break;
            case Op::IfLessEqual:
                if (at.holds<std::less_equal<>>(one, Operator::LessEqual))
                    next = first + one.a;
                break;
            case Op::IfGreaterEqual:
                if (at.holds<std::greater_equal<>>(one, Operator::GreaterEqual))
                    next = first + one.a;
                break;
            case Op::IfNotEqual:
                if (at.holds<std::not_equal_to<>>(one, Operator::NotEqual))
                    next = first + one.a;
                break;
            case Op::Unless:
                if (!at.isTrue(one))
                    next = first + one.a;
                break;
            case Op::If:
                if (at.isTrue(one))
                    next = first + one.a;
                break;
            case Op::Jump:
                next = first + one.a;
                break;

            case Op::Copy:
                InPlace::copy(at[one.a], at[one.b]);
                break;
            case Op::Take:
                InPlace::take(at[one.a], at[one.b]);
                break;
            case Op::Clear:
                // c is a number of registers here, not an operand; with 0 nothing is cleared.
                for (VariantX *value = &at[one.a], *end = value + one.c; value != end; ++value)
                    InPlace::clear(*value);
                break;

            // Size, Element, SetElement and AddElement are short ways. When one succeeds it skips
            // the instruction behind it; otherwise it changes nothing, and that instruction runs.
            case Op::Size:
                if (const QString *text = InPlace::text(at[one.b]); text && one.n != 1)
                    InPlace::set(at[one.a], int(text->size()));
                else if (const CVarArrayX *array = InPlace::array(at[one.b]); array && one.n == 1)
                    InPlace::set(at[one.a], array->getCount());
                else
                    break;
                ++next;
                break;
            case Op::Element:
                if (const VariantX *element = elementAt(at[one.b], indexOf(at[one.c], isOneBased))) {
                    if (&at[one.a] == &at[one.b])
                        at[one.a] = VariantX(*element); // the array goes, and the element with it
                    else
                        InPlace::copy(at[one.a], *element);
                    ++next;
                }
                break;
            case Op::SetElement:
                // Here a is the value to be stored and b the variable. True adds 1 to next and so
                // skips an instruction; if setElement() throws, next still belongs to this one.
                next += setElement(at[one.b], indexOf(at[one.c], isOneBased), at[one.a]);
                break;
            case Op::AddElement:
                if (mayBeArray(at[one.b]) && isPlainArgument(at[one.c], at[one.b])) {
                    InPlace::set(at[one.a], addElement(at[one.b], at[one.c]));
                    ++next;
                }
                break;

            case Op::Call: {
                // Return goes on from this saved place, so it has to be stored before another
                // function is entered.
                running().next = next;
                VariantX *const registers = &at[one.b];
                for (VariantX *argument = registers + one.n; argument != registers; --argument) {
                    if (argument->type() == VariantX::EngineObject) [[unlikely]]
                        rowToArray(*argument);
                }
                const ScriptCode *code = form.functionCode(one.c);
                // The called function's registers begin at at[one.b], so the arguments behind it
                // become its parameters without being copied, as long as the chunk has room. When
                // enter() refuses, the caller is still the running function and its own rescue
                // place applies.
                if (code && enter(form, code, registers, one.n))
                    goOn();
                else
                    isFailed = true;
                break;
            }
            case Op::Return: {
                VariantX &result = running().registers[0];
                // The function that run() entered keeps its frame; the destructor of Run fetches
                // the result and then ends it.
                if (m_nFrames == bottom + 1)
                    return;
                leave(form);
                goOn();
                // next is again the place saved by the Call, so next[-1] is that Call and its a
                // names the target. The result can still be read, because leave() does not clear
                // register 0. It may already stand in the target, as the registers of both
                // functions overlap.
                VariantX &target = at[next[-1].a];
                if (&target != &result)
                    InPlace::take(target, result);
                break;
            }
            case Op::Fail:
                isFailed = true;
                break;

            case Op::GetProperty:
            case Op::Action:
            case Op::GetNamed:
            case Op::ActionNamed:
                // A member may pause the script or start another one. run() works out the place of
                // a pause from this value.
                running().next = next;
                isFailed = !callMember(form, one, at);
                break;
            case Op::SetProperty:
            case Op::SetNamed:
                running().next = next;
                setMember(form, one, at);
                break;
            case Op::Format: {
                const QString text = at[one.b].toStringX();
                // Each brace counts as a place, so the number may be too high but not too low. For
                // a text of 10 characters with 3 places, a value of 100 characters is checked as
                // 310, as if it filled every place.
                const qsizetype places = text.count('{');
                QStringList values;
                for (const Operand operand : running().code->callSites[one.c].args) {
                    values.append(at[operand].toStringX());
                    checkLength(text.size() + places * values.last().size());
                }
                at[one.a].setValueWithString(StringLib::stringWithCsharpStyleFormat(text, values, int(values.size())));
                break;
            }
            }
            if (isFailed) // the expression has no value: its statement ends, or an argument is missing
                next = first + running().code->rescue(int(next - first) - 1);
        }
    } catch (const std::bad_alloc &error) { // mostly a ScriptLimit
        // The exception takes no frames down, so running() is still the function that failed and
        // next belongs to it. A ScriptPause is not caught here and goes on to run().
        const Symbol *function = form.getSymbol(running().code->function);
        VxLog::error(QStringLiteral("A statement of the script function \"%1\" failed - %2")
                         .arg(function ? function->name() : "", QLatin1String(error.what())));
        next = first + running().code->rescue(int(next - first) - 1);
    }
    // The exception has ended the loop, so the try block is entered anew, at the rescue place.
    goto running;
}

// The arguments of a call of a member, with their number in front. The lists are used again, since calls are frequent.
class ScriptMachine::Arguments
{
public:
    // Once the private constructor is done the object counts as complete, so the destructor runs
    // even if checkNesting() throws in the middle of the list, and the list is given back.
    Arguments(ScriptMachine &machine, const CallSite &site, const Registers &at) : Arguments(machine)
    {
        m_pList->add(int(site.args.size()));
        for (const Operand operand : site.args) {
            checkNesting(at[operand]);
            // A copy, so turning a row into an array leaves the caller's variable as it was.
            VariantX argument = at[operand];
            if (!site.isSecond && argument.type() == VariantX::EngineObject)
                rowToArray(argument);
            m_pList->add(std::move(argument));
        }
    }
    ~Arguments()
    {
        for (int i = 0; i < m_pList->getCount(); ++i) {
            if (VariantX *value = m_pList->getAt(i))
                value->clear(); // gives objects back
        }
        m_pList->removeAll();
        // Comes last: clearing an object may run a script that calls a member, and with a lower
        // count that call would take this very list.
        --m_machine.m_nArgLists;
    }

    Arguments(const Arguments &) = delete;
    Arguments &operator=(const Arguments &) = delete;

    const CVarArrayX &list() const { return *m_pList; }

    // Gives the variables of the caller what the member wrote into its arguments.
    void returnOutputs(const CallSite &site, const Registers &at) const
    {
        for (std::size_t i = 0; i < site.outputs.size(); ++i) {
            // Place 0 holds the number of arguments, so argument 0 is read from place 1. An output
            // of -1 means that no variable takes the value back.
            const VariantX *value = m_pList->getAt(int(i) + 1);
            if (site.outputs[i] != -1 && value && value->isOutputParam())
                at[site.outputs[i]].copyWith(*value);
        }
    }

private:
    explicit Arguments(ScriptMachine &machine) : m_machine(machine)
    {
        if (m_machine.m_nArgLists == m_machine.m_argLists.size())
            m_machine.m_argLists.emplace_back();
        // Nested calls take the lists behind this one. The pointer is kept meanwhile, so
        // m_argLists has to leave its elements in place when it grows.
        m_pList = &m_machine.m_argLists[m_machine.m_nArgLists++];
    }

    ScriptMachine &m_machine;
    CVarArrayX *m_pList;
};

QString ScriptMachine::widgetName(const CallSite &site, const Registers &at)
{
    // The name "list" with an index of 3 gives "list[3]". An empty name stays empty even with an
    // index, which callers take as a sign that there is nothing to address.
    return site.index == -1 || site.name.isEmpty()
               ? site.name
               : QStringLiteral("%1[%2]").arg(site.name).arg(at[site.index].toInt());
}

// Reads a property or runs a method. False: the expression has no value.
bool ScriptMachine::callMember(FormExe &form, const Instruction &one, const Registers &at)
{
    const CallSite &site = running().code->callSites[one.c];
    MemberCall receiver(at[one.b], form.useEBLSource());
    VariantX value;
    // Stays NotHandled when a name is empty or the member throws, so the expression then has no
    // value.
    ScriptResult result = ScriptResult::NotHandled;
    try {
        if (one.op == Op::GetProperty) {
            result = site.isField ? receiver.getFieldProperty(site.objectId, site.propertyId, value)
                                  : receiver.getProperty(site.objectId, site.propertyId, value);
            if (!site.isSecond && result != ScriptResult::NotHandled)
                result = ScriptResult::Done; // a property that the object does not have is empty
        } else if (one.op == Op::GetNamed) {
            if (const QString name = widgetName(site, at); !name.isEmpty())
                result = receiver.getPropertyWithObjName(name, site.propertyId, value);
        } else {
            const Arguments args(*this, site, at);
            if (one.op == Op::ActionNamed) {
                if (const QString name = widgetName(site, at); !name.isEmpty())
                    result = receiver.actionWithObjName(name, site.propertyId, args.list(), value);
            } else {
                result = site.isField ? receiver.fieldAction(site.objectId, site.propertyId, args.list(), value)
                                      : receiver.action(site.objectId, site.propertyId, args.list(), value);
            }
            // The outputs have to be fetched inside this block, since the end of it empties the
            // list.
            if (result == ScriptResult::Done)
                args.returnOutputs(site, at);
        }
    } catch (const ScriptPause &) {
        // Only an Action can pause the script. For the other instructions a pause thrown by the
        // member counts as a failure.
        if (one.op == Op::Action)
            throw;
    } catch (const ScriptError &) {
        result = ScriptResult::NotHandled;
    }
    // The target is written after the outputs, so the result wins if both go to the same variable.
    // On failure the target keeps its old value.
    if (result == ScriptResult::Done)
        at[one.a] = std::move(value);
    else
        value.clear();
    return result == ScriptResult::Done;
}

void ScriptMachine::setMember(FormExe &form, const Instruction &one, const Registers &at)
{
    const CallSite &site = running().code->callSites[one.c];
    MemberCall receiver(at[one.b], form.useEBLSource());
    const VariantX &value = at[one.a];
    // Starts as Done, unlike in callMember(): when a named object does not take the value, a debug
    // message is all that follows.
    ScriptResult result = ScriptResult::Done;
    try {
        const Arguments args(*this, site, at);
        // A value nested too deep throws past the handlers below and is caught in execute(), which
        // ends the statement.
        checkNesting(value);
        if (one.op == Op::SetNamed) {
            const QString name = widgetName(site, at);
            if (name.isEmpty() ||
                receiver.setPropertyWithObjName(name, site.propertyId, args.list(), value) != ScriptResult::Done)
                VxLog::debug(QStringLiteral("\"%1\".%2 was not set").arg(name).arg(site.propertyId));
        } else if (!site.isField) {
            result = receiver.setProperty(site.objectId, site.propertyId, args.list(), value);
        }
    } catch (const ScriptPause &) {
        if (one.op == Op::SetProperty)
            throw;
    } catch (const ScriptError &) {
        result = ScriptResult::NotHandled;
    }
    // Nothing is returned, so the script goes on with the next instruction even when the property
    // was not set.
    if (result == ScriptResult::NotHandled && !site.dropsErrors)
        VxLog::error("AssignExe.execute");
}
