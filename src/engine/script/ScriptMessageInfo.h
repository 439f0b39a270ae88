#pragma once

#include "engine/script/ScriptError.h"

#include <QList>

#include <memory>
#include <optional>

class FormExe;

// A handler that waits for the answer to its message box.
class PausedScript
{
public:
    // Runs the statement with the message box again, which finds the answer, and the rest of the handler.
    // Does nothing a second time, or when the script is gone.
    void resume(int answer);

private:
    friend class FormExe;
    friend class ScriptMachine;

    // Whether both boxes belong to one run of a statement. A loop whose condition asks again begins a new one.
    bool isBehind(const PausedScript &other) const
    {
        return m_function == other.m_function && m_statement == other.m_statement && m_place > other.m_place;
    }

    std::weak_ptr<FormExe> m_pFormExe;
    int m_function = -1;  // symbol of the function that showed the box
    int m_statement = -1; // the statement that showed the box
    int m_place = 0;      // of the box within that statement
    QList<int> m_answers; // to all boxes of that statement so far, since it runs from its start each time
    QString m_eventName;
};

// Stops the running handler until its message box is answered.
class ScriptPause : public ScriptError
{
public:
    explicit ScriptPause(const std::shared_ptr<PausedScript> &script) : ScriptError("SHOWNMESSAGE"), m_script(script) {}

    const std::shared_ptr<PausedScript> &script() const { return m_script; }

private:
    std::shared_ptr<PausedScript> m_script;
};

// The answers of message boxes, on their way to the statement that showed them.
//
// A message box that must wait:
//     if (std::optional<int> answer = ScriptMessageInfo::sharedInstance()->takeAnswer())
//         ... the answer is there: give its code to the script
//     auto script = std::make_shared<PausedScript>();
//     ... show the box; its buttons call script->resume(answer)
//     throw ScriptPause(script);
class ScriptMessageInfo
{
public:
    static ScriptMessageInfo *sharedInstance();

    std::optional<int> takeAnswer();

private:
    friend class FormExe;

    QList<int> m_answers;
};
