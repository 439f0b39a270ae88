#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/shape/.
// Tests of all rooms include this file: a further widget of the family gets a header of its own.
namespace sample {

struct SquareAttrib : LookAttrib
{
    SquareAttrib() { id = 75; }

    int fontKey = 0;
    QString title;
    int alignment = 0;     // left, centre, right
    int lineAlignment = 1; // top, middle, bottom
    QString decimals;
    bool comma = false;
    bool notZero = false;
    int linkType = 0;
    QString linkForm, linkFormPath, linkUrl;
    bool newWindow = false;
    QString linkData;

protected:
    void fields(Archive &archive) const override;
};

struct OvalAttrib : SquareAttrib
{
    OvalAttrib() { id = 76; }
};

struct RoundSquareAttrib : SquareAttrib
{
    RoundSquareAttrib() { id = 77; }
};

class Square : public DrawnWidget<SquareAttrib>
{
public:
    Square() : DrawnWidget(67) {}
};

class Oval : public DrawnWidget<OvalAttrib>
{
public:
    Oval() : DrawnWidget(65) {}
};

class RoundSquare : public DrawnWidget<RoundSquareAttrib>
{
public:
    RoundSquare() : DrawnWidget(66) {}

    int arcWidth = 6;
    int arcHeight = 6;

protected:
    void fields(Archive &archive) const override
    {
        DrawnWidget::fields(archive);
        archive.int32(arcWidth).int32(arcHeight);
    }
};

WidgetList shapeWidgets(); // one of each kind

} // namespace sample
