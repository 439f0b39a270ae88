#pragma once

#include <QPointF>
#include <QPointer>

class CAtom;

namespace plat {
class Pan;
class View;
} // namespace plat

// Lets a finger drag a widget onto another one. The form hears of the drop, and the widget jumps back to its place.
class AtomDrag
{
public:
    explicit AtomDrag(CAtom &atom) : m_atom(atom) {} // the widget holds this object as a member
    ~AtomDrag() { setEnabled(false); }
    Q_DISABLE_COPY(AtomDrag)

    void setEnabled(bool enabled); // called again when the widget may have another view

private:
    void onPanGesture(plat::Pan &pan);
    CAtom *findTarget(const plat::View &view) const;
    QPointF storedCentre() const;

    CAtom &m_atom;
    QPointer<plat::View> m_pView; // owns the gesture
    plat::Pan *m_pPan = nullptr;
    QPointF m_offset; // from the place on the page to where the widget stands: in a bar, or below what has grown
};
