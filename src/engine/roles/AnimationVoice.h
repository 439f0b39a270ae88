#pragma once

#include <QByteArray>
#include <QString>

// What a sound animation asks of the voice widget that it has as its target.
class AnimationVoice
{
public:
    struct Source
    {
        bool bIsAudioMemory = false; // reads the text of another widget aloud, in place of a recording
        QString selectAtomName = ""; // variable name of the widget that is read aloud
        QByteArray wavData{};        // the recording that the page carries
        bool isChangedPathByScript = false;
        QString voiceFilePath = ""; // of the recording that a script has chosen; the widget has checked the path
    };

    virtual ~AnimationVoice() = default;

    virtual Source voiceSource() const = 0;
};
