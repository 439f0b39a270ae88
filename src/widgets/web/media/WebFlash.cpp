#include "widgets/web/media/WebFlash.h"

#include "engine/animation/AnimationTrigger.h"
#include "engine/app/AppSetting.h"
#include "engine/widget/Events.h"
#include "engine/widget/MediaPlayback.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VariantX.h"
#include "widgets/web/media/WebFlashAttrib.h"

const ScriptMember<WebFlash> WebFlash::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &WebFlash::get_MediaProperty, &WebFlash::set_FilePath},
    {1, MemberId::Hidden, &WebFlash::get_GdiProperty, &WebFlash::set_GdiProperty},
    {9, MemberId::Position, &WebFlash::get_MediaProperty, &WebFlash::set_Position},
    {10, MemberId::End, &WebFlash::get_MediaProperty, nullptr},
};

const ScriptAction<WebFlash> WebFlash::s_actions[] = {
    {3, MemberId::Play, &WebFlash::raw_MediaAction},
    {4, MemberId::Stop, &WebFlash::raw_MediaAction},
    {5, MemberId::Pause, &WebFlash::raw_MediaAction},
    {6, MemberId::Replay, &WebFlash::raw_MediaAction},
};

void WebFlash::setRunmode()
{
    const bool hadPlayer = control() != nullptr;
    WebAtom::setRunmode(); // a new player loads the medium by itself
    if (hadPlayer)
        loadMedia();
    drawItem();
}

void WebFlash::initControl()
{
    if (auto *player = control<MediaPlayback>()) {
        player->setFrame(getRectangle().getRect().normalized()); // plays on in its new size
    } else if (auto *made = makeControl<MediaPlayback>()) {
        made->onEnd = [this] { playbackEnded(); };
        if (getRunmode()) // a page of a book shows its widgets before they start
            loadMedia();
    }
}

void WebFlash::removeControl()
{
    if (auto *player = control<MediaPlayback>())
        player->unload();
    WebAtom::removeControl();
}

void WebFlash::stopSounds()
{
    const bool playsOn = m_pAttrib && m_pAttrib->autoDisabled();
    VxLog::debug(QString("%1  %2").arg(getProperVar(), QString::number(playsOn)));
    if (!playsOn)
        stopAllSounds();
}

void WebFlash::stopAllSounds()
{
    if (auto *player = control<MediaPlayback>())
        player->stop();
}

bool WebFlash::actionAtomExecute(CAtom *)
{
    if (auto *player = control<MediaPlayback>())
        player->playFromStart();
    return false;
}

bool WebFlash::hitTestEnded(const plat::Fingers &touches)
{
    return takesTouch(touches);
}

ScriptResult WebFlash::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult WebFlash::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult WebFlash::action(int id, const CVarArrayX &args, VariantX &value)
{
    VxLog::debug(QString("webFlash - %1 %2").arg(QString::number(id), HttpLib::loggedAddress(filePath())));
    return runAction(*this, s_actions, id, args, value);
}

void WebFlash::loadMedia()
{
    auto *attrib = getAttrib<WebFlashAttrib>();
    if (!attrib || !control())
        return;
    const AppSetting *setting = appSetting();
    QString path = attrib->filePath();
    const QUrl address = MediaPlayback::findAddress(path, setting ? setting->appId() : QString(), "WebFlash");
    attrib->setFilePath(path);

    auto *player = control<MediaPlayback>();
    if (!player)
        return;
    if (path.isEmpty())
        player->unload();
    else
        player->load(address, attrib->repeatPlay());
    if (attrib->autoPlay())
        player->play();
}

void WebFlash::playbackEnded()
{
    if (processEvent(Processing::Before, WidgetEvent::PlaybackEnded) != Processing::Cancelled) {
        VxLog::debug("CallMsgHandler");
        onCallMsgHandler(WidgetEvent::PlaybackEnded, {});
        processEvent(Processing::After, WidgetEvent::PlaybackEnded);
        playAnimation(AnimationTrigger::MovieEnded);
    }
    atomExecuteComplte();
}

QString WebFlash::filePath() const
{
    const auto *attrib = getAttrib<WebFlashAttrib>();
    return attrib ? attrib->filePath() : "";
}

ScriptResult WebFlash::get_MediaProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *player = control<MediaPlayback>();
    if (id == MemberId::Value)
        value.setValueWithString(filePath());
    else if (id == MemberId::Position)
        value.setValueWithDouble(player ? player->position() : 0);
    else
        value.setValueWithDouble(player ? player->duration() : 0);
    return ScriptResult::Done;
}

ScriptResult WebFlash::set_FilePath(int, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<WebFlashAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    attrib->setFilePath(value.toStringX());
    setRunmode();
    return ScriptResult::Done;
}

ScriptResult WebFlash::set_Position(int, const CVarArrayX &, const VariantX &value)
{
    if (auto *player = control<MediaPlayback>())
        player->seek(value.toDouble());
    return ScriptResult::Done;
}

ScriptResult WebFlash::raw_MediaAction(int id, const CVarArrayX &, VariantX &)
{
    if (id != MemberId::Stop && id != MemberId::Pause)
        autoDisableMediaAtom(this);
    auto *player = control<MediaPlayback>();
    if (!player)
        return ScriptResult::Done;
    if (id == MemberId::Stop)
        player->stop();
    else if (id == MemberId::Pause)
        player->pause();
    else
        player->play();
    return ScriptResult::Done;
}
