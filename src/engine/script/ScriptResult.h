#pragma once

// The answer of a script property or action.
enum class ScriptResult {
    NotHandled = -1, // the base class does not know the number
    Done = 0,
    NotServed = 3,    // no class knows the number
    NoRecord = 7,     // the widget has no attribute record, or what a function works on is missing
    BadArguments = 9, // missing or wrong arguments
    OutOfRange = 10,  // a row, or a number of rows, that cannot be
    BadDate = 12,     // a text that is no date or time; the user was told
    NoPath = 13,      // an empty file path
};
