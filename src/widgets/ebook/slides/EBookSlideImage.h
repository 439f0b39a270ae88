#pragma once

#include "platform/scroll/CarouselOwner.h"
#include "platform/scroll/ScrollOwner.h"
#include "widgets/ebook/picture/EBookImage.h"

class EBookAnimationView;
class EBookSlideImageAttrib;
class SlideBar;
class SlideStrip;

namespace plat {
class Button;
class Carousel;
} // namespace plat

// Pictures shown one at a time: they fade, slide, or turn as a cube or a carousel, by page buttons, arrows, a finger
// or, outside books, a timer.
class EBookSlideImage : public EBookImage, private plat::ScrollOwner, private plat::CarouselOwner
{
    STORED_CLASS(EBookSlideImage, EBookImage)
public:
    void setRunmode() override;
    void closeAtom() override;

private:
    void setItems(plat::View &content) override;
    void gifAnimationWhenOpenForm() override { playGifOf(0); }
    void setSlideImageIndex(int index) override;
    using plat::CarouselOwner::dragBegan; // both owner classes have this function
    void dragBegan(plat::ScrollView &) override;
    void rollingEnded(plat::ScrollView &) override;
    int pageCount() override { return int(m_slides.size()); }
    plat::View *page(int index) override;
    void tapped(int index) override;
    void rollingEnded() override;

    const EBookSlideImageAttrib &record() const;
    int totalPages() const;
    QRectF pageArea(QSizeF widget) const;
    QRectF addArrows(plat::View &content, const QRectF &area);
    void addSlides();
    void composeAround(int index);
    void compose(int index);
    void addTransition(plat::View &content, const QRectF &area);

    void showSlide(int index, bool isShown = false); // by a finger on the carousel or the cube
    void animationEffect(int index);
    bool turnTo(int index);                          // the carousel or the cube. false: there is none
    void playGifOf(int index, bool tellsEnd = true); // `tellsEnd`: of the slide that played before
    void tap(int number);
    void tapArrow(int step);
    void showArrows(int index);
    void startTimer();
    void doProcessManagerForSelectChange(int number);

    // All belong to the content.
    QPointer<SlideBar> m_pBar;
    QPointer<SlideStrip> m_pStrip; // hidden when cube or carousel show its pictures
    QPointer<EBookAnimationView> m_pCube;
    QPointer<plat::Carousel> m_pCarousel;
    QPointer<plat::Button> m_pLeftArrow, m_pRightArrow;
    QList<GifPlayer::Gif> m_slides;
    plat::Calls m_timer;
    bool m_bTimerRuns = false;
    bool m_bTurning = false; // a rolling that ends meanwhile does not choose the slide
};
