/*
 * The class has no fields for its state: the player is the widget's control, and the path and the
 * flags stand in the record. Methods fetch both when they need them and must expect either to be
 * missing.
 */
#pragma once

#include "engine/widget/ScriptMember.h"
#include "widgets/ebook/base/EBookTouch.h"

class MediaPlayback;

// Plays a film or a sound on a book page, or in a multimedia field.
class EBookMedia : public EBookTouch
{
    STORED_CLASS(EBookMedia, EBookTouch)
public:
    void setRunmode() override;
    void initControl() override;
    void stopSounds() override;
    bool actionAtomExecute(CAtom *sender) override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    void initDrawItem() override;

private:
    MediaPlayback *player() const; // nullptr: it does not run yet
    // Needs the record, the app's settings and a player, and does nothing if one of them is
    // missing.
    void loadMedia();
    // Raises the script event before it reports the action as complete.
    void moviePlayerDidFinish();
    ScriptResult get_MediaProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_MediaProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_Play(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Pause(const CVarArrayX &args, VariantX &value);

    // The three script calls above search these tables, so a new property or action needs a row
    // here.
    static const ScriptMember<EBookMedia> s_members[];
    static const ScriptAction<EBookMedia> s_actions[];
};
