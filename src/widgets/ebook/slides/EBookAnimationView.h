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

    std::function<void(int index)> onChangeIndex; // when a turn begins
    void movePage(int index, bool isLeftmove);    // refused while the cube turns

private:
    enum Side { Left = -1, Front, Right };
    void put(plat::View &face, Side side) const;
    void setSidePositionLayer(int former);
    void handleGesture(plat::Pan &pan);

    QList<plat::View *> m_faces; // belong to this view
    const double m_nImageScale;
    int m_nCurrent = 0;
    bool m_bPaging = false;
    plat::Calls m_calls;
};
