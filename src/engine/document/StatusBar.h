#pragma once

class FrameAttrib;

// The points at the top of the screen that a form with this frame leaves free.
double statusBarHeight(const FrameAttrib &frame);
