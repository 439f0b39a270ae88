#pragma once

// Implemented by the widgets that write rows of their own with the form's record, and remember which ones are stored.
class RowSaves
{
public:
    virtual ~RowSaves() = default;

    // A script has begun a transaction. When it rolls that back, the next save has to write again what was saved since.
    virtual void keepSaves() = 0;
    virtual void undoSaves() = 0;
};
