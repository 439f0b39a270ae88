#pragma once

#include "engine/roles/TextEffects.h"
#include "platform/controls/Label.h"
#include "platform/core/Calls.h"

#include <optional>

// Types a text or sends a wave through it, for a widget that shows each letter as a label of its own. The first request
// has the widget build the labels; later ones use them again.
class LetterEffects : public TextEffects
{
public:
    using Labels = QList<QPointer<plat::Label>>; // in reading order

    // `buildLabels` also places them. The widget holds this object as a member.
    explicit LetterEffects(std::function<Labels()> buildLabels) : m_buildLabels(std::move(buildLabels)) {}
    ~LetterEffects() override { LetterEffects::stopWaveAnimation(); }

    void playTypingAnimation(const Run &run) override;
    void stopTypingAnimation() override; // what is shown stays so
    void playWaveAnimation(const Run &run, int waveHeight, bool reverse) override;
    void stopWaveAnimation() override; // a run that waits for its delay still starts

    // Typing without labels: each run calls `step` with 0 to `count`, and ends with the last of these calls.
    void playTypingSteps(const Run &run, int count, std::function<void(int)> step);

    bool hasLabels() const { return m_labels.has_value(); }
    void setLabels(std::optional<Labels> labels); // labels that the widget has made by itself; nothing: they are gone

private:
    enum class Effect { Typing, Wave };

    void buildLabels();
    void start(Effect effect);
    void runAfter(Effect effect, double wait);
    void actTypingAnimation();
    void actWaveAnimation(bool isReturn);
    void endRun(Effect effect);

    std::function<Labels()> m_buildLabels;
    std::optional<Labels> m_labels;
    Run m_run; // its count says how many runs are left
    std::function<void(int)> m_step;
    int m_nStepCount = 0;
    int m_nStep = 0;
    int m_nWaveHeight = 0;
    bool m_bReverse = false;
    plat::Calls m_calls;
};
