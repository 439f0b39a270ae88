#include "engine/animation/AnimationKinds.h"

#include "engine/animation/AnimationBase.h"
#include "engine/animation/AtomExecuteAnimation.h"
#include "engine/animation/AtomExecuteAnimationAttrib.h"
#include "engine/animation/CustomPathAnimationAttrib.h"
#include "engine/animation/FadeInOutAnimationAttrib.h"
#include "engine/animation/FlipAnimationAttrib.h"
#include "engine/animation/FlyAnimationAttrib.h"
#include "engine/animation/MetronomeAnimationAttrib.h"
#include "engine/animation/RectangleAnimationAttrib.h"
#include "engine/animation/RotateAnimationAttrib.h"
#include "engine/animation/ShakeAnimationAttrib.h"
#include "engine/animation/SizeAnimationAttrib.h"
#include "engine/animation/SoundAnimation.h"
#include "engine/animation/SoundTTSAnimation.h"
#include "engine/animation/SoundTTSAnimationAttrib.h"
#include "engine/animation/SpreadAnimationAttrib.h"
#include "engine/animation/StraightPathAnimationAttrib.h"
#include "engine/animation/TextWaveAnimationAttrib.h"

namespace {

template <class Animation, class Record> std::shared_ptr<AnimationBase> make()
{
    return std::make_shared<Animation>(std::make_shared<Record>());
}

struct Kind
{
    AnimationKind kind;
    std::shared_ptr<AnimationBase> (*make)();
};

// TODO: the classes of motion. Until they exist every kind is read, and nothing moves.
constexpr Kind kinds[] = {
    {AnimationKind::Diamond, make<AnimationBase, AnimationBaseAttrib>},
    {AnimationKind::Flicker, make<AnimationBase, AnimationBaseAttrib>},
    {AnimationKind::Fly, make<AnimationBase, FlyAnimationAttrib>},
    {AnimationKind::Rectangle, make<AnimationBase, RectangleAnimationAttrib>},
    {AnimationKind::Size, make<AnimationBase, SizeAnimationAttrib>},
    {AnimationKind::Rotate, make<AnimationBase, RotateAnimationAttrib>},
    {AnimationKind::TextWave, make<AnimationBase, TextWaveAnimationAttrib>},
    {AnimationKind::TextRotate, make<AnimationBase, AnimationBaseAttrib>},
    {AnimationKind::TextTyping, make<AnimationBase, AnimationBaseAttrib>},
    {AnimationKind::Spread, make<AnimationBase, SpreadAnimationAttrib>},
    {AnimationKind::Flip, make<AnimationBase, FlipAnimationAttrib>},
    {AnimationKind::Appear, make<AnimationBase, FadeInOutAnimationAttrib>},
    {AnimationKind::Disappear, make<AnimationBase, FadeInOutAnimationAttrib>},
    {AnimationKind::Metronome, make<AnimationBase, MetronomeAnimationAttrib>},
    {AnimationKind::AtomExecute, make<AtomExecuteAnimation, AtomExecuteAnimationAttrib>},
    {AnimationKind::StraightPath, make<AnimationBase, StraightPathAnimationAttrib>},
    {AnimationKind::CustomPath, make<AnimationBase, CustomPathAnimationAttrib>},
    {AnimationKind::Sound, make<SoundAnimation, AnimationBaseAttrib>},
    {AnimationKind::SoundTTS, make<SoundTTSAnimation, SoundTTSAnimationAttrib>},
};

constexpr Kind emphasisKinds[] = {
    {AnimationKind::Flicker, make<AnimationBase, AnimationBaseAttrib>},
    {AnimationKind::Size, make<AnimationBase, SizeAnimationAttrib>},
    {AnimationKind::Rotate, make<AnimationBase, RotateAnimationAttrib>},
    {AnimationKind::Shake, make<AnimationBase, ShakeAnimationAttrib>},
    {AnimationKind::Uprise, make<AnimationBase, AnimationBaseAttrib>},
};

template <size_t Count> std::shared_ptr<AnimationBase> makeFrom(const Kind (&table)[Count], int number)
{
    for (const Kind &kind : table) {
        if (int(kind.kind) == number)
            return kind.make();
    }
    return nullptr;
}

} // namespace

std::shared_ptr<AnimationBase> makeAnimation(int subType)
{
    return makeFrom(kinds, subType);
}

std::shared_ptr<AnimationBase> makeEmphasisAnimation(int emphasisType)
{
    return makeFrom(emphasisKinds, emphasisType);
}
