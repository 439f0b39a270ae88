#pragma once

#include <optional>
#include <utility>

// How the record that a form shows of one table stands to the database.
class RecordState
{
public:
    // Beside the kinds of statements, `SqlKind`: the database has not said whether it has the record.
    static constexpr int Unread = -1;

    int mode() const { return m_nMode; } // the kind of statement that saves it
    void setMode(int mode)
    {
        m_nMode = mode;
        m_savedAs.reset();
    }

    void beginSave() { m_nBefore = m_nMode; }
    void undoSave() { setMode(m_nBefore); }
    void setWritten() { m_bIsWritten = true; } // the running save has written the record
    bool takeWritten() { return std::exchange(m_bIsWritten, false); }

    // Until the event after the save is over, scripts read how the record was saved.
    void setSaved(int nextMode) { m_savedAs = std::exchange(m_nMode, nextMode); }
    int modeForScripts() const { return m_savedAs.value_or(m_nMode); }
    void endEvent() { m_savedAs.reset(); }

private:
    int m_nMode = 0;
    int m_nBefore = 0;
    bool m_bIsWritten = false;
    std::optional<int> m_savedAs;
};
