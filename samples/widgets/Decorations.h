#pragma once

#include "samples/writer/Widgets.h"

// Describes the lines and the picture of src/widgets/shape/.
namespace sample {

// A line runs from the rectangle's upper left corner over its width and height; one of them is 0.
class VHLine : public DrawnWidget<DecorAttrib>
{
public:
    VHLine() : DrawnWidget(68) {}
};

// A slanting line, which rises when its height is negative.
class FreeLine : public DrawnWidget<LookAttrib>
{
public:
    FreeLine() : DrawnWidget(64) {}
};

struct DecorImgAttrib : DecorAttrib
{
    enum DisplayType { Stretched = 1, Tiled, Fitted, OwnSize, Enlarges = 100 };

    DecorImgAttrib() { id = 73; }

    int imageKey = 0;
    bool checkWeb = false;
    QString imagePath;
    int rotateType = 0;
    int flipType = 0;
    int imageAlign = 32; // 1, 2, 4 top; 16, 32, 64 middle; 256, 512, 1024 bottom: left, centre, right
    int imageRotate = 0;
    int displayType = Stretched;
    int rolloverKey = -1;
    QString altText;
    int borderRadius = 0;

protected:
    void fields(Archive &archive) const override;
};

class DecorImage : public DrawnWidget<DecorImgAttrib>
{
public:
    DecorImage() : DrawnWidget(63) {}
};

} // namespace sample
