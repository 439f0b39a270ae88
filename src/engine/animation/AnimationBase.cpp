/*
 * Carries one animation from its start to what follows its end. start() sets the avatar, plays the
 * sound effect and then the speech; at the end didFinshAnimation() schedules the page turn and
 * raises the end events on the trigger widget and then on the form, and finishAndChain() hands
 * over to the manager. The exit flag and the helper flag both suppress these follow-ups. Scripts
 * run inside the events, so the exit flag is read again after them.
 */
#include "engine/animation/AnimationBase.h"

#include "engine/animation/AnimationHelper.h"
#include "engine/animation/AnimationManager.h"
#include "engine/animation/sound/SoundEffectFile.h"
#include "engine/animation/sound/SoundTTSAnimation.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/AnimationAvatar.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/roles/FormController.h"
#include "engine/roles/PageTurner.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/services/Sounds.h"

#include <QScopedValueRollback>

namespace {

// Both are negative because nMovePage holds page numbers as positive values and 0 for no move.
constexpr int PreviousPage = -2;
constexpr int NextPage = -1;

PageTurner *bookOf(const VudirERer *document)
{
    const FormController *controller = document ? document->getUIViewController() : nullptr;
    return controller ? controller->pPageManager() : nullptr;
}

} // namespace

AnimationBase::AnimationBase(std::shared_ptr<AnimationBaseAttrib> attrib) : m_pAnimationAttrib(std::move(attrib)) {}

AnimationBase::~AnimationBase() = default;

QString AnimationBase::toString() const
{
    // The number shown is one above the index: index 0 of a Fly gives "Fly1". The sum is done in
    // 64 bits, so the largest int does not overflow.
    return AnimationHelper::subTypeString(attrib().animationMajorType, attrib().animationSubType) +
           QString::number(qint64(attrib().nAnimationIndex) + 1);
}

// The record holds plain pointers, which would dangle once the widget is deleted. Helpers got
// their own copy of the target in adoptHelper(), so they must be told too.
void AnimationBase::forgetAtom(const CAtom *atom)
{
    if (attrib().pTargetAtom == atom)
        attrib().pTargetAtom = nullptr;
    if (attrib().pTriggerAtom == atom)
        attrib().pTriggerAtom = nullptr;
    for (const auto &entry : m_helpers) {
        if (const auto helper = entry.lock())
            helper->forgetAtom(atom);
    }
}

// Starting and stopping

void AnimationBase::start()
{
    if (m_bStarting)
        return;
    // The rollback clears the flag on every way out of start().
    const QScopedValueRollback starting(m_bStarting, true);
    // Compared with the flag after play(), not tested alone: what matters is whether play()
    // changed it. An animation that was stopped for good earlier still reaches playTTS().
    const bool wasExit = m_bAnimationExit;
    setAvatar();
    play();
    if (m_bAnimationExit == wasExit) // play() may end the animation at once, and a script close the form
        playTTS();
}

void AnimationBase::setAvatar()
{
    auto *avatar = dynamic_cast<AnimationAvatar *>(attrib().pTargetAtom);
    if (avatar && !attrib().sAvatarName.isEmpty())
        avatar->setAvatarGIF(attrib().sAvatarName);
}

void AnimationBase::play()
{
    if (m_bMakeFromAnimationUnit)
        return;
    // The data are kept after the first successful read. A read that gave nothing is tried again
    // at the next play.
    if (attrib().nSoundIndex != -1 && m_soundData.isEmpty())
        m_soundData = getSoundData();
    if (m_soundData.isEmpty())
        return;
    // This replaces the player of an earlier run. After a failure the pointer is null, so
    // playingSound() answers false.
    m_pSoundEffectPlayer = plat::service<plat::Sounds>().open(m_soundData);
    if (!m_pSoundEffectPlayer) {
        VxLog::error(
            QStringLiteral("Sound %1 of animation %2 cannot be played").arg(attrib().nSoundIndex).arg(toString()));
        return;
    }
    // A negative count such as -1 becomes 0, which afterSound() treats as a sound without end.
    m_pSoundEffectPlayer->runs = qMax(attrib().nSoundPlayCount, 0);
    VxLog::info("soundEffectPlayer play!!");
    m_pSoundEffectPlayer->play();
}

void AnimationBase::playTTS()
{
    if (m_bMakeFromAnimationUnit)
        return;
    VxLog::info("tts play");
    m_pTTSAni = SoundTTSAnimation::companionOf(attrib());
    m_pTTSAni->playTTS();
}

void AnimationBase::stop()
{
    stopSoundEffect();
    // Null until playTTS() has run.
    if (m_pTTSAni)
        m_pTTSAni->stop();
}

bool AnimationBase::playingSound() const
{
    return m_pSoundEffectPlayer && m_pSoundEffectPlayer->isPlaying();
}

void AnimationBase::setIsAnimationExit(bool isExit)
{
    m_bAnimationExit = isExit;
    if (isExit)
        m_pageMove.cancelAll(); // the reader has left the page already
    // Helpers are held weakly, so one that its owner has dropped is skipped.
    for (const auto &entry : m_helpers) {
        if (const auto helper = entry.lock())
            helper->setIsAnimationExit(isExit);
    }
}

// For the kinds of animation

void AnimationBase::adoptHelper(const std::shared_ptr<AnimationBase> &helper)
{
    AnimationBaseAttrib &record = helper->attrib();
    record.pTargetAtom = attrib().pTargetAtom;
    // Sets the helper's number apart from places in the manager's list: the helper of animation 3
    // gets 100003.
    record.nIndex = attrib().nIndex + 100000;
    record.nMovePage = 0;
    record.nSoundIndex = -1;
    record.nSoundPlayCount = -1;
    record.bSoundEndWithAnimation = false;
    helper->m_bMakeFromAnimationUnit = true;
    // setIsAnimationExit() reaches just the helpers known when it is called, so one adopted later
    // has to take the flag over here.
    helper->m_bAnimationExit = m_bAnimationExit;
    // Clears out dead entries, or the list would grow with each adoption.
    std::erase_if(m_helpers, [](const auto &entry) { return entry.expired(); });
    m_helpers.push_back(helper);
}

QList<CAtom *> AnimationBase::getAnimationTargets(CAtom *atom)
{
    if (!atom)
        return {};
    const auto *group = dynamic_cast<const AnimationGroup *>(atom);
    if (!group)
        return {atom};
    // Members are found by variable name, and names without a widget are left out. A group inside
    // the group is returned as it is, not opened up.
    QList<CAtom *> members;
    for (const QString &name : group->groupAtomNameListForSerialize()) {
        if (CAtom *member = atom->getDocument() ? atom->getDocument()->getAtomByVaName(name) : nullptr)
            members.append(member);
    }
    return members;
}

void AnimationBase::initAnimationArray()
{
    const QList<CAtom *> targets = getAnimationTargets(attrib().pTargetAtom);
    m_arrayAnimationTragets.assign(targets.begin(), targets.end());
}

void AnimationBase::afterSound(std::function<void()> call)
{
    // A sound with runs 0 has no end to wait for, so waiting would hold the call back for good.
    if (!playingSound() || m_pSoundEffectPlayer->runs == 0)
        return call();
    m_pSoundEffectPlayer->onEnd = std::move(call);
}

void AnimationBase::didFinshAnimation()
{
    if (m_bMakeFromAnimationUnit || m_bAnimationExit)
        return;
    if (attrib().bSoundEndWithAnimation)
        stopSoundEffect();
    // Scheduled before the events, so that a script that closes the form can still cancel the turn
    // through setIsAnimationExit().
    movePageLater();
    if (CAtom *trigger = attrib().pTriggerAtom) {
        // A cancelled Before event drops the message and the After event of the trigger, but not
        // the events of the form.
        if (trigger->processEvent(Processing::Before, WidgetEvent::AnimationEnded) != Processing::Cancelled) {
            trigger->onCallMsgHandler(WidgetEvent::AnimationEnded, {});
            trigger->processEvent(Processing::After, WidgetEvent::AnimationEnded);
        }
    }
    if (!m_bAnimationExit)
        doProcessEventAniCompleteByVudirERer();
}

void AnimationBase::finishAndChain()
{
    didFinshAnimation();
    if (m_pAnimationManager && !m_bMakeFromAnimationUnit && !m_bAnimationExit)
        m_pAnimationManager->playWithTriggerAnimationIndex(attrib().nAnimationIndex);
}

VudirERer *AnimationBase::document() const
{
    return attrib().pTargetAtom ? attrib().pTargetAtom->getDocument() : nullptr;
}

QByteArray AnimationBase::getSoundData() const
{
    // Index 0 stands for no sound; play() has already turned -1 away.
    return document() && attrib().nSoundIndex != 0 ? readSoundEffect(*document(), attrib().nSoundIndex) : QByteArray();
}

void AnimationBase::stopSoundEffect()
{
    if (!playingSound())
        return;
    VxLog::info("soundEffectPlayer stop!!");
    m_pSoundEffectPlayer->stop();
}

void AnimationBase::movePageLater()
{
    const int page = attrib().nMovePage;
    const PageTurner *pages = bookOf(document());
    if (page == 0 || !pages)
        return;
    // In a book of 10 pages, page 10 passes and page 11 is dropped. The two relative moves skip
    // this check and are left to the book.
    if (page != PreviousPage && page != NextPage && (pages->nTotalPages() < 1 || pages->nTotalPages() < page))
        return;
    m_pageMove.after(qMax(attrib().nMovePageDelayTime, 0), [this, page] {
        // Looked up again after the delay, since the target may have gone by then and forgetAtom()
        // has cleared it.
        PageTurner *book = bookOf(document());
        if (!book)
            return;
        if (page == PreviousPage)
            book->movePrevPage();
        else if (page == NextPage)
            book->moveNextPage();
        else
            book->moveToPage(page);
    });
}

void AnimationBase::doProcessEventAniCompleteByVudirERer()
{
    VudirERer *form = document();
    if (!form || form->processEvent(Processing::Before, FormEvent::AnimationEnded) == Processing::Cancelled)
        return;
    // Scripts of the form receive the name from toString(), so they can tell which animation has
    // ended.
    form->onCallMsgHandler(FormEvent::AnimationEnded, CVarArrayX::arguments({toString()}));
    form->processEvent(Processing::After, FormEvent::AnimationEnded);
}
