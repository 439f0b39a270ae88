#include "engine/animation/effects/LetterEffects.h"

#include "platform/controls/Spinner.h"
#include "platform/core/Clock.h"

#include <cmath>

namespace {

const char *const typingCall = "typing";
const char *const waveMotion = "wave";

constexpr double buildDelay = 0.1; // seconds, like the next three
constexpr double leastCoverTime = 0.5;
constexpr double waveStep = 0.1;        // from one letter's rise to that of the next
constexpr double leastPause = 1 / 60.0; // between runs: endless ones that take no time must not hold up the app

void tell(std::function<void()> listener) // a copy: the listener may ask for the next effect
{
    if (listener)
        listener();
}

} // namespace

void LetterEffects::playTypingAnimation(const Run &run)
{
    m_run = run;
    if (m_labels)
        startTyping();
    else
        requestLabels(Effect::Typing);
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
    if (m_labels)
        start(Effect::Wave, 0);
    else
        requestLabels(Effect::Wave);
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
    start(Effect::Typing, 0);
}

void LetterEffects::setLabels(std::optional<Labels> labels)
{
    stopWaveAnimation();
    m_labels = std::move(labels);
}

// The labels

// A request that comes before they are built takes the place of the one that waits.
void LetterEffects::requestLabels(Effect effect)
{
    if (std::exchange(m_waiting, effect))
        return;
    addLoadingView();
    m_calls.after(buildDelay, [this, asked = plat::Clock::now()] { buildLabels(asked); });
}

void LetterEffects::buildLabels(double askedAt)
{
    if (!m_labels)
        m_labels = m_owner.buildLabels();
    const double coverTime = std::max(0.0, leastCoverTime - (plat::Clock::now() - askedAt));
    if (m_pCover)
        m_pCover->toFront();
    m_calls.after(coverTime, [cover = m_pCover] {
        if (cover)
            cover->remove();
    });
    if (std::exchange(m_waiting, {}) == Effect::Typing)
        startTyping();
    else
        start(Effect::Wave, coverTime);
}

void LetterEffects::addLoadingView()
{
    constexpr int coverTag = 8374783;
    plat::View *view = m_owner.view();
    if (!view)
        return;
    m_pCover = view->add(m_owner.coverArea ? m_owner.coverArea() : QRectF({0, 0}, view->bounds().size()));
    m_pCover->tag = coverTag;
    m_pCover->setBackground(m_owner.coverColour());
    m_pCover->setAlpha(0.9);
    plat::View *box = m_pCover->add(QRectF(0, 0, 100, 100));
    box->setPosition(m_pCover->bounds().center());
    box->setBackground(Qt::black);
    box->setAlpha(0.5);
    box->setCorner(8);
    auto *spinner = m_pCover->add<plat::Spinner>(true);
    spinner->setPosition(m_pCover->bounds().center());
    spinner->setColour(Qt::white);
    spinner->start();
}

// The runs

void LetterEffects::startTyping()
{
    for (plat::Label *label : *m_labels) {
        if (label)
            label->setHidden(true);
    }
    playTypingSteps(m_run, int(m_labels->size()), [labels = *m_labels](int step) {
        if (plat::Label *label = labels.value(step))
            label->setHidden(false);
    });
}

void LetterEffects::start(Effect effect, double wait)
{
    runAfter(effect, wait + std::trunc(m_run.delayTime));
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
    stopTypingAnimation();
    endRun(Effect::Typing);
}

void LetterEffects::actWaveAnimation(bool isReturn)
{
    Labels labels = m_labels.value_or(Labels());
    labels.removeAll(nullptr);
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
    if (m_run.runCount == 1) {
        tell(m_run.animationWillStop);
        return;
    }
    if (m_run.runCount > 1)
        --m_run.runCount;
    runAfter(effect, std::max(std::trunc(m_run.delayTime), leastPause));
}
