/*
 * Serves ads from files in the device folder. FileAds::load() logs the request, reads "ads.json"
 * anew and gives the unit's entry to a FileAd. That one decodes the picture in a delayed call,
 * which leaves the caller time to set the callbacks after load() returns. present() shows the
 * picture on an AdScreen, whose closing leads back to onDismissed.
 */
#include "platform/services/Ads.h"

#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/core/CallLog.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>

namespace plat {

namespace {

QByteArray deviceFile(const QString &name)
{
    QFile file(Device::folder() + '/' + name);
    // Without a device folder the path would begin at the root of the file system, so that case
    // gives no bytes, like a file that can't be opened.
    return !Device::folder().isEmpty() && file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

// A picture on the whole screen, with a button that closes it.
class AdScreen : public Controller, public BackKeyTaker
{
public:
    explicit AdScreen(const QImage &picture) : m_picture(picture) {}
    std::function<void()> onClosed;

    void viewLoaded() override
    {
        view()->setBackground(Qt::black);
        view()->add<ImageView>(view()->bounds(), m_picture)->setMode(ImageView::Fit);
        const QRectF free = view()->bounds().marginsRemoved(Device::current().insets);
        auto *close = view()->add<Button>(QRectF(free.right() - 54, free.top() + 10, 44, 44), "✕");
        close->setTitleColour(Qt::white);
        close->setBackground(Qt::darkGray);
        close->setCorner(22);
        close->onTap = [this](Button &) { backKeyPressed(); };
    }
    int orientations() const override { return Device::current().landscape ? Landscape : Portrait; }
    // Serves the button and the back key. onClosed is taken out, so a second press while the
    // screen goes passes on an empty function and the closing is told once.
    void backKeyPressed() override { dismiss(false, std::exchange(onClosed, {})); }

private:
    QImage m_picture;
};

class FileAd : public Ad, public std::enable_shared_from_this<FileAd>
{
public:
    FileAd(Ads::Kind kind, const QJsonValue &entry) : m_kind(kind), m_entry(entry)
    {
        m_calls.after(0, [this] { arrive(); });
    }
    bool isReady() const override { return m_bReady; }
    QImage picture() const override { return m_picture; }
    void present(Controller &from) override;

private:
    void arrive();

    Ads::Kind m_kind;
    QJsonValue m_entry;
    QImage m_picture;
    bool m_bReady = false;
    Calls m_calls;
};

void FileAd::present(Controller &from)
{
    m_bReady = false;
    const auto screen = std::make_shared<AdScreen>(m_picture);
    // The screen may outlive the ad; once the ad is dropped, nobody is told of the closing.
    screen->onClosed = [weak = weak_from_this()] {
        if (const auto self = weak.lock()) {
            // Whoever closes early gets no reward: with "reward": 5, closing after 3 seconds
            // cancels it. Without a number there, the delay is 0.
            self->m_calls.cancel("reward");
            notify(self->onDismissed);
        }
    };
    from.present(screen, true);
    m_calls.after(0, [this] { notify(onPresented); });
    if (m_kind == Ads::Rewarded)
        m_calls.after(
            std::as_const(m_entry)["reward"].toDouble(), [this] { notify(onReward); }, "reward");
}

void FileAd::arrive()
{
    const QJsonValue &entry = m_entry;
    if (entry["picture"].isString())
        m_picture = decoded(deviceFile(entry["picture"].toString()));
    // An entry without a picture leaves it null, as does an unknown unit, whose entry is
    // undefined. Both end in onFailed, with the entry's "error" if that is a string.
    m_bReady = !m_picture.isNull();
    if (m_bReady)
        notify(onLoaded);
    else
        notify(onFailed, entry["error"].toString(Bundle::text("No Ads")));
}

class FileAds : public Ads
{
public:
    std::shared_ptr<Ad> load(const Request &request) override
    {
        CallLog::add("ad", describe(request));
        const QJsonObject units = QJsonDocument::fromJson(deviceFile("ads.json")).object();
        return std::make_shared<FileAd>(request.kind, units[request.unit]);
    }

private:
    // A banner "top" of 320 x 50 with the keyword "cars" and the rating Teen gives "top 320x50
    // keyword=cars rating=1". Settings without a value are left out, but a false one is logged, as
    // "underAge=0".
    QString describe(const Request &request) const
    {
        QStringList words{request.unit};
        if (request.kind == Banner)
            words << QString("%1x%2").arg(request.size.width()).arg(request.size.height());
        for (const QString &keyword : request.keywords)
            words << "keyword=" + keyword;
        if (!request.contentAddress.isEmpty())
            words << "content=" + request.contentAddress;
        if (configuration.rating)
            words << "rating=" + QString::number(*configuration.rating);
        if (configuration.underAge)
            words << "underAge=" + QString::number(*configuration.underAge);
        if (configuration.childDirected)
            words << "children=" + QString::number(*configuration.childDirected);
        return words.join(' ');
    }
};

} // namespace

std::unique_ptr<Ads> Ads::make()
{
    return std::make_unique<FileAds>();
}

} // namespace plat
