/*
 * Turns picture bytes into what one view shows: a painted image, an animation or a zoomable view,
 * with a placeholder when nothing can be decoded. show() drops the old views and pending calls,
 * decodes, builds the scroll view if wanted and shows the first frame; each frame of an animation
 * then books the next. m_nDecodedSide and m_decodedPart record what m_frames holds, so a change of
 * size alone can often reuse the pixels.
 */
#include "widgets/picture/field/PictureDisplay.h"

#include "foundation/graphics/Draw.h"
#include "foundation/graphics/VxGifInfo.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"
#include "platform/touch/Tap.h"

#include <QPainter>

#include <cmath>

namespace {

constexpr double kMaxZoom = 4;
constexpr double kMostSurfacePixels = 16e6;

void centreContent(plat::ScrollView &view, bool atAnyZoom)
{
    // Half the free room goes to the left and top: content of 300 by 200 in a frame of 300 by 400
    // gets 100 above it. Content larger than the frame counts as no free room, never as a negative
    // one.
    const QSizeF free = (view.frame().size() - view.content()).expandedTo({0, 0}) / 2;
    view.setInset(atAnyZoom || view.zoom() < 1 ? QMarginsF(free.width(), free.height(), 0, 0) : QMarginsF());
    view.setOffset(view.inside(view.offset()));
}

} // namespace

PictureDisplay::PictureDisplay() : m_pDrawView(add<plat::ImageView>()), m_pWatermarkView(add<plat::ImageView>())
{
    setClips(true);
}

PictureDisplay::~PictureDisplay()
{
    // The scroll view could otherwise still report a zoom to an owner that is gone.
    if (m_pScrollView)
        m_pScrollView->owner = nullptr;
}

void PictureDisplay::show(const Look &look)
{
    // Repeated drawings with the same look and size must not decode again or restart an animation.
    if (look == m_look && bounds().size() == m_size)
        return;
    // neededSide is at least 1, so 0 makes decode() run for the new bytes.
    if (look.bytes != m_look.bytes || look.moves != m_look.moves)
        m_nDecodedSide = 0;
    m_look = look;
    m_size = bounds().size();
    // A pending frame call holds an index into the old frames, which may be out of range in the
    // new ones.
    m_calls.cancelAll();
    m_pDrawView->setFrame(bounds());
    m_pDrawView->setPicture({});
    m_pWatermarkView->setFrame(bounds());
    // showFrame chooses its target by this pointer, so it must be null once the view is removed.
    if (m_pScrollView)
        std::exchange(m_pScrollView, nullptr)->remove();

    decode();
    if (m_frames.isEmpty()) {
        if (!look.placeholder.isEmpty())
            draw(plat::Bundle::image(look.placeholder), Centre, Draw::Up);
        return;
    }
    if (look.zooms)
        buildZoomView();
    showFrame(0);
}

void PictureDisplay::setWatermark(const QImage &image)
{
    if (image.cacheKey() != m_pWatermarkView->picture().image.cacheKey())
        m_pWatermarkView->setPicture(image);
}

plat::View *PictureDisplay::zoomed(plat::ScrollView &)
{
    return m_pContentView;
}

void PictureDisplay::zoomChanged(plat::ScrollView &view)
{
    centreContent(view, false);
}

void PictureDisplay::decode()
{
    const int side = neededSide();
    // INT_MAX stands for the natural size. Only then is the decoding limited to the visible part,
    // which must also match before pixels are reused.
    const QRect part = side == INT_MAX ? shownPart() : QRect();
    // Pixels decoded for a side of 1200 also serve 800, while 1600 needs a new decoding. The side
    // is stored before decoding, so bytes that fail are not tried again at the same size.
    if (m_nDecodedSide >= side && m_decodedPart == part)
        return;
    m_nDecodedSide = side;
    m_decodedPart = part;
    m_frames.clear();
    m_gifDelayTimes.clear();
    if (m_look.moves && VxGifInfo::isGIFImageWithGIFData(m_look.bytes)) {
        if (const auto gif = VxGifInfo::animatedImageInfoWithAnimatedGIFData(m_look.bytes)) {
            m_frames = gif->image.images;
            m_gifDelayTimes = gif->delayTimes;
        }
    } else if (!m_look.bytes.isEmpty()) {
        if (const QImage image = plat::decoded(m_look.bytes, {side, side}, part); !image.isNull())
            m_frames = {image};
    }
}

// A picture that is scaled to the view needs no more pixels than cover the view.
int PictureDisplay::neededSide() const
{
    const QSize whole = plat::sizeOf(m_look.bytes);
    const int mode = m_look.displayMode;
    if (whole.isEmpty() || !(m_look.zooms || mode == Draw::Stretch || mode == Draw::Fit || mode == Draw::StretchToo))
        return INT_MAX;
    const auto [shorter, longer] = std::minmax({whole.width(), whole.height()});
    const double pixels =
        std::max(m_size.width(), m_size.height()) * plat::Device::current().scale * (m_look.zooms ? kMaxZoom : 1);
    // The picture's shorter side is matched to the view's longer one, which covers the view either
    // way round. For 4000 by 2400 in a view of 300 by 200 at scale 2, 600 pixels are needed, a
    // quarter of 2400, so the side is 1000. With zoom it is 2400 pixels and the full 4000. The
    // limit of 1.0 prevents enlarging.
    return std::max(1, int(std::ceil(longer * std::min(1.0, pixels / shorter))));
}

// A photo in its natural size may be larger than the memory for one picture.
QRect PictureDisplay::shownPart() const
{
    // An empty part means the whole picture: tiles repeat all of it, and a turned one does not
    // match these coordinates.
    if (m_look.displayMode == Draw::Tile || m_look.orientation != Draw::Up)
        return {};
    const QRectF room = bounds().marginsRemoved(m_look.inset);
    const QRectF picture = Draw::getAlignedRectImage(room, plat::sizeOf(m_look.bytes), m_look.alignment);
    // The visible area is moved into the picture's own coordinates: a picture placed at -350, -350
    // in a room of 300 by 300 gives a part that starts at 350, 350. Rounding outwards keeps the
    // edge pixels.
    return (room & picture).translated(-picture.topLeft()).toAlignedRect();
}

void PictureDisplay::buildZoomView()
{
    const QRectF frame = bounds().marginsRemoved(m_look.inset);
    const QSizeF image = m_frames.first().size();
    const bool isPortrait = image.width() < image.height();
    // At zoom 1 the picture fills the frame across its shorter side. One of 300 by 400 in a frame
    // of 150 by 150 becomes 150 by 200, and its smallest zoom of 0.75 makes it 112.5 by 150,
    // wholly visible. m_frames must not be empty here.
    const QSizeF content = image * (isPortrait ? frame.width() / image.width() : frame.height() / image.height());

    m_pScrollView = add<plat::ScrollView>(frame);
    m_pScrollView->owner = this;
    m_pScrollView->delaysTouches = false;
    m_pScrollView->setBackground(Qt::white);
    m_pScrollView->minZoom = isPortrait ? image.width() / image.height() : image.height() / image.width();
    m_pScrollView->maxZoom = kMaxZoom;
    m_pScrollView->setContent(content);
    m_pContentView = m_pScrollView->add<plat::ImageView>(QRectF({0, 0}, content));
    m_pContentView->takesTouches = true;
    m_pContentView->addGesture<plat::Tap>()->onChange = [this](plat::Gesture &) { plat::notify(onTap); };
    if (m_look.startsSmall)
        m_pScrollView->setZoom(m_pScrollView->minZoom);
    // A large start is centred at any zoom; after a small one the inset applies only below zoom 1,
    // as in zoomChanged.
    centreContent(*m_pScrollView, !m_look.startsSmall);
    // The scroll view was added later and would cover the watermark.
    m_pWatermarkView->toFront();
}

void PictureDisplay::showFrame(int index)
{
    const bool isGif = !m_gifDelayTimes.isEmpty();
    if (m_pScrollView)
        m_pContentView->setPicture(m_frames[index]);
    else
        draw(m_frames[index], isGif ? Centre : m_look.alignment, isGif ? int(Draw::Up) : m_look.orientation);
    // Delays are in hundredths of a second: 10 waits 0.1 s, and a missing entry counts as 1. After
    // the last of three frames, (2 + 1) % 3 leads back to 0.
    if (m_frames.size() > 1)
        m_calls.after(m_gifDelayTimes.value(index, 1) / 100.0,
                      [this, index] { showFrame(int((index + 1) % m_frames.size())); });
}

void PictureDisplay::draw(const QImage &image, int alignment, int orientation)
{
    if (m_size.isEmpty())
        return;
    // Keeps the painted surface within the pixel limit: a view of 1000 by 1000 allows scale 4, so
    // a device scale of 3 stands, while 4000 by 4000 allows only 1. The empty size has been turned
    // away above, as it would divide by zero.
    const double mostScale = std::sqrt(kMostSurfacePixels / (m_size.width() * m_size.height()));
    const auto paint = [&](QPainter &painter) {
        Draw::drawImage(&painter, image, bounds().marginsRemoved(m_look.inset), alignment, m_look.displayMode,
                        orientation);
    };
    m_pDrawView->setPicture(plat::drawn(m_size, paint, std::min<double>(plat::Device::current().scale, mostScale)));
}
