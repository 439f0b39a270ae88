#pragma once

#include "widgets/ebook/picture/EBookImageAttrib.h"

// The record of a slide show.
class EBookSlideImageAttrib : public EBookImageAttrib
{
    STORED_CLASS(EBookSlideImageAttrib, EBookImageAttrib)
public:
    enum ButtonType { Dots, Squares, Numbers, Thumbnails, Arrows, NoButtons }; // any other: dots
    enum ButtonPosition { Left, Top, Right, Bottom };
    enum ButtonAlign { Start, Centre, End, Spread };
    enum Transition { Fade, Slide, Cube, Covers, Ring, RingDown }; // any other shows no slides

    void serialize(CArchiveX &archive) override;

    double titleHeight() const { return rtfSlideTitleData.isNull() ? 0 : nTitleHeight; }
    bool hasColumn() const { return nButtonPosition == Left || nButtonPosition == Right; }
    bool hasRow() const { return nButtonPosition == Top || nButtonPosition == Bottom; }

    int nSlideCount = 0; // as designed; the widget counts the entries
    int nButtonType = Dots;
    int nButtonPosition = Left;
    int nButtonAlign = Start;
    int nButtonWidth = 0;
    int nButtonHeight = 0;
    int nTitleHeight = 0;
    int nTitleVertAlign = 0;
    QByteArray rtfSlideTitleData = ""; // an empty title keeps its room, a null one does not
    int n_SlideAlign = 0;              // not used
    bool bSlideAutoPlay = false;
    double dSlidePlayCycle = 0; // seconds
    int nSlideAnimationType = Fade;
};
