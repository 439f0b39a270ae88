#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"

#include <QImage>

namespace plat {
class Pan;
} // namespace plat

// Pictures as the faces of a cube, which a finger or the code turns to the left and right.
class EBookAnimationView : public plat::View
{
public:
    EBookAnimationView(const QRectF &frame, const QList<QImage> &images, double scaleWhenRotate);

    std::function<void(int index)> onChangeIndex; // a finger begins a turn
    void movePage(int index);                     // by code; while the cube turns, it goes there next

private:
    enum Side { Left = -1, Front, Right };
    bool turn(int index);
    void put(plat::View &face, Side side) const;
    void setSidePositionLayer(int former);
    void handleGesture(plat::Pan &pan);

    QList<plat::View *> m_faces; // belong to this view
    const double m_nImageScale;
    int m_nCurrent = 0;
    int m_nWanted = 0; // the same as m_nCurrent, unless a turn waits
    bool m_bPaging = false;
    plat::Calls m_calls;
};
