#pragma once

// A widget that may show a moving picture: the pictures of a book page and the avatar.
class AnimatedPicture
{
public:
    virtual ~AnimatedPicture() = default;

    virtual void stopGifAfterFade() = 0; // a fade has ended and left the widget shown
    virtual void stopVoices() {} // another widget begins to sound: unlike after stopSounds(), the picture plays on
};
