#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

#include <memory>

class AnimationManager;

// One animation of a form. The kinds of motion derive from it; here is what they have in common: sound, attached speech,
// and what follows the end.
class AnimationBase : public std::enable_shared_from_this<AnimationBase>
{
public:
    explicit AnimationBase(std::shared_ptr<AnimationBaseAttrib> attrib);
    virtual ~AnimationBase();
    Q_DISABLE_COPY(AnimationBase)

    AnimationBaseAttrib &attrib() const { return *m_pAnimationAttrib; }
    AnimationManager *animationManager() const { return m_pAnimationManager; } // nullptr: starts no others at its end
    void setAnimationManager(AnimationManager *manager) { m_pAnimationManager = manager; }
    QString toString() const; // the name by which scripts start it

    void setAvatar(); // before play()
    virtual void play();
    virtual void playTTS(); // after play(): the attached speech
    virtual void stop();
    virtual void pause() {}

    bool isAnimationExit() const { return m_bAnimationExit; } // stopped for good
    void setIsAnimationExit(bool isExit) { m_bAnimationExit = isExit; }

private:
    std::shared_ptr<AnimationBaseAttrib> m_pAnimationAttrib;
    AnimationManager *m_pAnimationManager = nullptr;
    bool m_bAnimationExit = false;
};
