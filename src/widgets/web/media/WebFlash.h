#pragma once

#include "widgets/web/WebAtom.h"

// Plays a film or a sound, from the app's files or from the web.
class WebFlash : public WebAtom
{
    STORED_CLASS(WebFlash, WebAtom)
public:
    void setRunmode() override; // loads the medium, each time anew
    void initControl() override;
    void removeControl() override;
    void stopSounds() override;
    void stopAllSounds() override;
    bool actionAtomExecute(CAtom *sender) override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    bool isMediaPlayer() const override { return true; }

private:
    void loadMedia();
    void playbackEnded();
    QString filePath() const;

    ScriptResult get_MediaProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_FilePath(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_Position(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_MediaAction(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<WebFlash> s_members[];
    static const ScriptAction<WebFlash> s_actions[];
};
