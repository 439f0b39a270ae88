#include "widgets/ebook/base/EBookTouch.h"

#include "engine/app/AppSetting.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/view/View.h"
#include "widgets/ebook/base/EBookRecords.h"

void EBookTouch::serialize(CArchiveX &archive)
{
    Touch::serialize(archive);
    archive.toStringX(); // not used
    if (EBookRecords::version(archive) >= 105)
        m_unusedRecord.serialize(archive);
}

void EBookTouch::stopSounds()
{
    m_soundManager.stop();
}

void EBookTouch::setWithIsRunTime(plat::View *view)
{
    if (m_pAttrib)
        m_pAttrib->setProperVar(runTimeName());
    m_rc = VxRectangle(QRectF({}, view->bounds().size()));
    setAtomView(view);
}

ScriptResult EBookTouch::set_Hidden(int id, const CVarArrayX &args, const VariantX &value)
{
    set_GdiProperty(id, args, value);
    refreshControl();
    return ScriptResult::NotServed; // although the property is set
}

ScriptResult EBookTouch::raw_Emphasis(int id, const CVarArrayX &, VariantX &)
{
    if (id == MemberId::PlayEmphasis)
        playEmphasisAnimation();
    else
        stopEmphasisAnimation();
    return ScriptResult::Done;
}

QString EBookTouch::runTimeName() const
{
    return QStringLiteral("Runtime_") + storedClass().name;
}

void EBookTouch::playStopSound(int number, const QString &ownText, CAtom *courseButton)
{
    autoDisableMediaAtom(this);
    m_soundManager.playStopSelectedSound(number, courseButton, ownText);
}

bool EBookTouch::isInBook() const
{
    return appSetting() && appSetting()->isFolbry();
}

bool EBookTouch::isUnder(const plat::Fingers &touches) const
{
    return m_atomView && std::ranges::any_of(touches, [this](const plat::Finger &touch) {
               return m_atomView->shown().frame().contains(touch.in(m_atomView->parentView()));
           });
}

void EBookTouch::tellEvent(int eventId)
{
    onCallMsgHandler(eventId, {});
    processEvent(Processing::After, eventId);
}
