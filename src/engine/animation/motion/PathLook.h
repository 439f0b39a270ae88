#pragma once

// How a widget changes on its way along a path.
struct PathLook
{
    int nPerception = 0;     // the size that the widget reaches, in percent; 0 and 100: its own
    int nStartOpacity = 100; // percent
    int nEndOpacity = 100;
};
