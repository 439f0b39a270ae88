#pragma once

// Implemented by the widgets that write rows of their own with the form's record, and remember which ones are stored.
class RowSaves
{
public:
    virtual ~RowSaves() = default;

    // A script has rolled back the transaction of the last save: the next one has to write the same rows.
    virtual void undoLastSave() = 0;
};
