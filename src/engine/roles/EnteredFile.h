#pragma once

#include <functional>

// Implemented by the widgets into which the user puts files. A load by the key that he enters last empties them.
class EnteredFile
{
public:
    virtual ~EnteredFile() = default;
    virtual std::function<void()> keepFile() = 0; // the call puts back what the widget holds now
};
