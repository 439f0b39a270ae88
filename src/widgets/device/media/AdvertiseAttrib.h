#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of an ad: its kind, its unit, and whom it is meant for.
class AdvertiseAttrib : public LookAttrib
{
    STORED_CLASS(AdvertiseAttrib, LookAttrib)
public:
    enum BannerType { Banner, Interstitial, Rewarded };

    void serialize(CArchiveX &archive) override;

    int bannerType() const { return m_nBannerType; }
    const QString &keyword() const { return m_strKeyword; } // with "," between
    const QString &contentURL() const { return m_strContentURL; }
    bool targetChildren() const { return m_bTargetChildren; }
    const QString &adUnitId_iOS() const { return m_strAdUnitId_iOS; }
    int GDPR() const { return m_nGDPR; }                     // 1: the user is under the age of consent
    int contentsFilter() const { return m_nContentsFilter; } // 0 to 3, as plat::Ads::Rating
    int COPPA() const { return m_nCOPPA; }                   // 1: directed at children, 2: not

private:
    int m_nBannerType = Banner;
    QString m_strKeyword;
    QString m_strContentURL;
    bool m_bTargetChildren = false;
    QString m_strAdUnitId_iOS;
    int m_nGDPR = 0;
    int m_nContentsFilter = 0;
    int m_nCOPPA = 0;
};
