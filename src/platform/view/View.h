#pragma once

#include "platform/view/Motion.h"

#include <QBrush>
#include <QObject>
#include <QPointer>

#include <memory>
#include <vector>

class QPainter;

namespace plat {

class Controller;
class Gesture;
class View;

// One touch.
struct Finger
{
    int id = 0;
    QPointF at, before;                 // in the window
    double time = 0;                    // Clock::now() of this event
    int taps = 1;                       // 2: the second of two quick taps
    int together = 1;                   // fingers on the screen at this moment
    QPointer<View> view;                // the view that it began in
    QPointF in(const View *view) const; // nullptr: the window
    QPointF beforeIn(const View *view) const;
};

using Fingers = QList<Finger>;

// A rectangle on the screen that draws, holds other views, takes touches and can be animated.
// For QPointer alone: no Q_OBJECT, no signals.
class View : public QObject
{
public:
    explicit View(const QRectF &frame = {});
    ~View() override;

    // The tree. A parent owns its views.
    template <class V = View, class... Args> V *add(Args &&...args)
    {
        auto *v = new V(std::forward<Args>(args)...);
        insert(v);
        return v;
    }
    void insert(View *view, int index = -1); // also moves a view here from another parent
    void remove();                           // out of the tree at once, deleted after the present event
    std::unique_ptr<View> take();            // out of the tree, kept by the caller
    void detach();                           // out of the tree; whoever holds a pointer to it owns it from here on
    void toFront();
    void toBack();
    View *parentView() const;
    const std::vector<View *> &views() const; // back to front
    View *tagged(int tag) const;              // among the direct views
    Controller *controller() const;           // the view's own, or that of the nearest view above that has one
    void setController(Controller *controller);
    int tag = 0;

    // Geometry, in points; y grows downwards.
    const State &state() const;
    State shown() const; // with the running and kept animations
    QRectF frame() const { return state().frame(); }
    virtual void setFrame(const QRectF &frame); // keeps the pose and fits the bounds to it
    QRectF bounds() const { return state().bounds; }
    void setBounds(const QRectF &bounds);
    void setPosition(QPointF anchor); // with the usual anchor this is the centre
    void setAnchor(QPointF share);
    void setPose(const Pose &pose);
    void setDepth(double depth);
    void setPerspective(double eyeDistance);          // for the views inside; 0: none
    QPointF map(QPointF point, const View *to) const; // as shown; nullptr: the window

    // Look
    void setAlpha(double alpha);
    void setBackground(const QColor &colour);
    void setPattern(const QBrush &brush); // a picture as background
    void setHidden(bool hidden);
    bool isHidden() const;
    void setClips(bool clips);
    void setCorner(double radius);
    void setBorder(double width, const QColor &colour);
    void setShadow(double alpha, QPointF offset, double blur = 3);
    void setMask(std::unique_ptr<View> mask); // the view shows where the mask is opaque; masks can be animated
    View *mask() const;
    void setGuarded(bool guarded); // shows on the screen alone: Screen::picture() leaves it out

    // Drawing
    void redraw(const QRectF &part = {}); // empty: all
    void relayout();
    virtual void layout() {}                // places the views inside, after a change of size or relayout()
    virtual void refresh(const QRectF &) {} // before painting, after redraw(): may change anything
    virtual void paint(QPainter &) {}       // only paints

    // Touches. A view that does not override a call leaves it to its parent.
    bool takesTouches = true;         // false: they fall through to what lies below
    bool keepsTaps = false;           // buttons and the like: gestures of the views above don't count taps on it
    virtual View *hit(QPointF point); // the front-most view under a point of the parent
    virtual void touchBegan(const Fingers &fingers);
    virtual void touchMoved(const Fingers &fingers);
    virtual void touchEnded(const Fingers &fingers);
    virtual void touchCancelled(const Fingers &fingers);
    virtual void wheelTurned(QPointF at, QPointF by, bool zooms); // of the mouse; `at` and `by` in the window
    template <class G, class... Args> G *addGesture(Args &&...args)
    {
        auto *g = new G(std::forward<Args>(args)...);
        attach(g);
        return g;
    }
    void removeGesture(Gesture *gesture);

    // Animations
    void animate(const QString &name, Animation animation); // replaces the animation of that name
    void stop(const QString &name);
    void stopAll();
    void pause(); // freezes the time of this view and of all inside
    void resume();

    struct Data;
    Data &data() const { return *m_pData; } // for the classes of this folder

private:
    void attach(Gesture *gesture);
    void change(Key key, const std::function<void(State &)> &set);
    std::unique_ptr<Data> m_pData;
};

} // namespace plat
