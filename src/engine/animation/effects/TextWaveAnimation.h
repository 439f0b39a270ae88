/*
 * Starts and stops the wave on the widget that holds the text. The height comes from the wave's
 * own record, while the reverse flag is read through the base record.
 */
#pragma once

#include "engine/animation/effects/TextAnimation.h"
#include "engine/animation/effects/TextWaveAnimationAttrib.h"

// A wave runs through the letters of a text.
class TextWaveAnimation : public TextAnimation
{
public:
    explicit TextWaveAnimation(std::shared_ptr<TextWaveAnimationAttrib> attrib)
        : TextAnimation(std::move(attrib), "TextWave")
    {}

protected:
    void playEffect(TextEffects &text, const TextEffects::Run &run) const override
    {
        text.playWaveAnimation(run, record<TextWaveAnimationAttrib>().nWaveHeight, attrib().bReverse);
    }
    void stopEffect(TextEffects &text) const override { text.stopWaveAnimation(); }
};
