#pragma once

#include "platform/screen/Keys.h"
#include "platform/scroll/ScrollOwner.h"
#include "platform/view/View.h"

namespace plat {
class Button;
class ImageView;
} // namespace plat

// Several pictures side by side, one on each page. The opener calls one of the two modifyLayout() once, and removes the
// view when closeMultiMediaImageView() is called.
class MultiMediaImageView : public plat::View, public plat::BackKeyTaker, private plat::ScrollOwner
{
public:
    explicit MultiMediaImageView(const QRectF &frame) : View(frame) {}

    QByteArrayList imgData;
    int imgNum = 0; // the page to begin with
    std::function<void()> closeMultiMediaImageView;

    void modifyLayout();                                          // plain, from the members above
    void modifyLayout(const QByteArrayList &pictures, int index); // with an arrow at each side
    void backKeyPressed() override;                               // does the same as the close button

private:
    void scrolled(plat::ScrollView &) override;
    void dragEnded(plat::ScrollView &scrollView, bool rollsOn) override;
    void rollingEnded(plat::ScrollView &) override;

    void addPages();
    plat::Button *addArrow(const char *picture, const QRect &place, int step);
    void addCloseButton(double margin);
    int totalPages() const { return int(m_pages.size()); }
    double position() const; // in pages
    void turnPage(int step);
    void setSlideImageIndex(int index, bool animated);
    void loadNearPages();

    // All belong to this view.
    plat::ScrollView *m_pScrollView = nullptr;
    std::vector<plat::ImageView *> m_pages;
    plat::Button *m_pLeftArrow = nullptr;
    plat::Button *m_pRightArrow = nullptr;
};
