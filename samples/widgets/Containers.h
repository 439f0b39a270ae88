#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/container/.
// Tests of all rooms include this file: a further widget of the family gets a header of its own.
namespace sample {

struct TabViewAttrib : LandAttrib
{
    enum Alignment { Top, Bottom, Left, Right };
    enum PageStyle { Tabs, Dots, Numbers, NoBar };
    enum SlidingStyle { NoSwipe, Slide, Box, AtOnce, Fade, Covers, Ring, RingDown };

    TabViewAttrib() { id = 101; }

    QList<TabPage> pages; // one for each page of the form that it takes
    int alignment = Bottom;
    int tabWidth = 100; // along the bar
    int tabHeight = 25;
    int tabStart = 10;
    bool autoIncrease = false;
    int pageStyle = Tabs;
    int slidingStyle = NoSwipe;

protected:
    void fields(Archive &archive) const override;
};

using TabView = PlainWidget<TabViewAttrib, 50>;

WidgetList containerWidgets(); // one of each kind

} // namespace sample
