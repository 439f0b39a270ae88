#pragma once

#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "widgets/ebook/base/EBookSoundManager.h"

// The base of the widgets on book pages, with the player of their voices.
class EBookTouch : public Touch
{
    STORED_CLASS(EBookTouch, Touch)
public:
    void serialize(CArchiveX &archive) override;
    void stopSounds() override;
    void stopAllSounds() override { stopSounds(); }

    virtual void initDrawItem() {}         // builds anew what it shows
    virtual void audioPlayerDidFinish() {} // as the player's `executeAtom`: a recording has reached its end
    // For a widget that is made in code: it fills this view, which stays the caller's.
    void setWithIsRunTime(plat::View *view);
    EBookSoundManager &soundManager() { return m_soundManager; }

    // For the tables of subclasses
    ScriptResult set_Hidden(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_Emphasis(int id, const CVarArrayX &args, VariantX &value); // PlayEmphasis, StopEmphasis

protected:
    virtual QString runTimeName() const; // the variable name of a widget made in code: "Runtime_" and its class
    // Silences the other widgets, then starts the voice, or stops the recording that sounds. With the button of a
    // course, the end of the voice ends that step.
    void playStopSound(int number, const QString &ownText = {}, CAtom *courseButton = nullptr);
    bool isInBook() const;
    bool isUnder(const plat::Fingers &touches) const; // whether a finger is where the widget shows
    void tellEvent(int eventId);                      // the handler and the steps after it; nothing can cancel it

private:
    InputScndAttrib m_unusedRecord; // only read: name and flags are those of the widget's own record
    EBookSoundManager m_soundManager;
};
