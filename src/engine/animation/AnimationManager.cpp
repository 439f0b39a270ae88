/*
 * Holds the animations of a form and decides which of them run on an event. serialize() builds the
 * list; the play methods with a trigger each form a condition on the settings, and playAll()
 * gathers the matches and their companions before it starts the first. When an animation ends,
 * AnimationBase::finishAndChain() comes back through playWithTriggerAnimationIndex(), which starts
 * the followers and stops the animations listed to end with it. Scripts may run meanwhile, so the
 * loops that start or stop several animations walk copies of the list.
 */
#include "engine/animation/AnimationManager.h"

#include "engine/animation/AnimationBase.h"
#include "engine/animation/AnimationKinds.h"
#include "engine/animation/AnimationTrigger.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"

#include <algorithm>

namespace {

// What appears after a delay is out of sight until then.
bool startsHidden(const AnimationBaseAttrib &attrib)
{
    // The widget stays in sight with a delay below one second, with trigger type 0, on a straight
    // path, or when it is an EBookText.
    return attrib.pTargetAtom && attrib.nBeginTime >= 1 && attrib.triggerType != 0 &&
           attrib.animationSubType != int(AnimationKind::StraightPath) && !isA(attrib.pTargetAtom, AtomKind::EBookText);
}

// In the rows of a list the finger touches copies of the designed widget.
bool isTriggeredBy(const AnimationBaseAttrib &attrib, const CAtom *atom)
{
    const CAtom *trigger = attrib.pTriggerAtom;
    // Settles identity and null together: two null pointers must not count as a match.
    if (!trigger || !atom || trigger == atom)
        return trigger && atom;
    // A copy matches by variable name within the same scroll widget. The name must not be empty,
    // or unnamed widgets would match one another.
    return atom->isScrollBinded() && trigger->getScrollAtom() == atom->getScrollAtom() &&
           !atom->getProperVar().isEmpty() && trigger->getProperVar() == atom->getProperVar();
}

void hide(CAtom &atom)
{
    // Attribute and view are set independently, as either may be missing. Without a view the
    // attribute alone carries the hidden state.
    if (Attrib *attrib = atom.getAttrib())
        attrib->setHidden(true);
    if (plat::View *view = atom.getOwnView())
        view->setHidden(true);
}

} // namespace

AnimationManager::AnimationManager(VudirERer *document) : m_doc(document) {}

AnimationManager::~AnimationManager() = default;

bool AnimationManager::serialize(CArchiveX &archive)
{
    const int count = archive.toCount();
    for (int i = 0; i < count; ++i) {
        const int majorType = archive.toInt();
        const int subType = archive.toInt();
        const std::shared_ptr<AnimationBase> animation = makeAnimation(subType);
        // Without the right record type the length of the entry is unknown, so the next one cannot
        // be found. Animations read before this point stay in the list.
        if (!animation) {
            VxLog::error(
                QStringLiteral("Animation %1 of %2 is of the unknown kind %3").arg(i + 1).arg(count).arg(subType));
            return false;
        }
        animation->setAnimationManager(this);
        AnimationBaseAttrib &attrib = animation->attrib();
        // Must come before serialize(), which looks up the target and trigger widgets through doc.
        attrib.doc = m_doc;
        attrib.nIndex = i;
        attrib.animationMajorType = majorType;
        attrib.animationSubType = subType;
        VxLog::info("----------------------------------------");
        VxLog::info(QLatin1StringView(attrib.storedClass().name) + QStringLiteral(" Start *****"));
        attrib.serialize(archive);
        // Possible just after serialize(), which supplies the target, the delay and the trigger
        // type.
        if (startsHidden(attrib))
            hide(*attrib.pTargetAtom);
        m_aniList.push_back(animation);
    }
    return true;
}

void AnimationManager::forgetAtom(const CAtom *atom)
{
    for (const auto &animation : m_aniList)
        animation->forgetAtom(atom);
}

// Starting

void AnimationManager::playWithTriggerAtom(CAtom *atom, int triggerDetail)
{
    VxLog::info(QStringLiteral("playWithTriggerAtom(triggerAtom[%1], triggerDetailType[#%2])")
                    .arg(nameOf(atom))
                    .arg(triggerDetail));
    playAll([=](const AnimationBaseAttrib &attrib) {
        return isTriggeredBy(attrib, atom) && attrib.triggerDetailType == triggerDetail;
    });
}

void AnimationManager::playWithTriggerDetailType(int triggerDetail)
{
    VxLog::info(QStringLiteral("playWithTriggerDetailType(triggerDetailType[#%1])").arg(triggerDetail));
    // The trigger widget plays no part here, so animations bound to different widgets may start
    // together.
    playAll([=](const AnimationBaseAttrib &attrib) { return attrib.triggerDetailType == triggerDetail; });
}

void AnimationManager::playWithTriggerAnimationIndex(int animationIndex)
{
    VxLog::info(QStringLiteral("playWithTriggerAnimationIndex(targgerAnimationIndex[#%1])").arg(animationIndex));
    playAll([=](const AnimationBaseAttrib &attrib) {
        return attrib.nTriggerAnimationIndex == animationIndex &&
               attrib.triggerDetailType == AnimationTrigger::AfterAnother;
    });

    // Gathered after the followers have started, so an animation that both follows this one and is
    // listed to end with it is started and then stopped. If several animations share the index,
    // their lists are joined.
    QList<int> ended;
    for (const auto &animation : m_aniList) {
        if (animation->attrib().nAnimationIndex == animationIndex)
            ended += animation->attrib().listWithEndAnimation;
    }
    // The copy keeps each animation alive while stop() runs, whatever happens to the list
    // meanwhile.
    const AniList animations = m_aniList;
    for (const auto &animation : animations) {
        if (ended.contains(animation->attrib().nAnimationIndex))
            animation->stop();
    }
}

void AnimationManager::playWithTriggerAnimationName(const QString &name)
{
    // The shared pointer held here keeps the animation alive through start(), even if a script
    // closes the form.
    if (const auto animation = findByName(name))
        animation->start();
}

QString AnimationManager::nameOf(const CAtom *atom)
{
    // This is the class name, so two widgets of one class look alike in the log.
    return atom ? QString::fromLatin1(atom->storedClass().name) : QString();
}

void AnimationManager::playAll(const Condition &condition)
{
    // Matches are collected in full before anything starts, so that the effects of one start
    // cannot change which others are chosen.
    AniList started;
    for (const auto &animation : m_aniList) {
        // An animation may already be here as the companion of an earlier match; starting it twice
        // would begin its run again.
        if (!condition(animation->attrib()) || std::ranges::find(started, animation) != started.end())
            continue;
        started.push_back(animation);
        addCompanions(started, *animation);
    }
    for (const auto &animation : started)
        animation->start();
}

// Adds what runs with the animation, and what runs with that in turn. Each is started once: they may name each other.
void AnimationManager::addCompanions(AniList &started, const AnimationBase &animation) const
{
    for (const auto &other : m_aniList) {
        const AnimationBaseAttrib &attrib = other->attrib();
        if (attrib.triggerDetailType != AnimationTrigger::WithAnother ||
            attrib.nTriggerAnimationIndex != animation.attrib().nAnimationIndex)
            continue;
        // This also ends the recursion in a ring. If 2 runs with 1, 3 with 2 and 1 with 3,
        // starting 1 adds 2 and then 3, and 1 is skipped the second time.
        if (other.get() == &animation || std::ranges::find(started, other) != started.end())
            continue;
        started.push_back(other);
        addCompanions(started, *other);
    }
}

// Ending

void AnimationManager::stopWithTriggerAnimationName(const QString &name)
{
    if (const auto animation = findByName(name))
        animation->stop();
}

void AnimationManager::exitWithStopAllAnimations()
{
    const AniList animations = m_aniList;
    for (const auto &animation : animations) {
        animation->stop();
        // From here on didFinshAnimation() returns at once, so an end reported later turns no page
        // and starts no follower.
        animation->setIsAnimationExit(true);
    }
}

// Questions

bool AnimationManager::isExistAnimation(const CAtom *targetAtom) const
{
    return find([=](const AnimationBaseAttrib &attrib) { return attrib.pTargetAtom == targetAtom; }) != nullptr;
}

bool AnimationManager::isExistAnimation(int subType, const CAtom *targetAtom) const
{
    return find([=](const AnimationBaseAttrib &attrib) {
               return attrib.animationSubType == subType && attrib.pTargetAtom == targetAtom;
           }) != nullptr;
}

bool AnimationManager::isExistAnimationWithTriggerDetailType(int triggerDetail, const CAtom *targetAtom) const
{
    return find([=](const AnimationBaseAttrib &attrib) {
               return attrib.triggerDetailType == triggerDetail && attrib.pTargetAtom == targetAtom;
           }) != nullptr;
}

AnimationBaseAttrib *AnimationManager::getAttribute(int subType, int triggerDetail, const CAtom *targetAtom) const
{
    // If several animations fit, the first in list order is taken.
    const auto animation = find([=](const AnimationBaseAttrib &attrib) {
        return attrib.animationSubType == subType && attrib.triggerDetailType == triggerDetail &&
               attrib.pTargetAtom == targetAtom;
    });
    // The record still belongs to the animation, so the caller must not keep the pointer beyond
    // the animation's life.
    return animation ? &animation->attrib() : nullptr;
}

std::shared_ptr<AnimationBase> AnimationManager::find(const Condition &condition) const
{
    const auto found =
        std::ranges::find_if(m_aniList, [&](const auto &animation) { return condition(animation->attrib()); });
    return found == m_aniList.end() ? nullptr : *found;
}

// Scripts hand names over in capital letters.
std::shared_ptr<AnimationBase> AnimationManager::findByName(const QString &name) const
{
    const auto found = std::ranges::find_if(m_aniList, [&](const auto &animation) {
        // "FLY3" finds the Fly whose nAnimationIndex is 2. A kind without a word is found by its
        // number alone, and of equal names the first in the list wins.
        return animation->toString().compare(name, Qt::CaseInsensitive) == 0;
    });
    return found == m_aniList.end() ? nullptr : *found;
}
