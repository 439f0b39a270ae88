#pragma once

#include "engine/animation/effects/LetterEffects.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"
#include "foundation/graphics/Draw.h"
#include "foundation/graphics/Font.h"

class SquareAttrib;

// What all shapes do: draw themselves with the form's pen and brush, show a text or a number, and answer a touch.
// Animations may type the text or send a wave through it; from then on labels show it, and the title is empty.
class Shape : public Look, public TextEffects
{
    STORED_CLASS(Shape, Look)
public:
    Shape();
    void initControl() override;
    void drawItem() override;
    void refreshControl() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    void playTypingAnimation(const Run &run) override;
    void stopTypingAnimation() override { m_effects.stopTypingAnimation(); }
    void playWaveAnimation(const Run &run, int waveHeight, bool reverse) override;
    void stopWaveAnimation() override { m_effects.stopWaveAnimation(); }

    QString getDisplayValue() const; // the title; a number in its format

protected:
    virtual void drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const = 0;
    virtual Font textFont(const Font &font) const { return font; }
    virtual bool lacksMember(int /*id*/) const { return false; } // a property that this kind of shape does not have

private:
    void draw(QPainter &painter, const QRectF &rect) const;
    QColor brushColour() const;
    LetterEffects::Labels makeWaveAnimationTextView();
    bool serves(int number) const; // a short number or an id

    static const ScriptMember<Shape> s_members[];
    static const ScriptAction<Shape> s_actions[];
    LetterEffects m_effects;
    QPointer<plat::View> m_pLetters; // in the control; holds the labels
};
