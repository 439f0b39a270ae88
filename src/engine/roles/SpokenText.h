#pragma once

#include <QString>

// A widget that has a text to be read aloud which is not the title in its record, such as the text of a book page.
class SpokenText
{
public:
    virtual ~SpokenText() = default;

    virtual QString ttsString() const = 0;
};
