/*
 * Lays out an app's facts in a column: a strip of screenshots, two texts, then names with their
 * values. The page starts with no height. Once the screenshot request is through,
 * makeContentView() adds the parts at m_nYPos, which each of them moves down, then sets the final
 * height and notifies onGrown. The images arrive later, in views already in place. As the strip's
 * owner, the page also picks where its scrolling comes to rest.
 */
#include "store/tab/AppFactsPage.h"

#include "foundation/text/StringLib.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "platform/scroll/ScrollView.h"
#include "platform/touch/Tap.h"
#include "store/look/StoreLook.h"
#include "store/market/MarketManager.h"
#include "store/tab/DOZStoreScreenShotView.h"

#include <cmath>

AppFactsPage::AppFactsPage(int width, int stripWidth, const MarketManager &market, const MarketAppInfo &app)
    : View(QRectF(0, 0, width, 0)), m_appInfo(app)
{
    market.getAppScreenShot(m_load, m_appInfo);
    m_load.then([=, this, &market] { makeContentView(stripWidth, market); });
}

void AppFactsPage::makeContentView(int stripWidth, const MarketManager &market)
{
    const MarketAppInfo &app = m_appInfo;
    if (!app.arScreenShotUrl.isEmpty())
        addScreenShots(stripWidth, market);
    addSection("Outline", app.description);
    addSection("App Description", app.function);
    addHeading("Information");
    addFact("Category", app.categoryStr, true);
    addFact("Developer", app.sellerId);
    addFact("Size", app.fileSize);
    addFact("Version", app.version);
    addFact("Update Date", app.lastUpdateDay);
    addFact("Download", StringLib::insertComma(app.downloadNum));
    addFact("Platform", app.platform);
    setFrame(QRectF(0, 0, frame().width(), m_nYPos + 20));
    plat::notify(onGrown);
}

void AppFactsPage::addScreenShots(int stripWidth, const MarketManager &market)
{
    // A strip width of 300 gives images of 200 by 300, a step of 220 and a start of the texts at
    // 310.
    m_nYPos = stripWidth + 10;
    auto *strip = add<plat::ScrollView>(QRectF(0, 0, stripWidth, m_nYPos));
    const int width = 2 * stripWidth / 3;
    m_nStep = width + 20;
    const int count = int(m_appInfo.arScreenShotUrl.size());
    for (int i = 0; i < count; ++i) {
        plat::ImageView *view = StoreLook::addImage(*strip, QRectF(i * m_nStep, 0, width, stripWidth));
        view->setBackground(Qt::white);
        market.getAppScreenShotImage(m_load, m_appInfo, i, [this, i, view](const QImage &image) {
            // A null image has no width, so it fails this test like a tiny one. Both get the
            // substitute here and are left out of the full view.
            const bool isReadable = image.deviceIndependentSize().width() >= 10;
            if (isReadable)
                m_screenShotImages[i] = image;
            view->setPicture(isReadable ? image : plat::Bundle::image("store_noscreenshot"));
        });
    }
    strip->setContent(QSizeF(count * m_nStep, 0));
    strip->owner = this;
    strip->addGesture<plat::Tap>()->onChange = [this](plat::Gesture &) { onActionForScreenShot(); };
}

void AppFactsPage::addHeading(const QString &key)
{
    StoreLook::addLabel(*this, QRectF(0, m_nYPos, bounds().width(), 30), plat::Bundle::text(key), 14,
                        StoreLook::darkGrey);
    m_nYPos += 30;
}

void AppFactsPage::addSection(const QString &key, const QString &text)
{
    addHeading(key);
    const double width = bounds().width();
    // The fraction is cut off: a text ending at 132.7 puts the line at 152 and the next heading at
    // 172.
    m_nYPos =
        int(StoreLook::addParagraph(*this, QPointF(0, m_nYPos), width, text, 12, StoreLook::grey)->frame().bottom()) +
        20;
    add(QRectF(0, m_nYPos, width, 1))->setBackground(StoreLook::line);
    m_nYPos += 20;
}

void AppFactsPage::addFact(const QString &key, const QString &value, bool wraps)
{
    static constexpr int nameWidth = 100;
    StoreLook::addLabel(*this, QRectF(0, m_nYPos, nameWidth, 20), plat::Bundle::text(key), 12, StoreLook::darkGrey);
    QRectF frame(nameWidth, m_nYPos, bounds().width() - nameWidth, 20);
    plat::Label *label = StoreLook::addLabel(*this, frame, value, 12, StoreLook::grey);
    if (wraps) {
        label->setLines(0);
        // The row is never lower than 20: a text 15 high keeps 20, one 45 high gets 45.
        frame.setHeight(qMax(frame.height(), label->textSize(frame.width()).height()));
        label->setFrame(frame);
    }
    m_nYPos = int(frame.bottom());
}

void AppFactsPage::onActionForScreenShot() const
{
    // Until a readable image has come, a tap does nothing.
    if (!m_screenShotImages.isEmpty())
        plat::Controller::top()->view()->add<DOZStoreScreenShotView>(m_screenShotImages.values());
}

void AppFactsPage::chooseTarget(plat::ScrollView &strip, QPointF speed, QPointF &target)
{
    // Rests on the start of an image: the next when moving forwards, the present one when moving
    // back, the nearest at a standstill. With a step of 220 and an offset of 300, these are 440,
    // 220 and 220. The step is not 0, as addScreenShots() sets it before the strip can scroll.
    const double ahead = speed.x() > 0 ? 1 : speed.x() < 0 ? 0 : 0.5;
    target.setX(m_nStep * std::floor(strip.offset().x() / m_nStep + ahead));
}
