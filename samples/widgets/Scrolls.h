#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/scroll/.
namespace sample {

struct ScrollAttrib : InputScndAttrib
{
    enum Option : unsigned {
        NoAdding = 1u << 0,
        NoRemoving = 1u << 1,
        MarksSelectedRow = 1u << 2, // and raises the click of a row
        Vertical = 1u << 3,
        Horizontal = 1u << 4,
        Grows = 1u << 5,
        ShowsBar = 1u << 6,
        Wraps = 1u << 7,
    };

    ScrollAttrib() { id = 95; }

    int allRows = 10;
    int visibleRows = 5;
    bool renumbers = true;
    unsigned options = 0;

protected:
    void fields(Archive &archive) const override;
};

struct MatrixScrollAttrib : ScrollAttrib
{
    MatrixScrollAttrib() { id = 295; }

    int itemsInLine = 1;
    int visibleItems = 1;

protected:
    void fields(Archive &archive) const override;
};

struct ExtensionScrollAttrib : ScrollAttrib
{
    ExtensionScrollAttrib() { id = 655; }

    bool readOnly = false;
    int itemsInLine = 1;
    int visibleItems = 1;
    std::vector<std::shared_ptr<BoundsStatus>> boundsStatus; // of one that grows or wraps
    int uncheckImageKey = -1;
    int checkImageKey = -1;

protected:
    void fields(Archive &archive) const override;
};

// A scroll, whose rectangle is that of one row. The widgets bound to the scroll stand inside that row, measured from
// the page's corner.
template <class Record, int classNumber> class ScrollWidget : public VirtualWidget<Record>
{
public:
    ScrollWidget() : VirtualWidget<Record>(classNumber) {}

    std::vector<std::shared_ptr<Widget>> relationFields; // inputs with a formula such as "#CODE"

protected:
    void fields(Archive &archive) const override
    {
        VirtualWidget<Record>::fields(archive);
        archive.int32(0);
        if (archive.version("__CAtom") > 103)
            archive.objects(relationFields);
    }
};

using Scrollable = ScrollWidget<ScrollAttrib, 37>;
using MatrixScroll = ScrollWidget<MatrixScrollAttrib, 294>;
using ExtensionScroll = ScrollWidget<ExtensionScrollAttrib, 654>;

WidgetList scrollWidgets(); // one of each kind

} // namespace sample
