#pragma once

#include "platform/core/Service.h"

#include <QImage>
#include <QStringList>

#include <functional>
#include <optional>

namespace plat {

class Controller;

// One ad, from its request on. Nothing is told inside a call, nor after its owner has dropped it.
struct Ad
{
    virtual ~Ad() = default;
    std::function<void()> onLoaded;
    std::function<void(const QString &error)> onFailed; // in place of onLoaded
    std::function<void()> onPresented, onReward, onDismissed;
    virtual bool isReady() const = 0;           // loaded, and not presented yet
    virtual QImage picture() const = 0;         // what a banner shows
    virtual void present(Controller &from) = 0; // on the whole screen, until the user closes it
};

// Ads. No network of them has a public protocol, so they come from "ads.json" in the device folder:
// {"unit": {"picture": "file beside it", "reward": seconds}, "other unit": {"error": "text"}}. All other loads fail.
struct Ads : Service
{
    enum Kind { Banner, Interstitial, Rewarded };
    enum Rating { General, Teen, ParentalGuidance, Mature };
    struct Configuration // for all requests
    {
        QStringList testDevices;
        std::optional<Rating> rating; // the highest
        std::optional<bool> underAge, childDirected;
    };
    struct Request
    {
        Kind kind = Banner;
        QString unit;
        QSize size; // of a banner
        QStringList keywords;
        QString contentAddress;
    };

    Configuration configuration;
    virtual std::shared_ptr<Ad> load(const Request &request) = 0;

    static std::unique_ptr<Ads> make();
};

} // namespace plat
