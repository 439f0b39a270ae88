/*
 * Shows one face in front and turns to another by moving both across the width of the view while
 * they rotate about the vertical axis. A drag reaches turn() through handleGesture(), a call from
 * code through movePage(). m_bPaging keeps a second turn from starting until
 * setSidePositionLayer() has put the faces in order after the first.
 */
#include "widgets/ebook/slides/EBookAnimationView.h"

#include "platform/controls/ImageView.h"
#include "platform/touch/Pan.h"

#include <numbers>

namespace {

// Scales by the pose, since a picture whose view gets another size is painted for that size at once.
void scale(const plat::View &face, double factor)
{
    // The picture inside the face gets this pose, because put() replaces the pose of the face
    // itself in the same animation.
    face.views().front()->setPose({.scaleX = factor, .scaleY = factor});
}

} // namespace

EBookAnimationView::EBookAnimationView(const QRectF &frame, const QList<QImage> &images, double scaleWhenRotate)
    : View(frame), m_nImageScale(scaleWhenRotate)
{
    setPerspective(2000);
    setClips(true);
    for (const QImage &image : images) {
        plat::View *face = add(QRectF({}, image.deviceIndependentSize()));
        face->add<plat::ImageView>(face->bounds(), image);
        put(*face, m_faces.isEmpty() ? Front : Right);
        face->setHidden(!m_faces.isEmpty());
        m_faces.append(face);
    }
    auto *pan = addGesture<plat::Pan>();
    pan->onChange = [this, pan](plat::Gesture &) { handleGesture(*pan); };
}

void EBookAnimationView::movePage(int index)
{
    if (index < 0 || index >= m_faces.size())
        return;
    // Kept even when turn() refuses because the cube is moving: calls for 2 and then 4 during a
    // turn lead straight to 4 afterwards.
    m_nWanted = index;
    turn(index);
}

bool EBookAnimationView::turn(int index)
{
    if (index < 0 || index >= m_faces.size() || index == m_nCurrent || m_bPaging)
        return false;
    m_bPaging = true;
    m_nWanted = index;
    const bool isLeftmove = m_nCurrent < index;
    const int former = std::exchange(m_nCurrent, index);
    m_faces[index]->setHidden(false);
    plat::animate({.duration = 1}, [&] {
        scale(*m_faces[former], m_nImageScale);
        scale(*m_faces[index], m_nImageScale);
        put(*m_faces[former], isLeftmove ? Left : Right);
        put(*m_faces[index], Front);
    });
    m_calls.after(0.7, [this, former] {
        plat::animate({}, [&] {
            scale(*m_faces[former], 1);
            scale(*m_faces[m_nCurrent], 1);
        });
        setSidePositionLayer(former);
    });
    return true;
}

// In a view 400 wide, Right puts the centre at 400 with a turn of 90 degrees, Left at 0 with -90.
void EBookAnimationView::put(plat::View &face, Side side) const
{
    const double way = side;
    face.setPosition(bounds().center() + QPointF(way * bounds().width() / 2, 0));
    face.setDepth(side == Front ? 0 : -10);
    face.setPose({.turnY = way * std::numbers::pi / 2});
}

void EBookAnimationView::setSidePositionLayer(int former)
{
    m_faces[former]->setHidden(true);
    for (int index = 0; index < m_faces.size(); ++index) {
        if (index != m_nCurrent)
            put(*m_faces[index], index < m_nCurrent ? Left : Right);
    }
    m_bPaging = false;
    // Goes on to a page asked for meanwhile. Otherwise m_nWanted equals m_nCurrent and turn() does
    // nothing.
    turn(m_nWanted);
}

void EBookAnimationView::handleGesture(plat::Pan &pan)
{
    const double way = pan.moved(this).x();
    if (pan.phase != plat::Gesture::Changed || std::abs(way) <= 60)
        return;
    // The distance counts anew from here, so one long drag can turn several faces.
    pan.setMoved({}, this);
    if (turn(way < 0 ? m_nCurrent + 1 : m_nCurrent - 1) && onChangeIndex)
        onChangeIndex(m_nCurrent);
}
