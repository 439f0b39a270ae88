#pragma once

#include "engine/animation/AnimationBaseAttrib.h"
#include "engine/widget/CAtom.h"
#include "platform/core/Calls.h"

#include <functional>
#include <memory>
#include <vector>

class AnimationManager;

namespace plat {
struct Sound;
}

// One animation of a form. The kinds of motion derive from it; here is what they have in common: sound, attached speech,
// targets, and what follows the end. A kind calls play() and stop() of this class first from its own.
class AnimationBase : public std::enable_shared_from_this<AnimationBase>
{
public:
    explicit AnimationBase(std::shared_ptr<AnimationBaseAttrib> attrib);
    virtual ~AnimationBase();
    Q_DISABLE_COPY(AnimationBase)

    AnimationBaseAttrib &attrib() const { return *m_pAnimationAttrib; }
    void setAnimationManager(AnimationManager *manager) { m_pAnimationManager = manager; }
    QString toString() const;           // the name by which scripts start it
    void forgetAtom(const CAtom *atom); // called when the widget goes

    // setAvatar(), play() and playTTS(). An animation that ends inside play() cannot start itself again from there.
    void start();
    void setAvatar();
    virtual void play();    // the sound effect
    virtual void playTTS(); // the attached speech
    virtual void stop();    // ends the sound effect, the speech and a call that afterSound() holds back
    virtual void pause() {}
    virtual void resume() {}
    bool playingSound() const;

    bool isAnimationExit() const { return m_bAnimationExit; }                 // stopped for good
    void setIsAnimationExit(bool isExit);                                     // sets it for the helpers as well
    bool isMakeFromAnimationUnit() const { return m_bMakeFromAnimationUnit; } // a helper of another animation

    // The members of a group, else the widget itself; none for nullptr.
    static QList<CAtom *> getAnimationTargets(CAtom *atom);

protected:
    // Makes the other animation a helper of this one, on the same target: it has no sound, no speech and nothing that
    // follows its end. The caller keeps it, and plays and stops it.
    void adoptHelper(const std::shared_ptr<AnimationBase> &helper);

    void initAnimationArray(); // finds the targets of a new run
    // The targets of the present run. A widget that has gone since reads as nullptr.
    const std::vector<WeakPointer<CAtom>> &arrayAnimationTragets() const { return m_arrayAnimationTragets; }

    // Calls when the sound effect has ended, or at once when none plays or when it has no end.
    void afterSound(std::function<void()> call);
    // Ends the sound effect, turns the page and raises the end events. Nothing for a helper, or when stopped for good.
    // The scripts of these events may stop this animation, start it again, remove widgets or close the form.
    void didFinshAnimation();
    void finishAndChain(); // didFinshAnimation(), then the animations that follow this one

    plat::Calls m_calls; // for the kinds of animation; this class neither adds nor cancels any

private:
    VudirERer *document() const; // of the target
    QByteArray getSoundData() const;
    void stopSoundEffect();
    void movePageLater();
    void doProcessEventAniCompleteByVudirERer();

    std::shared_ptr<AnimationBaseAttrib> m_pAnimationAttrib;
    AnimationManager *m_pAnimationManager = nullptr; // nullptr: starts no others at its end
    std::vector<WeakPointer<CAtom>> m_arrayAnimationTragets;
    std::vector<std::weak_ptr<AnimationBase>> m_helpers;
    QByteArray m_soundData; // read at the first play
    std::unique_ptr<plat::Sound> m_pSoundEffectPlayer;
    std::shared_ptr<AnimationBase> m_pTTSAni; // speaks the attached text
    plat::Calls m_pageMove;
    bool m_bAnimationExit = false;
    bool m_bMakeFromAnimationUnit = false;
    bool m_bStarting = false;
};
