/*
 * Turns a kind number into a new animation joined to a fresh settings record of the matching type.
 * Two tables pair numbers with factory functions, one for the animations stored with a form and
 * one for a widget's own effect, and makeFrom() searches the table that its caller passes. The
 * record holds defaults until the caller fills it.
 */
#include "engine/animation/AnimationKinds.h"

#include "engine/animation/AnimationBase.h"
#include "engine/animation/AtomExecuteAnimation.h"
#include "engine/animation/AtomExecuteAnimationAttrib.h"
#include "engine/animation/effects/DiamondAnimation.h"
#include "engine/animation/effects/FadeInOutAnimation.h"
#include "engine/animation/effects/FlickerAnimation.h"
#include "engine/animation/effects/RectangleAnimation.h"
#include "engine/animation/effects/SpreadAnimation.h"
#include "engine/animation/effects/TextRotateAnimation.h"
#include "engine/animation/effects/TextTypingAnimation.h"
#include "engine/animation/effects/TextWaveAnimation.h"
#include "engine/animation/motion/CustomPathAnimation.h"
#include "engine/animation/motion/FlipAnimation.h"
#include "engine/animation/motion/FlyAnimation.h"
#include "engine/animation/motion/MetronomeAnimation.h"
#include "engine/animation/motion/RotateAnimation.h"
#include "engine/animation/motion/ShakeAnimation.h"
#include "engine/animation/motion/SizeAnimation.h"
#include "engine/animation/motion/StraightPathAnimation.h"
#include "engine/animation/motion/UpriseAnimation.h"
#include "engine/animation/sound/SoundAnimation.h"
#include "engine/animation/sound/SoundTTSAnimation.h"
#include "engine/animation/sound/SoundTTSAnimationAttrib.h"

namespace {

// Each instantiation is a plain function with the same signature whatever its types, so its
// address fits into Kind. The animation's constructor has to accept a shared pointer to the record
// type.
template <class Animation, class Record> std::shared_ptr<AnimationBase> make()
{
    return std::make_shared<Animation>(std::make_shared<Record>());
}

struct Kind
{
    AnimationKind kind;
    // A plain function pointer, which lets the tables be constexpr; std::function would not.
    std::shared_ptr<AnimationBase> (*make)();
};

// The record type must suit the data in the file, since its serialize() determines how many fields
// are read. Appear and Disappear build the same class with the same record, and differ later by
// the type numbers that the manager writes into it.
constexpr Kind kinds[] = {
    {AnimationKind::Diamond, make<DiamondAnimation, AnimationBaseAttrib>},
    {AnimationKind::Flicker, make<FlickerAnimation, AnimationBaseAttrib>},
    {AnimationKind::Fly, make<FlyAnimation, FlyAnimationAttrib>},
    {AnimationKind::Rectangle, make<RectangleAnimation, RectangleAnimationAttrib>},
    {AnimationKind::Size, make<SizeAnimation, SizeAnimationAttrib>},
    {AnimationKind::Rotate, make<RotateAnimation, RotateAnimationAttrib>},
    {AnimationKind::TextWave, make<TextWaveAnimation, TextWaveAnimationAttrib>},
    {AnimationKind::TextRotate, make<TextRotateAnimation, AnimationBaseAttrib>},
    {AnimationKind::TextTyping, make<TextTypingAnimation, AnimationBaseAttrib>},
    {AnimationKind::Spread, make<SpreadAnimation, SpreadAnimationAttrib>},
    {AnimationKind::Flip, make<FlipAnimation, FlipAnimationAttrib>},
    {AnimationKind::Appear, make<FadeInOutAnimation, FadeInOutAnimationAttrib>},
    {AnimationKind::Disappear, make<FadeInOutAnimation, FadeInOutAnimationAttrib>},
    {AnimationKind::Metronome, make<MetronomeAnimation, MetronomeAnimationAttrib>},
    {AnimationKind::AtomExecute, make<AtomExecuteAnimation, AtomExecuteAnimationAttrib>},
    {AnimationKind::StraightPath, make<StraightPathAnimation, StraightPathAnimationAttrib>},
    {AnimationKind::CustomPath, make<CustomPathAnimation, CustomPathAnimationAttrib>},
    {AnimationKind::Sound, make<SoundAnimation, AnimationBaseAttrib>},
    {AnimationKind::SoundTTS, make<SoundTTSAnimation, SoundTTSAnimationAttrib>},
};

// The numbers mean the same as above: 4 is Size in both tables. But 13 is found just here, and 2
// just there.
constexpr Kind emphasisKinds[] = {
    {AnimationKind::Flicker, make<FlickerAnimation, AnimationBaseAttrib>},
    {AnimationKind::Size, make<SizeAnimation, SizeAnimationAttrib>},
    {AnimationKind::Rotate, make<RotateAnimation, RotateAnimationAttrib>},
    {AnimationKind::Shake, make<ShakeAnimation, ShakeAnimationAttrib>},
    {AnimationKind::Uprise, make<UpriseAnimation, AnimationBaseAttrib>},
};

// The array size is deduced, so a new row needs no change here.
template <size_t Count> std::shared_ptr<AnimationBase> makeFrom(const Kind (&table)[Count], int number)
{
    for (const Kind &kind : table) {
        if (int(kind.kind) == number)
            return kind.make();
    }
    // Callers must check for this: AnimationManager::serialize() gives up reading when it gets
    // nullptr.
    return nullptr;
}

} // namespace

// The result has no manager, form or type numbers yet; AnimationManager::serialize() sets them
// before it reads the record.
std::shared_ptr<AnimationBase> makeAnimation(int subType)
{
    return makeFrom(kinds, subType);
}

std::shared_ptr<AnimationBase> makeEmphasisAnimation(int emphasisType)
{
    return makeFrom(emphasisKinds, emphasisType);
}
