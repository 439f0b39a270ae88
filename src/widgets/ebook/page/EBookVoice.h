#pragma once

#include "engine/roles/AnimationVoice.h"
#include "engine/widget/ScriptMember.h"
#include "widgets/ebook/base/EBookTouch.h"

// A recording on a page, shown as an icon. Buttons and animations play it.
class EBookVoice : public EBookTouch, public AnimationVoice
{
    STORED_CLASS(EBookVoice, EBookTouch)
public:
    EBookVoice();
    ~EBookVoice() override;
    void initControl() override;
    void stopSounds() override;
    bool actionAtomExecute(CAtom *sender) override;
    void drawItem() override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    Source voiceSource() const override;

    void voice(); // plays the recording of the record from its start, whatever file a script has named

private:
    void playbackEnded();
    ScriptResult set_ItemtProperty(int id, const CVarArrayX &args, const VariantX &value);

    static const ScriptMember<EBookVoice> s_members[];
    std::unique_ptr<plat::Sound> m_avPlayer;
};
