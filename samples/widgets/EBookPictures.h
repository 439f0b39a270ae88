#pragma once

#include "samples/widgets/EBooks.h"

// Describes the picture widgets of books. Sizes inside their records are points of the screen.
namespace sample {

struct ImageInfo
{
    enum Fit { Stretched = 1, Whole, Cut, Natural };
    void write(Archive &archive) const;

    int key = -1; // of the picture in the form
    QString path{};
    int fit = Whole;
    int flip = 0;
    int angle = 0;
    int style = 0; // 1 shadow, 2 half transparent, 3 frame
    int align = 32;
    QByteArray title{}, caption{}; // RTF; null: not shown
    int titleHeight = 0, captionHeight = 0;
    QSize cell{0, 0}; // in a grid
};

struct EBookImageAttrib : EBookAtomExAttrib
{
    QList<ImageInfo> entries;
    QList<VoiceInfo> voices;
    QStringList linkedForms;
    int gifPlayType = 0; // rounds or seconds when the page opens (0, 1) or after a tap (2, 3)
    int gifPlayCount = 0;

protected:
    void fields(Archive &archive) const override;
};

struct EBookSingleImageAttrib : EBookImageAttrib
{
    EBookSingleImageAttrib() { id = 606; }
};

struct EBookMultiImageAttrib : EBookImageAttrib
{
    EBookMultiImageAttrib() { id = 608; }

    int rows = 1, columns = 1;
    bool isQuiz = false;
    int rightAnswer = 0;
    QString rightComment, wrongComment;
    int titleHeight = 0, captionHeight = 0;
    QByteArray title, caption; // RTF

protected:
    void fields(Archive &archive) const override;
};

struct EBookSlideImageAttrib : EBookImageAttrib
{
    enum Buttons { Dots, Squares, Numbers, Thumbnails, Arrows, NoButtons };
    enum Side { Left, Top, Right, Bottom };
    enum Align { Start, Centre, End, Spread };
    enum Transition { Fade, Slide, Cube, Covers, Ring, RingDown };
    EBookSlideImageAttrib() { id = 610; }

    int buttons = Dots;
    int side = Bottom;
    int align = Centre;
    QSize buttonSize{12, 12};
    int titleHeight = 0;
    QByteArray title; // RTF
    double cycle = 0; // seconds; above 0 it plays by itself
    int transition = Fade;

protected:
    void fields(Archive &archive) const override;
};

struct EBookAvatarAttrib : EBookAtomExAttrib
{
    EBookAvatarAttrib() { id = 620; }

    ImageInfo entry;
    int gifPlayCount = 0;

protected:
    void fields(Archive &archive) const override;
};

using EBookSingleImage = EBookWidget<EBookSingleImageAttrib, 605>;
using EBookMultiImage = EBookWidget<EBookMultiImageAttrib, 607>;
using EBookSlideImage = EBookWidget<EBookSlideImageAttrib, 609>;
using EBookAvatar = EBookWidget<EBookAvatarAttrib, 619>;

} // namespace sample
