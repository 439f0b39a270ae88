#pragma once

#include <new>

// A script wants more than one ever needs, such as a text that it appends to without end. Its expression fails as if the
// memory were full: the script goes on with its next statement, and the program lives.
class ScriptLimit : public std::bad_alloc
{
public:
    explicit ScriptLimit(const char *limit) : m_limit(limit) {}
    const char *what() const noexcept override { return m_limit; }

private:
    const char *m_limit; // a constant, for the log
};
