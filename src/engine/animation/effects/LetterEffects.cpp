/*
 * Plays typing and wave effects over a list of letters with timed calls. Both keep their delay,
 * speed and count in the same run member, so starting one replaces the run of the other. Each
 * start waits for the delay, then an act method does the work, and endRun() either reports the
 * stop or schedules the next run.
 */
#include "engine/animation/effects/LetterEffects.h"

#include <cmath>

namespace {

const char *const typingCall = "typing";
const char *const waveMotion = "wave";

constexpr double waveStep = 0.1;        // seconds from one letter's rise to that of the next
constexpr double leastPause = 1 / 60.0; // between runs: endless ones that take no time must not hold up the app

void tell(std::function<void()> listener) // a copy: the listener may ask for the next effect
{
    if (listener)
        listener();
}

} // namespace

void LetterEffects::playTypingAnimation(const Run &run)
{
    buildLabels();
    for (plat::Label *label : *m_labels) {
        // The list holds QPointers, so a label that has been deleted reads as null.
        if (label)
            label->setHidden(true);
    }
    // The step keeps its own copy of the list, so a later setLabels() does not change what it
    // shows. The last step number equals the size, for which value() gives null.
    playTypingSteps(run, int(m_labels->size()), [labels = *m_labels](int step) {
        if (plat::Label *label = labels.value(step))
            label->setHidden(false);
    });
}

void LetterEffects::stopTypingAnimation()
{
    m_nStep = 0;
    m_calls.cancel(typingCall);
}

void LetterEffects::playWaveAnimation(const Run &run, int waveHeight, bool reverse)
{
    m_run = run;
    m_nWaveHeight = waveHeight;
    m_bReverse = reverse;
    buildLabels();
    start(Effect::Wave);
}

void LetterEffects::stopWaveAnimation()
{
    for (plat::Label *label : m_labels.value_or(Labels())) {
        if (label)
            label->stop(waveMotion);
    }
}

void LetterEffects::playTypingSteps(const Run &run, int count, std::function<void(int)> step)
{
    m_run = run;
    m_step = std::move(step);
    m_nStepCount = count;
    m_nStep = 0;
    start(Effect::Typing);
}

void LetterEffects::setLabels(std::optional<Labels> labels)
{
    // The old labels must be stopped while the list still holds them.
    stopWaveAnimation();
    m_labels = std::move(labels);
}

// The runs

void LetterEffects::buildLabels()
{
    if (!m_labels)
        m_labels = m_buildLabels();
}

void LetterEffects::start(Effect effect)
{
    // The delay loses its fraction: 1.8 waits as 1, and 0.7 as 0. The call is scheduled before the
    // listener is told, so a listener that stops typing cancels it.
    runAfter(effect, std::trunc(m_run.delayTime));
    tell(m_run.animationWillStart);
}

void LetterEffects::runAfter(Effect effect, double wait)
{
    if (effect == Effect::Typing)
        m_calls.after(
            wait, [this] { actTypingAnimation(); }, typingCall);
    else
        m_calls.after(wait, [this] { actWaveAnimation(false); });
}

void LetterEffects::actTypingAnimation()
{
    m_step(m_nStep);
    if (m_nStep++ < m_nStepCount) {
        runAfter(Effect::Typing, m_run.speed);
        return;
    }
    // This must come before endRun(): it cancels calls by the typing name, and would cancel the
    // next run too. It also sets the step back to 0 for that run.
    stopTypingAnimation();
    endRun(Effect::Typing);
}

void LetterEffects::actWaveAnimation(bool isReturn)
{
    Labels labels = m_labels.value_or(Labels());
    labels.removeAll(nullptr);
    // Without labels no animation could report the end, so the run ends here.
    if (labels.isEmpty()) {
        endRun(Effect::Wave);
        return;
    }
    if (isReturn)
        std::ranges::reverse(labels);
    for (qsizetype i = 0; i < labels.size(); ++i) {
        plat::Animation rise;
        rise.key = plat::Key::PositionY;
        rise.to = labels[i]->frame().top() - m_nWaveHeight;
        rise.duration = m_run.speed;
        rise.delay = waveStep * double(i);
        rise.reverses = true;
        rise.curve = plat::Curve::Ease;
        if (i == labels.size() - 1) {
            // Only the last label leads on, since it starts latest and all rise for the same time.
            rise.onEnd = [this, returns = m_bReverse && !isReturn] {
                if (returns)
                    actWaveAnimation(true);
                else
                    endRun(Effect::Wave);
            };
        }
        labels[i]->animate(waveMotion, std::move(rise));
    }
}

// A further run of typing hides nothing: the text stays complete.
void LetterEffects::endRun(Effect effect)
{
    // A count of 3 goes to 2, then 1, and stops after the third run. A count of 0 or less never
    // gets to 1, so the runs go on without end.
    if (m_run.runCount == 1) {
        tell(m_run.animationWillStop);
        return;
    }
    if (m_run.runCount > 1)
        --m_run.runCount;
    runAfter(effect, std::max(std::trunc(m_run.delayTime), leastPause));
}
