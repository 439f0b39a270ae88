#pragma once

#include <QString>

// What formulas, conditions and the numbering of new records ask of a date widget.
class DateField
{
public:
    virtual ~DateField() = default;
    virtual int nIsDateAtom() const = 0;                             // 0 a date, else it holds a time too
    virtual QString getDateIncrease(const QString &date) const = 0;  // the next day, both as 8 digits; "": no date
    virtual QString getValueToDateFormat(const QString &digits) = 0; // as the widget shows it
    virtual QString digitsIn(const QString &value) const = 0;        // of a value, however a database has written it
};
