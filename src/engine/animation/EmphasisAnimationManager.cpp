/*
 * Builds an animation for a widget whose record carries an emphasis of a known type, and plays or
 * stops the animations by widget or trigger. The calls with a trigger detail share the hidden
 * test, and playAll() of the base class does the playing. initMakeAnimation() replaces the whole
 * list, so what it held before is dropped.
 */
#include "engine/animation/EmphasisAnimationManager.h"

#include "engine/animation/AnimationBase.h"
#include "engine/animation/AnimationKinds.h"
#include "engine/animation/EBookEmphasisInfo.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/GridCells.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/VxLog.h"

namespace {

// A trigger without a widget or a view counts as not hidden, so its animation may still start.
bool isTriggerHidden(const AnimationBaseAttrib &attrib)
{
    const plat::View *view = attrib.pTriggerAtom ? attrib.pTriggerAtom->getAtomView() : nullptr;
    return view && view->isHidden();
}

} // namespace

void EmphasisAnimationManager::initMakeAnimation()
{
    m_aniList.clear();
    for (CAtom *atom : withEmbedded(*m_doc->getOrderAtom())) {
        const Attrib *record = atom->getAttrib();
        const auto *info = dynamic_cast<EBookEmphasisInfo *>(record ? record->getEmphasisInfo() : nullptr);
        const std::shared_ptr<AnimationBase> animation = info ? makeEmphasisAnimation(info->m_nEmphasisType) : nullptr;
        if (!animation)
            continue;
        AnimationBaseAttrib &attrib = animation->attrib();
        // Target and trigger are the same widget, so the hidden test concerns the very widget that
        // shows the effect.
        attrib.pTargetAtom = atom;
        attrib.pTriggerAtom = atom;
        attrib.updateEBookEmphasis(*info);
        m_aniList.push_back(animation);
    }
}

void EmphasisAnimationManager::playWithTriggerAtom(CAtom *atom)
{
    VxLog::info(QStringLiteral("playWithTriggerAtom(triggerAtom[%1])").arg(nameOf(atom)));
    // Without the test for null, a null atom would match animations that have no trigger widget.
    playAll([=](const AnimationBaseAttrib &attrib) { return atom && attrib.pTriggerAtom == atom; });
}

void EmphasisAnimationManager::playWithTriggerAtom(CAtom *atom, int triggerDetail)
{
    VxLog::info(QStringLiteral("EmphasisplayWithTriggerAtom(triggerAtom[%1], triggerDetailType[#%2])")
                    .arg(nameOf(atom))
                    .arg(triggerDetail));
    playAll([=](const AnimationBaseAttrib &attrib) {
        return atom && attrib.pTriggerAtom == atom && attrib.triggerDetailType == triggerDetail &&
               !isTriggerHidden(attrib);
    });
}

void EmphasisAnimationManager::playWithTriggerDetailType(int triggerDetail)
{
    VxLog::info(QStringLiteral("EmphasisplayWithTriggerAtom(triggerDetailType[#%1])").arg(triggerDetail));
    playAll([=](const AnimationBaseAttrib &attrib) {
        return attrib.triggerDetailType == triggerDetail && !isTriggerHidden(attrib);
    });
}

void EmphasisAnimationManager::stopAnimation(CAtom *targetAtom, bool pause)
{
    // The copy keeps the animations alive and the loop valid should stopping one change m_aniList.
    const AniList animations = m_aniList;
    for (const auto &animation : animations) {
        if (animation->attrib().pTargetAtom != targetAtom)
            continue;
        // Pausing comes before the stop, not in its place.
        if (pause)
            animation->pause();
        animation->stop();
    }
}
