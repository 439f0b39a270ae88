#pragma once

// What `DBIO()` does with the record of a form.
namespace RecordOperation {

enum Operation {
    // Loading
    Load = 0, // the record whose key the form shows
    Previous = 1,
    Next = 2,
    LoadScrolls = 6, // of the widgets outside the key, only those in scrolls
    Follow = 8,      // only the record, or the rows, that belong to a field with a new value
    Find = 9,        // only asks whether it is there: the load that follows takes the answer. In a list: which rows are

    // Saving
    Delete = 3,
    Save = 4,          // then empties the form for a new record
    SaveAndKeep = 5,   // the record stays on the screen
    SaveAndNumber = 7, // its values stay, for a new record with the next number
};

constexpr bool isMove(int operation)
{
    return operation == Previous || operation == Next;
}

} // namespace RecordOperation

// What `saveEnding()` is told when there is no record to put long texts and files into.
namespace NoRecord {

enum Result { Failed = -1, Deleted = 2 };

} // namespace NoRecord
