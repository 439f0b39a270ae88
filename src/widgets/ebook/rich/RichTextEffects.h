#pragma once

#include "engine/animation/effects/LetterEffects.h"

class CAtom;
class RichTextView;

// Types the text of a RichTextView, or sends a wave through it. A text widget or a figure derives from it, and calls
// setStage() whenever it has built its text view.
class RichTextEffects : public TextEffects
{
public:
    RichTextEffects();

    void playTypingAnimation(const Run &run) override;
    void stopTypingAnimation() override { m_effects.stopTypingAnimation(); }
    void playWaveAnimation(const Run &run, int waveHeight, bool reverse) override;
    void stopWaveAnimation() override { m_effects.stopWaveAnimation(); }

protected:
    struct Stage
    {
        CAtom *atom = nullptr;           // outlives this object; it gets the taps on the letters of a wave
        QPointer<RichTextView> textView; // may be none. A wave hides it, and puts its letters into the same parent
        QRectF rtfRect;                  // the room for the text in the parent of the text view
        int verticalAlign = 0;
    };

    // `labels`: they show the text in place of the text view, and the effects move them.
    void setStage(const Stage &stage, std::optional<LetterEffects::Labels> labels = {});

private:
    LetterEffects::Labels makeWaveAnimationTextView();

    Stage m_stage;
    LetterEffects m_effects;
};
