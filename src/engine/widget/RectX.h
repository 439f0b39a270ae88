#pragma once

#include "engine/widget/Visual.h"

#include <QFont>
#include <QImage>

// The base of labelled widgets and of those that other widgets are bound to. It keeps the control of the platform by
// which such a widget shows itself:
//
//     void RatingBar::initControl() // also runs when the size has changed
//     {
//         if (auto *stars = addControl<StarView>())
//             stars->onChange = [this] { ... };
//         refresh(); // leads to drawItem()
//     }
//     void RatingBar::drawItem() // brings the control in line with record and value
//     {
//         Touch::drawItem();
//         drawControl();
//         if (auto *stars = getControl<StarView>())
//             stars->setValue(...);
//     }
class RectX : public Visual
{
    STORED_CLASS(RectX, Visual)
public:
    ~RectX() override;
    void removeControl() override; // with everything inside it

protected:
    // A new control that fills the widget's place, instead of the one before. nullptr: the widget has no view, as one
    // that only carries a value to another form.
    template <class Control, class... Args> Control *addControl(Args &&...args)
    {
        removeControl();
        plat::View *view = getAtomView();
        if (!view)
            return nullptr;
        auto *control = view->add<Control>(std::forward<Args>(args)...);
        placeControl(control);
        return control;
    }
    template <class Control = plat::View> Control *getControl() const
    {
        return dynamic_cast<Control *>(m_pControl.data());
    }
    void fitControl();  // to size and opacity of the widget, when they may have changed
    void drawControl(); // shown or hidden, in front or not, with border and corners
    bool isControlHidden() const;

    QFont getFont() const;                         // of the record
    QImage getPicture(int key, QSizeF size) const; // of the form's drawing resources, for that size; null: none

private:
    void placeControl(plat::View *control);

    QPointer<plat::View> m_pControl; // belongs to the widget's view
};
