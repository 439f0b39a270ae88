/*
 * Holds the settings of the scroll, expand, accordion and sliding views, of the grid table and of
 * the quick link. The caller changes the defaults, and each fields() appends them to those of the
 * base record. A record's id is one above its widget's number, except for WebQuickLink with 342
 * and 312.
 */
#pragma once

#include "samples/widgets/Containers.h"

// Describes the containers beside the tab view.
namespace sample {

using Followers = std::vector<std::shared_ptr<BoundsStatus>>;

struct ScrollViewAtomAttrib : TabViewAttrib
{
    ScrollViewAtomAttrib() { id = 699; }

    bool scrollsDown = true;
    bool scrollsAcross = true;

protected:
    void fields(Archive &archive) const override;
};

struct ExpandViewAttrib : TabViewAttrib
{
    // Stored as a number, so the order counts: HeadAbove, the default, is 1.
    enum Type { HeadBelow, HeadAbove };

    ExpandViewAttrib() { id = 689; }

    int type = HeadAbove;
    int headHeight = 50;
    Followers boundsStatus;

protected:
    void fields(Archive &archive) const override;
};

// Its followers are stored whatever autoSize says.
struct AccordionViewAttrib : TabViewAttrib
{
    AccordionViewAttrib() { id = 735; }

    int margin = 5;
    bool autoSize = false;
    bool autoCollapsed = true;
    bool hasArrows = true;
    Followers boundsStatus;

protected:
    void fields(Archive &archive) const override;
};

struct SlidingViewAttrib : TabViewAttrib
{
    // The position of a name is the number stored: FromTop is 3, and Open below is 2.
    enum Edge { FromBottom, FromLeft, FromRight, FromTop };
    enum State { Closed, Anchored, Open };

    SlidingViewAttrib() { id = 701; }

    int edge = FromBottom;
    int state = Closed;
    int anchorSize = 150;
    int shadowSize = 50;
    bool scrollsDown = true;
    bool scrollsAcross = true;
    bool hasCover = true;
    Followers boundsStatus;

protected:
    void fields(Archive &archive) const override;
};

// Rows and columns are given as lengths, while each cell brings its own rectangle; nothing here
// checks that the two agree.
struct GridTableAttrib : LandAttrib
{
    struct LineStyle
    {
        int thickness = 1;
        int dash = 0;
        int color = argb(0, 0, 0);
    };
    struct Cell
    {
        QRect rect;   // on the page; a line runs along each side
        QString name; // of the widget in it
        int style = 0;
        // Row and column are packed into 16 bits each, so 65535 is the largest that survives.
        int row = 0;
        int column = 0;
    };

    GridTableAttrib() { id = 505; }

    // Each length is cut to 16 bits too.
    QList<int> rowHeights;
    QList<int> columnWidths;
    // Starts empty: the default style 0 of a cell has an entry only if the caller adds one.
    QMap<int, LineStyle> styles;
    QList<Cell> cells;

protected:
    void fields(Archive &archive) const override;
};

// Has no settings of its own; its fields() adds only constants to the base.
struct WebQuickLinkAtrib : LookAttrib
{
    WebQuickLinkAtrib() { id = 342; }

protected:
    void fields(Archive &archive) const override;
};

// A type of its own instead of a PlainWidget, because the members are stored by the widget, after
// everything DrawnWidget writes.
struct WebQuickLink : DrawnWidget<WebQuickLinkAtrib>
{
    WebQuickLink() : DrawnWidget(312) {}

    QStringList members;

protected:
    void fields(Archive &archive) const override;
};

using AccordionView = PlainWidget<AccordionViewAttrib, 734>;
using ExpandView = PlainWidget<ExpandViewAttrib, 688>;
using GridTableAtom = PlainWidget<GridTableAttrib, 504>;
using ScrollViewAtom = PlainWidget<ScrollViewAtomAttrib, 698>;
using SlidingView = PlainWidget<SlidingViewAttrib, 700>;

} // namespace sample
