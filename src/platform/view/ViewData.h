#pragma once

#include "platform/drawing/Outline.h"
#include "platform/touch/Gesture.h"
#include "platform/view/Run.h"
#include "platform/view/View.h"

#include <QImage>

namespace plat {

// What a view holds, for the classes of this folder that place, paint and animate views.
struct View::Data
{
    State state;
    View *parent = nullptr;
    std::vector<View *> views;
    std::unique_ptr<View> mask;
    View *maskOf = nullptr;
    Controller *controller = nullptr;

    bool hidden = false, clips = false, guarded = false;
    bool isAlive = false; // may look different at any time, so that no picture of it can be kept
    double corner = 0, eyeDistance = 0;
    double borderWidth = 0;
    QColor borderColour;
    QBrush pattern;
    double shadowAlpha = 0, shadowBlur = 0;
    QPointF shadowOffset;

    // Due in the next frame.
    bool layoutDue = true, refreshDue = true, isListed = false, isRefreshing = false;
    bool refreshAll = true;
    QRectF refreshPart;
    quint64 layoutFrame = 0, refreshFrame = 0; // the last frame

    // Animations, in the order of adding, and the time that pauses took away.
    std::vector<Run> runs;
    bool isPaused = false;
    qint64 pausedAt = 0, pausedTime = 0;

    // A picture that was painted before and is still right.
    struct Kept
    {
        QImage image;
        QRectF box; // in own coordinates

        void forget()
        {
            if (!image.isNull()) // few views have one
                *this = {};
        }
    };
    Kept picture, shadow;
    std::optional<Outline> shadowOutline; // of a plain shape; none: the shadow of some other shape
    bool isShadowRight = false;           // also for another shape

    QRectF place;            // in its parent, with all that reaches out of it
    quint64 placeSought = 0; // right for this arrangement of all views

    bool hasMoved = false; // the old place is in the damage already
    QRectF animatedPlace;  // in the window, when last painted

    std::vector<std::unique_ptr<Gesture>> gestures;

    View *above() const { return parent ? parent : maskOf; }
};

} // namespace plat
