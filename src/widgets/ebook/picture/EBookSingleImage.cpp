/*
 * Shows the picture of entry 1 and lets a natural-size one scroll and zoom. setItems() builds the
 * entry's view and hands its frames to m_gif, so later playing, refreshing and looping act on the
 * view that was built last. hasRecording() decides for the touch, the tap and the course study
 * alike whether entry 1 has sound to play.
 */
#include "widgets/ebook/picture/EBookSingleImage.h"

#include "engine/animation/AnimationKinds.h"
#include "engine/animation/AnimationManager.h"
#include "engine/animation/AnimationTrigger.h"
#include "engine/animation/motion/FlyAnimationAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/VariantX.h"
#include "platform/scroll/ScrollView.h"
#include "platform/touch/Tap.h"
#include "widgets/ebook/picture/EBookImageAttrib.h"
#include "widgets/ebook/picture/ImageEntryView.h"

void EBookSingleImage::refreshControl()
{
    // A control that is not laid out yet is left to the base class. After a new layout,
    // showAgain() puts back the frame that was showing, so a refresh in mid-play does not jump to
    // the first one.
    if (isLaidOut() && layOut())
        m_gif.showAgain();
    EBookImage::refreshControl();
}

void EBookSingleImage::refreshControlHidden(bool hidden)
{
    refreshControl();
    if (m_atomView)
        m_atomView->setHidden(hidden);
    m_gif.loop();
}

bool EBookSingleImage::hitTestEnded(const plat::Fingers &touches)
{
    // The base class is called for its effects alone; its answer is dropped. The touch counts as
    // taken only if there is a recording and the fingers are over the picture.
    EBookImage::hitTestEnded(touches);
    if (!hasRecording() || !isUnder(touches))
        return false;
    VxLog::debug("EBookSingleImage Touch");
    return true;
}

bool EBookSingleImage::startsHidden() const
{
    const AnimationManager *manager = m_objDoc ? m_objDoc->animationManager() : nullptr;
    // A missing document, manager or attribute gives null, which dynamic_cast passes on, so the
    // answer is then false.
    const auto *flight = dynamic_cast<const FlyAnimationAttrib *>(
        manager ? manager->getAttribute(int(AnimationKind::Fly), AnimationTrigger::FormOpens, this) : nullptr);
    return flight && flight->nFlyPosition == FlyAnimationAttrib::Outside;
}

bool EBookSingleImage::courseStudyExecute(CAtom *sender)
{
    EBookImage::courseStudyExecute(sender);
    if (hasRecording())
        playStopSound(1, {}, sender);
    else
        soundManager().playStopSelectedSound(1, sender);
    return true;
}

void EBookSingleImage::setItems(plat::View &content)
{
    const auto &attrib = *getAttrib<EBookImageAttrib>();
    // Pictures of other fits stay within the cell's layout and get no scroll view, and so no tap
    // gesture here either.
    if (attrib.entry(1).nImageStretch != EBookImageInfo::Natural) {
        m_gif.setGif(addEntry(content, 1, content.bounds().size())->gif());
        return;
    }
    auto *scroll = content.add<plat::ScrollView>(content.bounds());
    scroll->delaysTouches = false;
    scroll->owner = this;
    scroll->maxZoom = 4;
    ImageEntryView *entry = addEntry(*scroll, 1, content.bounds().size());
    m_gif.setGif(entry->gif());
    m_pImageView = entry;
    m_pImageView->addGesture<plat::Tap>()->onChange = [this](plat::Gesture &) { tap(); };
    // Read from the view and not from `content`, since a natural-size entry replaces the cell's
    // size with its own when it is built.
    scroll->setContent(m_pImageView->bounds().size());
}

// Takes files of the app alone: no lists, and nothing from a server.
ScriptResult EBookSingleImage::set_ImagetProperty(int id, const CVarArrayX &, const VariantX &value)
{
    if (!getAttrib<EBookImageAttrib>())
        return ScriptResult::NoRecord;
    const QString path = getFullPath(value.toStringX());
    if (id == MemberId::Value)
        VxLog::debug("EBookSingleImage_set_ImagetProperty : " + path);
    if (id == MemberId::Value || id == MemberId::Picture)
        showFile(path);
    else
        readFile(path);
    return ScriptResult::Done;
}

bool EBookSingleImage::hasRecording() const
{
    const auto *attrib = getAttrib<EBookImageAttrib>();
    return attrib && attrib->nImageViewType == EBookImageAttrib::Single && attrib->hasRecording(1);
}

void EBookSingleImage::tap()
{
    // The click event comes before the voice, and either can happen without the other.
    if (takesClicks())
        atomAnimationTouchEvent();
    if (hasRecording()) {
        VxLog::debug("EBookSingleImage Gesture");
        playVoice(1);
    }
}
