#pragma once

#include <QString>

// What a form asks of the attribute record of a widget that the keyboard writes into.
class InputRecord
{
public:
    virtual ~InputRecord() = default;

    enum LinkTypes { PhoneLink = 2, MailLink = 3, LocationLink = 4, WebLink = 5 };

    virtual bool isTextInput() const = 0; // a text field, not a number spinner
    virtual bool isReadOnly() const = 0;
    virtual bool isMultiline() const { return false; }
    virtual int LinkType() const { return 0; }
    virtual QString FillChar() const { return ""; }
    virtual QString Help() const { return ""; } // what to say when the value is missing
};
