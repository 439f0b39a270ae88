#pragma once

#include "platform/view/View.h"

namespace plat {

// On or off, 51 x 31 points large. A tap turns it, and so does a finger that pulls the thumb across.
class Switch : public View
{
public:
    Switch();
    std::function<void(Switch &)> onChange; // by finger only, as with all controls
    void setOn(bool on, bool animated = false);
    bool isOn() const { return m_bOn; }
    void setTint(const QColor &colour); // while it is on

    void layout() override;
    void touchBegan(const Fingers &fingers) override;
    void touchMoved(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;

private:
    void show();

    bool m_bOn = false;
    bool m_bBefore = false; // when the finger came down
    bool m_bPulled = false; // the finger has turned it on its way
    QColor m_tint;
    View *m_pThumb; // belongs to this view
};

} // namespace plat
