/*
 * Shows an icon on the page and plays the record's sound when another widget or a course step runs
 * it. voice() opens the player on first use and keeps it for later runs. When the sound ends,
 * playbackEnded raises the event for scripts and then reports the action as complete. The control
 * may be made by initControl or, if drawing comes first, by drawItem.
 */
#include "widgets/ebook/page/EBookVoice.h"

#include "engine/widget/EBookOutlineView.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/graphics/ObjectBrush.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/VariantX.h"
#include "platform/controls/ImageView.h"
#include "platform/io/Bundle.h"
#include "platform/services/Sounds.h"
#include "widgets/ebook/page/EBookVoiceAttrib.h"

// Value has no reader here: a script can set the path but not ask for it.
const ScriptMember<EBookVoice> EBookVoice::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, nullptr, &EBookVoice::set_ItemtProperty}, // the file that sound animations play
};

EBookVoice::EBookVoice() = default;

EBookVoice::~EBookVoice() = default;

void EBookVoice::initControl()
{
    auto *box = m_pAttrib ? makeControl<plat::View>() : nullptr;
    if (!box)
        return;
    box->setAlpha(1); // the opacity is for the icon alone
    // The record keeps the opacity in percent, so 80 becomes an alpha of 0.8. It goes to the
    // image, while the background and the outline stay at full strength.
    box->add<plat::ImageView>(box->bounds(), plat::Bundle::image("record"))->setAlpha(m_pAttrib->getOpacity() / 100.0);
    box->add<EBookOutlineView>(sharedAttrib(), box->bounds());
}

void EBookVoice::stopSounds()
{
    if (m_avPlayer)
        m_avPlayer->stop();
}

bool EBookVoice::actionAtomExecute(CAtom *)
{
    voice();
    return false;
}

void EBookVoice::drawItem()
{
    if (!control()) // a page is drawn while it slides in, before it runs
        initControl();
    EBookTouch::drawItem();
    const auto *attrib = getAttrib<LookAttrib>();
    // Without a record initControl makes nothing, so the control can still be missing here.
    if (!control() || !attrib)
        return;
    // The brush counts only when filling is switched on. With no fill, or no brush under that key,
    // the background becomes transparent, which also clears a colour from an earlier draw.
    const ObjectBrush *brush = attrib->getBrushFill() ? attrib->getBrush(attrib->getBrushKey()) : nullptr;
    control()->setBackground(brush ? brush->getColor().getColor() : QColor(Qt::transparent));
}

ScriptResult EBookVoice::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

AnimationVoice::Source EBookVoice::voiceSource() const
{
    const auto *attrib = getAttrib<EBookVoiceAttrib>();
    // Without a record the source is an empty one, so callers need no check.
    return attrib ? attrib->source : Source();
}

void EBookVoice::voice()
{
    // A second run while the sound is playing stops it and starts it again; it does not pause.
    stopSounds();
    const Source source = voiceSource();
    // The player is opened from the sound data in the record. If that fails nothing is played, and
    // the next run tries again.
    if (!m_avPlayer)
        m_avPlayer = plat::service<plat::Sounds>().open(source.wavData);
    VxLog::debug(source.voiceFilePath);
    if (m_avPlayer) {
        m_avPlayer->onEnd = [this] { playbackEnded(); };
        m_avPlayer->play();
    }
    VxLog::info(QStringLiteral("EBookVoice : 음원 실행 중")); // "the sound is playing"
}

void EBookVoice::playbackEnded()
{
    VxLog::info(QStringLiteral("EBookVoice : 음원 종료")); // "the sound has ended"
    // The script's handler runs before the action is reported as complete, so it comes ahead of
    // whatever waits for that.
    raiseEvent(WidgetEvent::PlaybackEnded);
    atomExecuteComplte();
}

ScriptResult EBookVoice::set_ItemtProperty(int, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<EBookVoiceAttrib>();
    // Values that are not strings are ignored, and so is a write without a record or settings; the
    // script gets Done all the same.
    if (attrib && appSetting() && value.type() == VariantX::String) {
        attrib->source.voiceFilePath = pathInApp(value.toStringX());
        // The mark tells readers of the source that the path came from a script and not from the
        // stored record.
        attrib->source.isChangedPathByScript = true;
    }
    return ScriptResult::Done;
}
