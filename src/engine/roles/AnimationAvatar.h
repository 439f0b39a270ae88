#pragma once

#include <QString>

// What an animation asks of an avatar that it has as its target.
class AnimationAvatar
{
public:
    virtual ~AnimationAvatar() = default;

    virtual void setAvatarGIF(const QString &name) = 0; // the avatar's picture while the animation runs
};
