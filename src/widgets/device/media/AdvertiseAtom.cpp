/*
 * Requests ads from the platform's ad service and turns their outcomes into events for the form's
 * script. setRunmode first writes the record's audience settings into the service's configuration,
 * then initControl chooses what to request by banner type. Requests go through load, which
 * replaces m_pAd, and the calling method then sets its callbacks on the new object. A full-screen
 * ad waits in m_pAd until showAdvertise finds it ready, and its dismissal leads to the next
 * request. closeAtom drops the ad and the pending calls.
 */
#include "widgets/device/media/AdvertiseAtom.h"

#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/ImageView.h"
#include "platform/io/Bundle.h"
#include "widgets/device/media/AdvertiseAttrib.h"

namespace {

// "Ad cancelled": the message of the failure event when a rewarded ad is closed before the reward
// was earned.
const QString adCancelled = QStringLiteral("광고취소");

// A reference into the service, not a copy, so settings made for one widget remain in place for
// later loads.
plat::Ads::Configuration &configuration()
{
    return plat::service<plat::Ads>().configuration;
}

} // namespace

// The audience settings must be in place before initControl, which may request an ad at once.
void AdvertiseAtom::setRunmode()
{
    initTargetting();
    initControl();
}

void AdvertiseAtom::initControl()
{
    if (!record())
        return;
    const int type = record()->bannerType();
    if (type == AdvertiseAttrib::Banner) {
        if (!isControlHidden())
            drawItem();
    } else if (type == AdvertiseAttrib::Interstitial || type == AdvertiseAttrib::Rewarded) {
        if (record()->isHidden())
            drawItem();
        else
            initFullScreen();
    }
}

// A failure may arrive before the form has started, and is then kept in m_strEarlyFailure. The
// flag is set first, so that the repeated call raises the event instead of storing the message
// again. A null string means that no failure is waiting.
bool AdvertiseAtom::directExecute()
{
    m_bFormStarted = true;
    if (const QString message = std::exchange(m_strEarlyFailure, {}); !message.isNull())
        m_calls.after(0, [this, message] { doProcessMangerForAdmobFailed(message); });
    return false;
}

void AdvertiseAtom::closeAtom()
{
    m_calls.cancelAll();
    m_pAd.reset();
}

// The hidden flag is tested first: a hidden full-screen ad is requested but not shown, and for a
// hidden banner initFullScreen does nothing. A visible banner is requested anew, while a visible
// full-screen ad is presented if it is ready.
void AdvertiseAtom::drawItem()
{
    Look::drawItem();
    const AdvertiseAttrib *attrib = record();
    if (!attrib)
        return;
    configuration().testDevices = QStringList{plat::Bundle::property("device.adTestDevice").toString()};
    VxLog::debug(QStringLiteral("Advertise:AdUnitId_iOS (%1): ").arg(attrib->bannerType()) + attrib->adUnitId_iOS());
    if (attrib->isHidden())
        initFullScreen();
    else if (attrib->bannerType() == AdvertiseAttrib::Banner)
        initBanner();
    else
        showAdvertise();
}

const ScriptMember<AdvertiseAtom> AdvertiseAtom::s_members[] = {
    // short number, id, read, write
    {1, MemberId::Hidden, &AdvertiseAtom::get_GdiProperty, &AdvertiseAtom::set_GdiProperty},
};

ScriptResult AdvertiseAtom::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult AdvertiseAtom::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult AdvertiseAtom::set_GdiProperty(int id, const CVarArrayX &, const VariantX &value)
{
    if (!record())
        return ScriptResult::NoRecord;
    if (id != MemberId::Hidden)
        return ScriptResult::NotServed;
    // The flag is stored, and either value then presents a full-screen ad that is ready. For a
    // banner showAdvertise does nothing.
    m_pAttrib->setHidden(value.toBool());
    showAdvertise();
    return ScriptResult::Done;
}

const AdvertiseAttrib *AdvertiseAtom::record() const
{
    return getAttrib<AdvertiseAttrib>();
}

// Values outside the tested ones leave the service's configuration as it was. COPPA 1 sets
// childDirected to true, 2 sets it to false, and 0 does not touch it.
void AdvertiseAtom::initTargetting() const
{
    const AdvertiseAttrib *attrib = record();
    if (!attrib)
        return;
    if (attrib->GDPR() == 1)
        configuration().underAge = true;
    // The range is tested before the cast, so that a number from the file cannot become a rating
    // that the enum lacks.
    if (attrib->contentsFilter() >= plat::Ads::General && attrib->contentsFilter() <= plat::Ads::Mature)
        configuration().rating = plat::Ads::Rating(attrib->contentsFilter());
    if (attrib->COPPA() == 1 || attrib->COPPA() == 2)
        configuration().childDirected = attrib->COPPA() == 1;
}

// Needs a record, which the callers check beforehand. The new ad has no callbacks yet, so the
// caller must set them right after this.
void AdvertiseAtom::load(plat::Ads::Kind kind)
{
    const AdvertiseAttrib &attrib = *record();
    // Comes after initTargetting and so outweighs it: with COPPA 2 and targetChildren set,
    // childDirected ends up true.
    if (attrib.targetChildren())
        configuration().childDirected = true;
    // Splitting an empty text would give a list with one empty keyword, hence the test. "a,b"
    // gives the two keywords a and b.
    m_pAd = plat::service<plat::Ads>().load(
        {.kind = kind,
         .unit = attrib.adUnitId_iOS(),
         .size = getRectangle().getRect().size().toSize(),
         .keywords = attrib.keyword().isEmpty() ? QStringList() : attrib.keyword().split(u','),
         .contentAddress = attrib.contentURL()});
}

void AdvertiseAtom::initBanner()
{
    auto *banner = makeControl<plat::ImageView>();
    if (!banner)
        return;
    banner->setFrame(banner->frame().translated(0, -3));
    banner->setMode(plat::ImageView::Fit);
    load(plat::Ads::Banner);
    m_pAd->onLoaded = [this] {
        VxLog::debug("adViewDidReceiveAd");
        // The view is looked up again when the ad arrives, since the control may be gone by then.
        if (auto *view = control<plat::ImageView>())
            view->setPicture(m_pAd->picture());
    };
    m_pAd->onFailed = [this](const QString &error) {
        VxLog::info("adView:didFailToReceiveAdWithError");
        doProcessMangerForAdmobFailed(error);
    };
}

void AdvertiseAtom::initFullScreen()
{
    if (record()->bannerType() == AdvertiseAttrib::Interstitial)
        initInterstitial();
    else if (record()->bannerType() == AdvertiseAttrib::Rewarded)
        initReward();
}

void AdvertiseAtom::initInterstitial()
{
    load(plat::Ads::Interstitial);
    m_pAd->onLoaded = [] { VxLog::debug("interstitialDidReceiveAd"); };
    m_pAd->onFailed = [this](const QString &error) {
        VxLog::info("interstitial:didFailToReceiveAdWithError: " + error);
        doProcessMangerForAdmobFailed(error);
    };
    m_pAd->onPresented = [] { VxLog::debug("interstitialWillPresentScreen"); };
    // The event can run a script that closes the form. closeAtom then clears m_pAd, and the test
    // keeps a closed widget from requesting another ad.
    m_pAd->onDismissed = [this] {
        VxLog::debug("interstitialDidDismissScreen");
        doProcessMangerForAdmobSucessed();
        if (m_pAd)
            initInterstitial();
    };
}

void AdvertiseAtom::initReward()
{
    load(plat::Ads::Rewarded);
    m_pAd->onLoaded = [] { VxLog::debug("succeeded reward load"); };
    // A rewarded ad that fails to load is just logged. The script's failure event comes from a
    // dismissal without reward.
    m_pAd->onFailed = [](const QString &error) { VxLog::info("failed reward load: " + error); };
    m_pAd->onPresented = [] { VxLog::debug("rewardedAdDidPresent:"); };
    // Earning the reward merely sets a flag. The script hears of it on dismissal, where the
    // exchange also resets the flag for the next ad.
    m_pAd->onReward = [this] {
        VxLog::debug("rewardedAd:userDidEarnReward:");
        m_rewardPlayComplete = true;
    };
    m_pAd->onDismissed = [this] {
        VxLog::debug("rewardedAdDidDismiss:");
        initReward();
        if (std::exchange(m_rewardPlayComplete, false))
            doProcessMangerForAdmobSucessed();
        else
            doProcessMangerForAdmobFailed(adCancelled);
    };
}

// Does nothing when no ad is ready or there is no screen. The request is not queued, so the ad
// will not pop up later by itself.
void AdvertiseAtom::showAdvertise()
{
    if (record()->bannerType() != AdvertiseAttrib::Banner && m_pAd && m_pAd->isReady() && screen())
        m_pAd->present(*screen());
}

void AdvertiseAtom::doProcessMangerForAdmobSucessed()
{
    raiseNestedEvent(WidgetEvent::AdLoaded);
}

// Before the start the message is stored for directExecute, and a second early failure replaces
// the first.
void AdvertiseAtom::doProcessMangerForAdmobFailed(const QString &message)
{
    if (m_bFormStarted || isScrollBinded()) // the copies in rows are not told of the start
        raiseNestedEvent(WidgetEvent::AdFailed, CVarArrayX::arguments({message}));
    else
        m_strEarlyFailure = message;
}
