#pragma once

#include <QString>

#include <functional>
#include <memory>

namespace plat {
struct Sounds;
struct Speech;
} // namespace plat

class SpeechRecognizeDelegate
{
public:
    virtual void sendDecibel(double level) = 0;
    virtual void responseToRecognizingData(const QString &text) = 0; // the text so far
    virtual void responseToFinalData(const QString &text) = 0;

protected:
    ~SpeechRecognizeDelegate() = default;
};

// Turns the speech of the microphone or of a sound file into text for one widget. A text of the microphone is final when
// it comes a second time, unless it was the final text before, also that of an earlier start.
class SpeechRecognize
{
public:
    SpeechRecognize();
    ~SpeechRecognize();

    // False: nothing here can listen.
    [[nodiscard]] bool startRecognize();
    [[nodiscard]] bool audioRecongize(const QString &file);
    void stopRecognize(); // closes the microphone; a final text still comes, "" if nothing new was said
    void cancel();        // nothing more is told

    SpeechRecognizeDelegate *delegate = nullptr;
    QString languageCode; // empty: that of the device

private:
    bool hear(const QString &file, const std::function<void(const QString &text, bool last)> &heard);
    void takeLiveText(const QString &text, bool last);

    std::unique_ptr<plat::Speech> m_pRecognizer;
    std::unique_ptr<plat::Sounds> m_pMicrophone; // for the level
    bool m_bListening = false;
    QString m_strPartialText; // both texts: as last told
    QString m_strFinalText;
};
