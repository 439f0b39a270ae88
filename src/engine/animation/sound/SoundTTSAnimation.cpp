/*
 * Speaks text through a shared synthesizer, with language, rate and pitch drawn from the record
 * and the app's global values. play() takes the target's text and playTTS() the attached one;
 * either makes the utterance if there is none yet, and runAnimation() has it spoken after a delay.
 * After each run didFinishSpeechUtterance() starts the next one, or ends the animation and calls
 * finishAndChain().
 */
#include "engine/animation/sound/SoundTTSAnimation.h"

#include "engine/animation/sound/SoundTTSAnimationAttrib.h"
#include "engine/roles/SpokenText.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/bases/LabelAttrib.h"
#include "engine/widget/bases/LookAttrib.h"
#include "engine/widget/bases/ShapeText.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"

#include <algorithm>

namespace {

// The settings that a record can take from the app's global values.
enum GlobalKey { Pitch = -9000, Voice = -9001, Language = -9002, Speed = -9003, Runs = -9004 };

// One step of speed. Records name it by milliseconds, the global value by its Korean word.
struct Rate
{
    int milliseconds;
    const char16_t *word;
    double rate;
};

constexpr double UsualRate = 0.45;
constexpr Rate rates[] = {
    {5000, u"매우느림", 0.15}, // very slow
    {3000, u"느림", 0.2},      // slow
    {1000, u"빠름", 0.55},     // fast
    {500, u"매우빠름", 0.65},  // very fast
};

QString textOf(const CAtom *atom)
{
    if (!atom)
        return {};
    // The first kind that fits decides, so a widget with a spoken text of its own is not asked for
    // a title.
    if (const auto *spoken = dynamic_cast<const SpokenText *>(atom))
        return spoken->ttsString();
    if (isExactly(atom, AtomKind::Input))
        return atom->getContentString(false);
    if (auto *shape = atom->getAttrib<LookAttrib>())
        return shape->shapeText() ? shape->shapeText()->title : QString();
    const auto *record = atom->getAttrib<LabelAttrib>();
    return record ? record->getTitle() : QString();
}

QString languageOf(const AnimationBaseAttrib &attrib, const QString &text)
{
    const auto isHangul = [](QChar letter) { return letter.unicode() >= 0xAC00 && letter.unicode() <= 0xD7AF; };
    // One Hangul syllable among the first ten characters outweighs the language settings.
    if (std::ranges::any_of(QStringView(text).left(10), isHangul))
        return "ko-KR";
    // Here the part before the first star counts, in the voice the part after it: "x*fr-FR" gives
    // "fr-FR".
    if (const QString language = attrib.getGlobalValueWithKey(Language); !language.isEmpty())
        return language.section('*', 0, 0);
    const QString voice = attrib.getGlobalValueWithKey(Voice);
    return voice.contains('*') ? voice.section('*', 1, 1) : "en-US";
}

double rateOf(const AnimationBaseAttrib &attrib)
{
    const QString word = attrib.getGlobalValueWithKey(Speed);
    const int milliseconds = attrib.nTTSSpeed != 0 ? attrib.nTTSSpeed : int(attrib.nAnimationSpeed);
    for (const Rate &row : rates) {
        // A global word replaces the milliseconds altogether: with the word for "slow" even a
        // record of 500 gets 0.2, and an unknown word gives the usual rate.
        if (word.isEmpty() ? milliseconds == row.milliseconds : word == QStringView(row.word))
            return row.rate;
    }
    return UsualRate;
}

double pitchOf(const AnimationBaseAttrib &attrib)
{
    const QString global = attrib.getGlobalValueWithKey(Pitch);
    const double step = global.isEmpty() ? attrib.nPitch : Kiss::toDouble(global);
    // Step 4 gives 1.2 and step -4 gives 0.8; a step above 10 counts as no change.
    return step > 10 ? 1 : 1 + 0.05 * step;
}

} // namespace

SoundTTSAnimation::~SoundTTSAnimation()
{
    // The synthesizer is shared and was given a plain pointer to this object, so its speech has to
    // be stopped before the object goes.
    m_pSynthesizer->ttsStopWithdDlegate(this);
}

std::shared_ptr<SoundTTSAnimation> SoundTTSAnimation::companionOf(const AnimationBaseAttrib &owner)
{
    // The new record takes the attached text but no target, so playTTS() is the call that starts
    // it.
    const auto record = std::make_shared<SoundTTSAnimationAttrib>();
    record->nPitch = owner.nPitch;
    record->sTTSEngineName = owner.sTTSEngineName;
    record->sTTSEngineKey = owner.sTTSEngineKey;
    record->sTTSVoiceName = owner.sTTSVoiceName;
    record->sTTSCountryInfo = owner.sTTSCountryInfo;
    record->nBeginTime = owner.nBeginTime;
    record->nTTSPlayCount = owner.nTTSPlayCount;
    record->nTTSVolume = owner.nTTSVolume;
    record->sTTSText = owner.sTTSText;
    record->bTTSEndWithAnimation = owner.bTTSEndWithAnimation;
    return std::make_shared<SoundTTSAnimation>(record);
}

void SoundTTSAnimation::didFinishSpeechUtterance()
{
    if (isAnimationExit() || m_nReplayCnt < 0)
        return;
    // The count includes the run just spoken: 3 goes to 2 and 1, which makes three runs. 0 stays 0
    // and goes on until it is stopped.
    if (m_nReplayCnt != 1) {
        m_nReplayCnt = qMax(m_nReplayCnt - 1, 0);
        runAnimation();
        return;
    }
    AnimationBase::stop();
    // The utterance is kept, so the next play() skips makeAnimationUnit() and needs its count from
    // here.
    m_nReplayCnt = storedRuns();
    finishAndChain();
}

void SoundTTSAnimation::play()
{
    AnimationBase::play();
    if (!m_utterance)
        makeAnimationUnit();
    runAnimation();
}

void SoundTTSAnimation::playTTS()
{
    if (attrib().sTTSText.isEmpty())
        return;
    if (!m_utterance)
        makeTTSAnimationUnit();
    runAnimation();
}

void SoundTTSAnimation::stop()
{
    AnimationBase::stop();
    // A run that still waits for its delay would otherwise speak after the stop.
    m_calls.cancelAll();
    m_pSynthesizer->ttsStopWithdDlegate(this);
}

void SoundTTSAnimation::makeAnimationUnit()
{
    makeUtterance(textOf(attrib().pTargetAtom));
    // The global number of runs counts only if nSoundIndex is -1; with another index
    // nSoundPlayCount holds.
    m_nReplayCnt = attrib().nSoundIndex == -1 ? runsOr(storedRuns()) : storedRuns();
    VxLog::info("SoundTTS : makeAnimationUnit");
}

void SoundTTSAnimation::makeTTSAnimationUnit()
{
    makeUtterance(attrib().sTTSText);
    m_nReplayCnt = runsOr(attrib().nTTSPlayCount);
    VxLog::info("SoundTTS : makeTTSAnimationUnit");
}

void SoundTTSAnimation::makeUtterance(const QString &text)
{
    m_utterance.emplace();
    m_utterance->text = text;
    m_utterance->language = languageOf(attrib(), text);
    m_utterance->rate = rateOf(attrib());
    m_utterance->pitch = pitchOf(attrib());
}

int SoundTTSAnimation::storedRuns() const
{
    return attrib().nSoundIndex == -1 ? attrib().nPlayCount : attrib().nSoundPlayCount;
}

int SoundTTSAnimation::runsOr(int stored) const
{
    const QString global = attrib().getGlobalValueWithKey(Runs);
    return global.isEmpty() ? stored : Kiss::toInt32(global);
}

// Only one run waits at a time: a second one would turn the first off as soon as it speaks.
void SoundTTSAnimation::runAnimation()
{
    if (isAnimationExit())
        return;
    VxLog::info("SoundTTS : runAnimation");
    m_calls.cancelAll();
    // A negative begin time counts as 0: with 3 the delay is 3.2, with -1 it is 0.2.
    m_calls.after(qMax(attrib().nBeginTime, 0) + 0.2, [this] {
        AnimationBase::stop(); // the sound effect makes way for the voice
        m_pSynthesizer->playTTSWithUtterance(*m_utterance, this);
    });
}
