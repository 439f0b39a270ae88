#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/input/.
// Tests of all rooms include this file: a further widget of the family gets a header of its own.
namespace sample {

struct InputAttrib : InputScndAttrib
{
    enum LinkType { NoLink, Phone = 2, Mail, Location, WebSite };

    InputAttrib() { id = 92; }

    QString prefix;
    QString help;
    QString fillChar;
    QString rule; // a regular expression for the whole text
    int linkType = NoLink;
    int period = -1; // decimals
    int roundMode = 0;
    bool readOnly = false;
    bool multiline = false;
    bool autoSize = false;
    bool comma = false;
    QStringList menu;
    std::vector<std::shared_ptr<BoundsStatus>> boundsStatus;

protected:
    void fields(Archive &archive) const override;
};

struct InputSpinnerAttrib : InputScndAttrib
{
    InputSpinnerAttrib() { id = 737; }

    int smallest = 0;
    int largest = 100;
    int step = 1;
    bool readOnly = false;

protected:
    void fields(Archive &archive) const override;
};

struct LabelNumAttrib : InputScndAttrib
{
    LabelNumAttrib() { id = 97; }
};

struct DateAttrib : InputScndAttrib
{
    enum Kind { Date, Time, DateAndTime };

    DateAttrib() { id = 91; }

    int kind = Date;
    QString format;
    bool readOnly = false;

protected:
    void fields(Archive &archive) const override;
};

struct ComboAttrib : InputScndAttrib
{
    ComboAttrib() { id = 90; }

    bool fromMemory = true; // else from the list query
    int listSqlIndex = -1;
    bool sorted = false;
    QStringList memory; // "value$text" or a text that is both

protected:
    void fields(Archive &archive) const override;
};

struct CheckAttrib : InputScndAttrib
{
    CheckAttrib() { id = 89; }

    QString valuePair = QStringLiteral("N$Y"); // unchecked and checked

protected:
    void fields(Archive &archive) const override;
};

struct RadioAttrib : InputScndAttrib
{
    RadioAttrib() { id = 93; }

    QString value;
    bool startsGroup = false;
    bool notDefault = false; // the first of a group is checked unless this is set

protected:
    void fields(Archive &archive) const override;
};

struct AutoCompleteAttrib : InputAttrib
{
    AutoCompleteAttrib() { id = 743; }

    int listSqlIndex = -1;

protected:
    void fields(Archive &archive) const override;
};

// What a lookup popup shows.
struct PopAttrib : LabelAttrib
{
    PopAttrib() { id = 99; }

    bool fromMemory = false;
    int listSqlIndex = -1;
    QString levelWidth;
    QString levelChar;
    QList<QStringList> fieldInfo; // label, table, field, width, data type, display
    QStringList memory;

protected:
    void fields(Archive &archive) const override;
};

using Check = PlainWidget<CheckAttrib, 53>;
using Combo = PlainWidget<ComboAttrib, 54>;
using Date = PlainWidget<DateAttrib, 55>;
using Input = PlainWidget<InputAttrib, 56>;
using LabelNum = PlainWidget<LabelNumAttrib, 57>;
using Radio = PlainWidget<RadioAttrib, 58>;
using InputSpinner = PlainWidget<InputSpinnerAttrib, 736>;
using AutoComplete = PlainWidget<AutoCompleteAttrib, 742>;

class BindPopup : public VirtualWidget<PopAttrib>
{
public:
    BindPopup() : VirtualWidget(36) {}
};

WidgetList inputWidgets(); // one of each kind

} // namespace sample
