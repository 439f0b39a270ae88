#include "engine/animation/AnimationBase.h"

#include "platform/NotBuilt.h"

AnimationBase::AnimationBase(std::shared_ptr<AnimationBaseAttrib> attrib) : m_pAnimationAttrib(std::move(attrib)) {}

AnimationBase::~AnimationBase() = default;

QString AnimationBase::toString() const
{
    notBuilt("AnimationBase::toString");
    return {};
}

void AnimationBase::setAvatar()
{
    notBuilt("AnimationBase::setAvatar");
}

void AnimationBase::play()
{
    notBuilt("AnimationBase::play");
}

void AnimationBase::playTTS()
{
    notBuilt("AnimationBase::playTTS");
}

void AnimationBase::stop()
{
    notBuilt("AnimationBase::stop");
}
