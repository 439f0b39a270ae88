#pragma once

#include <optional>
#include <utility>

enum class SqlKind;

// How the record that a form shows of one table stands to the database.
class RecordState
{
public:
    // Instead of a kind of statement: the database has not said whether it has the record.
    static constexpr SqlKind Unread{-1};

    SqlKind mode() const { return m_mode; } // the kind of statement that saves the record
    void setMode(SqlKind mode)
    {
        m_mode = mode;
        m_savedAs.reset();
        m_bIsUncertain = false;
    }

    void undoCommit() // unless the event after the save has gone on to another record
    {
        if (m_savedAs) {
            setMode(m_before);
            setUncertain();
        }
    }
    // A save has sent the record without getting an answer: only the database knows what it has of it.
    void setUncertain() { m_bIsUncertain = true; }
    bool isUncertain() const { return m_bIsUncertain; }
    // The save whose event is running may have been undone.
    void doubtSave() { m_bIsUncertain = m_bIsUncertain || m_savedAs; }
    void setWritten() { m_bIsWritten = true; } // the running save has written the record
    bool takeWritten() { return std::exchange(m_bIsWritten, false); }

    // Until the event after the save is over, scripts read how the record was saved.
    void setSaved(SqlKind savedAs, SqlKind nextMode)
    {
        m_savedAs = savedAs;
        m_before = std::exchange(m_mode, nextMode);
    }
    SqlKind modeForScripts() const { return m_savedAs.value_or(m_mode); }
    void endEvent() { m_savedAs.reset(); }

private:
    SqlKind m_mode{}; // Insert
    SqlKind m_before{};
    bool m_bIsWritten = false;
    bool m_bIsUncertain = false;
    std::optional<SqlKind> m_savedAs;
};
