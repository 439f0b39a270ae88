/*
 * Shows the pictures of a record one at a time and keeps page bar, arrows, voices, GIFs and events
 * in step with the slide. setItems() builds the bar, the strip that holds the pictures, and, for
 * some transitions, a cube or carousel on top. Fingers, bar and timer lead to showSlide(), arrows
 * to tapArrow() and scripts to setSlideImageIndex(). These three share turnTo(), composeAround()
 * and m_nSlideIndex, which counts from 0, while pictures and events count from 1.
 */
#include "widgets/ebook/slides/EBookSlideImage.h"

#include "engine/animation/AnimationTrigger.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Carousel.h"
#include "platform/touch/Swipe.h"
#include "platform/touch/Tap.h"
#include "widgets/ebook/picture/ImageEntryView.h"
#include "widgets/ebook/slides/EBookAnimationView.h"
#include "widgets/ebook/slides/EBookSlideImageAttrib.h"
#include "widgets/ebook/slides/SlideBar.h"
#include "widgets/ebook/slides/SlideStrip.h"

#include <QScopedValueRollback>

namespace {

using Record = EBookSlideImageAttrib;

// addTransition() asks for the kinds from Covers to RingDown only, so what is neither Covers nor
// Ring is RingDown.
plat::Carousel::Kind carouselKind(int transition)
{
    if (transition == Record::Covers)
        return plat::Carousel::Covers;
    return transition == Record::Ring ? plat::Carousel::Ring : plat::Carousel::RingDown;
}

} // namespace

void EBookSlideImage::setRunmode()
{
    const auto *attrib = getAttrib<Record>();
    if (attrib && !isInBook() && attrib->bSlideAutoPlay && attrib->dSlidePlayCycle > 0)
        startTimer();
}

void EBookSlideImage::closeAtom()
{
    EBookImage::closeAtom();
    m_timer.cancelAll();
    // Otherwise the next showSlide() would start the timer again.
    m_bTimerRuns = false;
}

void EBookSlideImage::setItems(plat::View &content)
{
    // These point into the former content, and the returns below may leave without making new
    // ones.
    m_slides.clear();
    m_pBar = nullptr;
    m_pStrip = nullptr;
    m_pCube = nullptr;
    m_pCarousel = nullptr;
    m_pLeftArrow = m_pRightArrow = nullptr;
    const auto *attrib = getAttrib<Record>();
    if (!attrib)
        return;
    const QSizeF size = content.bounds().size();
    ImageEntryView::addText(content, attrib->rtfSlideTitleData, attrib->nTitleVertAlign,
                            QRectF(0, 0, size.width(), attrib->titleHeight()));
    if (totalPages() == 0)
        return;
    // The bar comes before the pages, because pageArea() reads its size.
    m_pBar = content.add<SlideBar>(*attrib, size);
    m_pBar->onChoice = [this](int index) { showSlide(index); };

    QRectF area = pageArea(size);
    if (attrib->nButtonType == Record::Arrows)
        area = addArrows(content, area);
    // A widget lower than its title and bar together would give a negative height, so 0 is the
    // least.
    m_pStrip = content.add<SlideStrip>(QRectF(area.topLeft(), area.size().expandedTo({0, 0})), totalPages());
    m_pStrip->scrolls = attrib->nButtonType != Record::Arrows && attrib->nSlideAnimationType == Record::Slide;
    addSlides();
    addTransition(content, area);
}

void EBookSlideImage::setSlideImageIndex(int index)
{
    const auto *attrib = getAttrib<Record>();
    // The attribute is tested first, because totalPages() reads it without a check.
    if (!attrib || attrib->nImageViewType != Record::Slides || totalPages() == 1 || index >= totalPages())
        return;
    drawItem(); // a script may be earlier than the first drawing
    m_nSlideIndex = index;
    // A negative index is only remembered. The next step of the timer then leads to slide 0.
    if (index < 0)
        return;
    composeAround(index);
    const QScopedValueRollback turning(m_bTurning, true);
    if (!turnTo(index) && m_pStrip)
        m_pStrip->show(index, false);
    if (m_pBar)
        m_pBar->select(index);
    showArrows(index);
    playGifOf(index, false);
    // The event goes out through m_calls instead of straight from here. Its number starts at 1:
    // index 2 is reported as 3.
    m_calls.after(0, [this, index] { doProcessManagerForSelectChange(index + 1); });
}

void EBookSlideImage::dragBegan(plat::ScrollView &)
{
    if (!m_pStrip)
        return;
    // A finger can pull a neighbour into sight before the delay of composeAround() is over.
    // compose() ignores places beyond the ends and slides that have their picture.
    compose(m_pStrip->page() - 1);
    compose(m_pStrip->page() + 1);
}

void EBookSlideImage::rollingEnded(plat::ScrollView &)
{
    if (m_pStrip && !m_bTurning)
        showSlide(m_pStrip->page());
}

plat::View *EBookSlideImage::page(int index)
{
    plat::View *picture = m_slides.value(index).view;
    // The exchange answers false at the first request only, so further requests for the same page
    // add no second gesture.
    if (picture && !std::exchange(picture->takesTouches, true))
        picture->addGesture<plat::Tap>(); // the carousel tells of the tap, so the widget must not get the touch too
    return picture;
}

void EBookSlideImage::tapped(int index)
{
    // A tap on another slide just chooses it. Click and tap animation belong to the slide already
    // chosen.
    if (index != m_nSlideIndex) {
        showSlide(index, true);
        return;
    }
    raiseEvent(WidgetEvent::Click);
    playAnimation(AnimationTrigger::Tap);
}

void EBookSlideImage::rollingEnded()
{
    if (m_pCarousel && !m_bTurning)
        showSlide(m_pCarousel->current(), true);
}

const EBookSlideImageAttrib &EBookSlideImage::record() const
{
    // There must be an attribute here. setItems() and setSlideImageIndex() return before this
    // point if there is none.
    return *getAttrib<Record>();
}

int EBookSlideImage::totalPages() const
{
    return int(record().imageInfoDic.size());
}

// What title and bar leave free. With arrows the bar is not shown, but still counts.
QRectF EBookSlideImage::pageArea(QSizeF widget) const
{
    const Record &attrib = record();
    const QSizeF bar = m_pBar->bounds().size();
    const bool hasRow = attrib.hasRow() && attrib.nButtonType != Record::NoButtons;
    // With a title of 30 and a bar 40 high at the top of a widget 300 high, the pages start at 70
    // and are 230 high.
    const double top = attrib.titleHeight() + (hasRow && attrib.nButtonPosition == Record::Top ? bar.height() : 0);
    const double height = widget.height() - attrib.titleHeight() - (hasRow ? bar.height() : 0);
    if (attrib.nButtonType == Record::Arrows)
        return {0, std::trunc(top), widget.width(), std::trunc(height)};
    return {attrib.nButtonPosition == Record::Left ? bar.width() : 0, top,
            widget.width() - (attrib.hasColumn() ? bar.width() : 0), height};
}

// Answers the room between the arrows.
QRectF EBookSlideImage::addArrows(plat::View &content, const QRectF &area)
{
    const int divisor = plat::Device::current().tablet ? 7 : 5;
    VxLog::debug(QStringLiteral("Ebook image arrow size (5=iPhone, 7=iPad) : %1").arg(divisor));
    // On a phone, an area 300 high gives arrows of 60 by 60 at y 120. With a width of 400, the
    // pages then start at x 60 and are 280 wide.
    const double share = area.height() / divisor;
    const double side = std::trunc(share);
    const auto addArrow = [&](double left, const char *picture, int step) {
        auto *arrow = content.add<plat::Button>(QRectF(left, std::trunc(2 * share), side, side));
        arrow->setBack(plat::Bundle::image(picture));
        arrow->onTap = [this, step](plat::Button &) { tapArrow(step); };
        return arrow;
    };
    const double width = content.bounds().width();
    m_pLeftArrow = addArrow(0, "button_slide_left", -1);
    m_pRightArrow = addArrow(std::trunc(width - share), "button_slide_right", 1);
    return {side, area.y(), width - 2 * side, area.height()};
}

void EBookSlideImage::addSlides()
{
    // Thumbnails, cube and carousels need the pictures of all slides from the start. Fade and
    // Slide can load them bit by bit.
    const bool areAllSeen = record().nButtonType == Record::Thumbnails ||
                            !QList{int(Record::Fade), int(Record::Slide)}.contains(record().nSlideAnimationType);
    // Ends at the first number that is missing. Each slide starts with an empty entry, which
    // compose() fills later.
    for (int number = 1; record().imageInfoDic.contains(number); ++number) {
        m_slides.append(GifPlayer::Gif());
        m_pStrip->slide(number - 1).addGesture<plat::Tap>()->onChange = [this, number](plat::Gesture &) {
            tap(number);
        };
    }
    composeAround(0);
    for (int index = 0; areAllSeen && index < m_slides.size(); ++index)
        compose(index);
    for (int index = 0; index < m_slides.size() && record().nButtonType == Record::Thumbnails; ++index)
        m_pBar->setThumbnail(index, m_pStrip->slide(index));
}

// Large photos take their time. So the neighbours of a slide get their pictures when it rests.
void EBookSlideImage::composeAround(int index)
{
    constexpr double longestTurn = 1;
    const char *const neighbours = "neighbours";
    compose(index);
    // A new request replaces the one that waits. Going through 3, 4 and 5 within a second loads
    // these three, but of the neighbours only those of 5.
    m_calls.cancel(neighbours);
    m_calls.after(
        longestTurn,
        [this, index] {
            compose(index - 1);
            compose(index + 1);
        },
        neighbours);
}

void EBookSlideImage::compose(int index)
{
    // A delayed call may arrive when the strip is gone. A slide that has a view is left alone, so
    // it never gets a second picture.
    if (!m_pStrip || index < 0 || index >= m_slides.size() || m_slides[index].view)
        return;
    plat::View &slide = m_pStrip->slide(index);
    ImageEntryView *entry = addEntry(slide, index + 1, slide.bounds().size());
    entry->setFrame(slide.bounds());
    m_slides[index] = entry->gif();
}

void EBookSlideImage::addTransition(plat::View &content, const QRectF &area)
{
    const int transition = record().nSlideAnimationType;
    // Even when hidden the strip is needed, because compose() puts the pictures into its slides.
    m_pStrip->setHidden(transition != Record::Fade && transition != Record::Slide);
    m_pStrip->owner = this;
    if (transition == Record::Fade) {
        for (const int step : {-1, 1}) {
            auto *swipe = m_pStrip->addGesture<plat::Swipe>();
            swipe->way = step < 0 ? plat::Swipe::Right : plat::Swipe::Left;
            swipe->onChange = [this, step](plat::Gesture &) {
                // An index below 0 counts as -1, so a step forward leads to slide 0. At either end
                // the same slide is shown again.
                showSlide(qBound(0, qMax(m_nSlideIndex, -1) + step, totalPages() - 1));
            };
        }
    } else if (transition == Record::Cube) {
        QList<QImage> images;
        // Reads each view without a check, so the slides must be composed by now; addSlides() does
        // that for this transition. The images keep the order of the slides, so an index means the
        // same in both.
        for (const GifPlayer::Gif &slide : std::as_const(m_slides))
            images.append(slide.view->picture().image);
        m_pCube = content.add<EBookAnimationView>(area, images, 0.8);
        m_pCube->onChangeIndex = [this](int index) { showSlide(index, true); };
    } else if (transition >= Record::Covers && transition <= Record::RingDown) {
        // The base class is private, so the conversion has to happen here, inside the class, and
        // not within add().
        plat::CarouselOwner *owner = this;
        m_pCarousel = content.add<plat::Carousel>(area, carouselKind(transition), owner);
        m_pCarousel->setClips(true);
    }
}

// The events may give the widget other slides, and so other views, at any step.
void EBookSlideImage::showSlide(int index, bool isShown)
{
    if (index < 0 || index >= totalPages())
        return;
    composeAround(index);
    // m_nSlideIndex must still be the old index here, because the fade starts from it.
    if (!isShown)
        animationEffect(index);
    if (m_pBar)
        m_pBar->select(index);
    showArrows(index);
    stopVoices();
    playGifOf(index);
    m_nSlideIndex = index;
    doProcessManagerForSelectChange(index + 1);
    // The cycle starts anew, so a slide chosen by hand also stays for its full time.
    if (m_bTimerRuns)
        startTimer();
}

void EBookSlideImage::animationEffect(int index)
{
    const QScopedValueRollback turning(m_bTurning, true);
    if (turnTo(index) || !m_pStrip)
        return;
    if (record().nSlideAnimationType == Record::Fade)
        m_pStrip->fade(m_nSlideIndex, index);
    else
        m_pStrip->show(index, true);
}

bool EBookSlideImage::turnTo(int index)
{
    // The rollback restores the value found here, so a caller that has already set the flag keeps
    // it set after the return.
    const QScopedValueRollback turning(m_bTurning, true);
    if (m_pCube)
        m_pCube->movePage(index);
    else if (m_pCarousel)
        m_pCarousel->show(index, 0.4);
    return m_pCube || m_pCarousel;
}

void EBookSlideImage::playGifOf(int index, bool tellsEnd)
{
    if (m_slides.isEmpty())
        return;
    m_gif.setGif({});
    m_gif.stopGif(tellsEnd);
    // An index outside the list gives an empty entry: the former GIF stops and no other starts.
    const GifPlayer::Gif gif = m_slides.value(index);
    if (gif.frames.isEmpty())
        return;
    // A reference into the record, so the count of 1 stays there after this call.
    GifPlayer::Rule &rule = getAttrib<Record>()->gifPlay;
    rule.count = 1;
    m_gif.setGif(gif);
    m_gif.rewind();
    m_gif.gifAnimationWhenOpenForm(rule);
}

void EBookSlideImage::tap(int number)
{
    // One answer decides both branches: either the touch event before the voice or the click after
    // it.
    const bool isClicked = takesClicks();
    if (isClicked)
        atomAnimationTouchEvent();
    if (record().nImageViewType == Record::Slides && record().hasRecording(number))
        playVoice(number);
    if (!isClicked)
        raiseEvent(WidgetEvent::Click);
}

// Arrows raise no event for the new slide.
void EBookSlideImage::tapArrow(int step)
{
    m_pStrip->lineUp();
    const int next = qBound(0, m_nSlideIndex + step, totalPages() - 1);
    composeAround(next);
    int index = m_nSlideIndex;
    if (turnTo(next)) {
        index = next;
    } else if (const std::optional<int> shown = m_pStrip->restingPage()) {
        // The step counts from the page the strip rests on, not from m_nSlideIndex. On the last of
        // five slides, 4 + 1 is cut back to 4 and the strip stays. Without a resting page the
        // index remains as it was.
        index = qBound(0, *shown + step, totalPages() - 1);
        if (index != *shown)
            m_pStrip->show(index, true);
    }
    showArrows(index);
    playVoice(index + 1);
    playGifOf(index);
    m_nSlideIndex = index;
}

void EBookSlideImage::showArrows(int index)
{
    // Both arrows are made together, so one test does for the two. With a single slide both are
    // hidden.
    if (!m_pLeftArrow)
        return;
    m_pLeftArrow->setHidden(index == 0);
    m_pRightArrow->setHidden(index == totalPages() - 1);
}

void EBookSlideImage::startTimer()
{
    m_bTimerRuns = true;
    m_timer.cancelAll();
    // With three slides the order is 0, 1, 2, 0. The lower limit keeps a cycle of 0 from firing
    // without a pause.
    m_timer.every(qMax(record().dSlidePlayCycle, 0.01),
                  [this] { showSlide(m_nSlideIndex < totalPages() - 1 ? qMax(m_nSlideIndex + 1, 0) : 0); });
}

void EBookSlideImage::doProcessManagerForSelectChange(int number)
{
    const int event = WidgetEvent::SelectionChanged;
    // Processing before the event can cancel it, and a negative answer from the handler leaves out
    // the processing after it.
    if (processEvent(Processing::Before, event) != Processing::Cancelled &&
        onCallMsgHandler(event, CVarArrayX::arguments({number})) >= 0)
        processEvent(Processing::After, event);
}
