/*
 * Plays a voice widget's recording, or passes the text that it names to a speech helper. Each
 * play() asks the widget for its source anew; a recording gets a new player every time, while the
 * helper is made once and kept. When a recording ends, its player calls finishAndChain().
 */
#include "engine/animation/sound/SoundAnimation.h"

#include "engine/animation/sound/SoundTTSAnimation.h"
#include "engine/animation/sound/SoundTTSAnimationAttrib.h"
#include "foundation/io/VxLog.h"
#include "platform/services/Sounds.h"

#include <QFile>

namespace {

QByteArray recordingOf(const AnimationVoice::Source &source)
{
    // The file counts only if a script has changed the path. If it cannot be opened the result is
    // empty, and the stored recording does not step in.
    if (!source.isChangedPathByScript || source.voiceFilePath.isEmpty())
        return source.wavData;
    QFile file(source.voiceFilePath);
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

} // namespace

SoundAnimation::SoundAnimation(std::shared_ptr<AnimationBaseAttrib> attrib) : AnimationBase(std::move(attrib)) {}

SoundAnimation::~SoundAnimation() = default;

void SoundAnimation::play()
{
    const auto *voice = dynamic_cast<const AnimationVoice *>(attrib().pTargetAtom);
    const AnimationVoice::Source source = voice ? voice->voiceSource() : AnimationVoice::Source();
    if (source.bIsAudioMemory)
        return readAloud(source.selectAtomName);

    AnimationBase::play();
    // The source may have changed since the last run, so the old player is stopped and dropped.
    if (m_pPlayer) {
        stop();
        m_pPlayer.reset();
    }
    if (!isAnimationExit())
        makeAnimationUnit(source);
    if (m_pPlayer) {
        m_pPlayer->play();
        VxLog::info("Sound : runAnimation");
    }
}

void SoundAnimation::stop()
{
    AnimationBase::stop();
    if (m_pTts)
        m_pTts->stop();
    if (m_pPlayer)
        m_pPlayer->stop();
}

void SoundAnimation::pause()
{
    if (m_pPlayer)
        m_pPlayer->pause();
}

void SoundAnimation::resume()
{
    if (m_pPlayer)
        m_pPlayer->play();
}

void SoundAnimation::readAloud(const QString &atomName)
{
    if (!m_pTts) {
        m_pTts = std::make_shared<SoundTTSAnimation>(std::make_shared<SoundTTSAnimationAttrib>());
        adoptHelper(m_pTts);
        AnimationBaseAttrib &record = m_pTts->attrib();
        record.pTargetAtom = attrib().getAtomWithName(atomName);
        // The table of speech rates has no row for 2000, so the usual rate holds unless nTTSSpeed
        // or a global value names another.
        record.nAnimationSpeed = 2000;
        record.nPlayCount = attrib().nPlayCount;
    }
    m_pTts->play();
}

void SoundAnimation::makeAnimationUnit(const AnimationVoice::Source &source)
{
    m_pPlayer = plat::service<plat::Sounds>().open(recordingOf(source));
    // After a failure m_pPlayer stays null, which is why the other methods check it before each
    // use.
    if (m_pPlayer)
        m_pPlayer->onEnd = [this] { finishAndChain(); };
    else
        VxLog::error(QStringLiteral("The recording of animation %1 cannot be played").arg(toString()));
    VxLog::info("Sound : makeAnimationUnit");
}
