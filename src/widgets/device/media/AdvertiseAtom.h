#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"
#include "platform/services/Ads.h"

class AdvertiseAttrib;

// A banner, or a full-screen ad that is kept loaded and shows whenever a script sets the widget's property "hidden".
class AdvertiseAtom : public Look
{
    STORED_CLASS(AdvertiseAtom, Look)
public:
    void setRunmode() override;
    void initControl() override;
    bool directExecute() override;
    void closeAtom() override;
    void drawItem() override; // the widget's view never calls this, since it asks for a new ad
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult set_GdiProperty(int id, const CVarArrayX &args, const VariantX &value) override;

private:
    const AdvertiseAttrib *record() const;
    void initTargetting() const;
    void load(plat::Ads::Kind kind);
    void initBanner();
    void initFullScreen(); // of the record's kind
    void initInterstitial();
    void initReward();
    void showAdvertise();
    void doProcessMangerForAdmobSucessed();
    void doProcessMangerForAdmobFailed(const QString &message);

    static const ScriptMember<AdvertiseAtom> s_members[];
    std::shared_ptr<plat::Ad> m_pAd; // none once the form has closed
    bool m_rewardPlayComplete = false;
    bool m_bFormStarted = false;
    QString m_strEarlyFailure; // waits until the form's script runs
};
