#pragma once

#include "engine/script/machine/ScriptCode.h"
#include "foundation/values/CVarArrayX.h"

#include <deque>
#include <memory>

class FormExe;

// Runs the instructions of compiled scripts, on the main thread. A script function that calls another needs no call of
// this machine; only an object that calls a script again does.
class ScriptMachine
{
public:
    static ScriptMachine &instance();

    // `value` receives the result. False: too many functions of the form are running. Throws ScriptPause when a message
    // box has to be answered first; the result so far is in `value` then too.
    bool run(FormExe &form, const ScriptCode &code, const CVarArrayX &args, VariantX &value);

private:
    static constexpr int MaxCalls = 1700; // of the functions of one form

    struct Frame
    { // a running function
        const ScriptCode *code;
        const Instruction *next;
        VariantX *registers;
        int chunk;
    };
    struct Chunk
    { // memory for registers
        std::unique_ptr<VariantX[]> registers;
        int size = 0;
    };
    class Registers;
    class Run;
    class Arguments;

    VariantX *reserve(int chunk, int size); // null: the memory that scripts may use is full
    void useChunk(int index);
    bool enter(FormExe &form, const ScriptCode *code, VariantX *wanted, int argCount);
    void leave(FormExe &form);
    void execute(FormExe &form, std::size_t bottom);
    bool callMember(FormExe &form, const Instruction &instruction, const Registers &registers);
    void setMember(FormExe &form, const Instruction &instruction, const Registers &registers);
    static QString widgetName(const CallSite &site, const Registers &registers);

    Frame &running() { return m_frames[m_nFrames - 1]; }

    std::vector<Frame> m_frames; // frames behind the running function's are kept for the next calls
    std::size_t m_nFrames = 0;
    std::vector<Chunk> m_chunks;
    int m_nChunk = 0;                  // holds the registers of the running function
    const VariantX *m_pEnd = nullptr;  // of the current chunk
    std::deque<CVarArrayX> m_argLists; // for calls of members, used again
    std::size_t m_nArgLists = 0;
};
