#pragma once

#include <QList>
#include <QString>

#include <functional>
#include <memory>
#include <vector>

class AnimationBase;
class AnimationBaseAttrib;
class CArchiveX;
class CAtom;
class VudirERer;

// The animations that the builder attached to a form's widgets: what starts them, one after or with another, and what
// ends them. `AnimationTrigger.h` names the trigger details.
class AnimationManager
{
public:
    using AniList = std::vector<std::shared_ptr<AnimationBase>>;

    explicit AnimationManager(VudirERer *document);
    virtual ~AnimationManager();
    Q_DISABLE_COPY(AnimationManager)

    // false: an animation of an unknown kind. Nothing behind it in the file can be read.
    [[nodiscard]] bool serialize(CArchiveX &archive);
    const AniList &aniList() const { return m_aniList; } // in file order
    void setAniList(const AniList &animations) { m_aniList = animations; }
    void forgetAtom(const CAtom *atom);

    // Starting; what is to run with an animation starts with it.
    virtual void playWithTriggerAtom(CAtom *atom, int triggerDetail);
    virtual void playWithTriggerDetailType(int triggerDetail);
    void playWithTriggerAnimationIndex(int animationIndex); // the animation with that index has ended
    void playWithTriggerAnimationName(const QString &name);

    // Ending; a stopped animation starts no other one.
    void stopWithTriggerAnimationName(const QString &name);
    void exitWithStopAllAnimations(); // for good

    // Questions of widgets that draw differently when an animation concerns them
    bool isExistAnimation(const CAtom *targetAtom) const;
    bool isExistAnimation(int subType, const CAtom *targetAtom) const;
    bool isExistAnimationWithTriggerDetailType(int triggerDetail, const CAtom *targetAtom) const;
    AnimationBaseAttrib *getAttribute(int subType, int triggerDetail, const CAtom *targetAtom) const; // nullptr: none

protected:
    using Condition = std::function<bool(const AnimationBaseAttrib &)>;
    static QString nameOf(const CAtom *atom); // of its class, for the log
    void playAll(const Condition &condition);

    VudirERer *m_doc;
    AniList m_aniList;

private:
    void addCompanions(AniList &started, const AnimationBase &animation) const;
    std::shared_ptr<AnimationBase> find(const Condition &condition) const;
    std::shared_ptr<AnimationBase> findByName(const QString &name) const;
};
