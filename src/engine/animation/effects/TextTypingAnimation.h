/*
 * Passes starts and stops on to the typing methods of the widget that holds the text;
 * TextAnimation finds that widget and prepares the run.
 */
#pragma once

#include "engine/animation/effects/TextAnimation.h"

// A text appears letter by letter.
class TextTypingAnimation : public TextAnimation
{
public:
    explicit TextTypingAnimation(std::shared_ptr<AnimationBaseAttrib> attrib)
        : TextAnimation(std::move(attrib), "TextTyping")
    {}

protected:
    void playEffect(TextEffects &text, const TextEffects::Run &run) const override { text.playTypingAnimation(run); }
    void stopEffect(TextEffects &text) const override { text.stopTypingAnimation(); }
};
