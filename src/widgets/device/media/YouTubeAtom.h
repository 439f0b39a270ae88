#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Land.h"

namespace plat {
class WebView;
} // namespace plat

// Plays a list of videos of the video service, in the page "YouTubeVideoPlayer.html". That takes the service's player
// from the setting "device.videoPlayerScript".
class YouTubeAtom : public Land
{
    STORED_CLASS(YouTubeAtom, Land)
public:
    void initControl() override;
    void closeAtom() override;
    void stopSounds() override; // the player is gone until a script loads the list again
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    void loadHTML();
    void evaluateJavaScript(const QString &script);
    double readSeconds(const QString &call);

    ScriptResult get_VideoProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_VideoProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_VideoAction(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<YouTubeAtom> s_members[];
    static const ScriptAction<YouTubeAtom> s_actions[];
    QPointer<plat::WebView> m_webView; // belongs to the control; null where there is no web engine
};
