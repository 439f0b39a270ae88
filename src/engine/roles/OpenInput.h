#pragma once

// Implemented by the widgets in which the user may still be typing, signing, drawing or recording when the form saves its
// record.
class OpenInput
{
public:
    virtual ~OpenInput() = default;
    virtual void finishInput() = 0; // makes what was entered so far the widget's value
};
