/*
 * Runs a film or a sound through a MediaPlayback control, driven by taps, by other widgets and by
 * scripts. initControl makes the player, loadMedia finds the file named in the record and loads
 * it, and the player's end callback leads to moviePlayerDidFinish, which tells the scripts and the
 * widget's caller. Loading waits for run mode, so a player made earlier gets its medium when
 * setRunmode is called. Each use asks for the player again, since there is none before initControl
 * or after initDrawItem.
 */
#include "widgets/ebook/media/EBookMedia.h"

#include "engine/app/AppSetting.h"
#include "engine/widget/Events.h"
#include "engine/widget/MediaPlayback.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/VariantX.h"
#include "widgets/ebook/media/EBookMediaAttrib.h"

// One reader and one writer serve several ids and tell them apart by the id. End has no writer, so
// a script can read the length but not change it.
const ScriptMember<EBookMedia> EBookMedia::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &EBookMedia::get_MediaProperty, &EBookMedia::set_MediaProperty},
    {1, MemberId::Hidden, &EBookMedia::get_GdiProperty, &EBookMedia::set_GdiProperty},
    {9, MemberId::Position, &EBookMedia::get_MediaProperty, &EBookMedia::set_MediaProperty}, // milliseconds
    {10, MemberId::End, &EBookMedia::get_MediaProperty, nullptr},
};

// Stop does the same as Pause, and Replay the same as Play. Since Play starts from the beginning,
// no action here resumes a paused medium where it stood.
const ScriptAction<EBookMedia> EBookMedia::s_actions[] = {
    {3, MemberId::Play, &EBookMedia::raw_Play},
    {4, MemberId::Stop, &EBookMedia::raw_Pause},
    {5, MemberId::Pause, &EBookMedia::raw_Pause},
    {6, MemberId::Replay, &EBookMedia::raw_Play},
};

void EBookMedia::setRunmode()
{
    // This must be asked before the base call, which can bring a new player into being. Asked
    // afterwards, the answer would be true for a new player too, and its medium would be loaded
    // twice.
    const bool hadPlayer = player() != nullptr;
    EBookTouch::setRunmode(); // a new player loads the medium by itself
    if (hadPlayer)
        loadMedia();
    drawItem();
}

// A change of size keeps what is playing.
void EBookMedia::initControl()
{
    if (player()) {
        player()->setFrame(getRectangle().getRect().normalized());
    } else if (auto *made = makeControl<MediaPlayback>()) {
        // The callback holds the widget weakly, because the end of playback may be reported after
        // the widget has gone.
        made->onEnd = [self = WeakPointer<EBookMedia>(this)] {
            if (self)
                self->moviePlayerDidFinish();
        };
        if (getRunmode()) // a page of a book shows its widgets before they start
            loadMedia();
    }
}

void EBookMedia::stopSounds()
{
    if (player())
        player()->stop();
}

bool EBookMedia::actionAtomExecute(CAtom *)
{
    // A tap pauses what is playing; the next tap starts from the beginning.
    if (player() && player()->isPlaying())
        player()->pause();
    else if (player())
        player()->playFromStart();
    return false;
}

bool EBookMedia::hitTestEnded(const plat::Fingers &touches)
{
    return takesTouch(touches);
}

ScriptResult EBookMedia::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult EBookMedia::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult EBookMedia::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void EBookMedia::initDrawItem()
{
    // The medium is let go while the player can still be reached, as player() finds nothing once
    // the control is removed.
    if (player())
        player()->unload();
    removeControl();
}

MediaPlayback *EBookMedia::player() const
{
    return control<MediaPlayback>();
}

void EBookMedia::loadMedia()
{
    auto *attrib = getAttrib<EBookMediaAttrib>();
    const AppSetting *setting = appSetting();
    if (!attrib || !setting || !player())
        return;
    // The old medium goes first, so a path that leads to no address leaves the player empty
    // instead of playing the former file.
    player()->unload();
    const QUrl address = MediaPlayback::findAddress(attrib->filePath, setting->appId(), "EBookMedia");
    // The player is looked up once more, in case it has gone while the address was sought.
    if (address.isEmpty() || !player())
        return;
    player()->load(address, attrib->repeatPlay);
    if (attrib->autoPlay)
        player()->playFromStart();
}

void EBookMedia::moviePlayerDidFinish()
{
    raiseNestedEvent(WidgetEvent::PlaybackEnded);
    atomExecuteComplte();
}

ScriptResult EBookMedia::get_MediaProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<EBookMediaAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    // The path is read from the record and needs no player. Position and End read as 0 while there
    // is none.
    if (id == MemberId::Value)
        value.setValueWithString(attrib->filePath);
    else
        value.setValueWithDouble(!player()                  ? 0
                                 : id == MemberId::Position ? player()->position()
                                                            : player()->duration());
    return ScriptResult::Done;
}

ScriptResult EBookMedia::set_MediaProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<EBookMediaAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    // A new path goes into the record first, because setRunmode loads from there. It starts by
    // itself only if the record says autoPlay. A position written without a player is dropped,
    // though the answer is still Done.
    if (id == MemberId::Value) {
        attrib->filePath = value.toStringX();
        setRunmode();
    } else if (player()) {
        player()->seek(value.toDouble());
    }
    return ScriptResult::Done;
}

ScriptResult EBookMedia::raw_Play(const CVarArrayX &, VariantX &)
{
    if (player())
        player()->playFromStart();
    return ScriptResult::Done;
}

ScriptResult EBookMedia::raw_Pause(const CVarArrayX &, VariantX &)
{
    if (player())
        player()->pause();
    return ScriptResult::Done;
}
