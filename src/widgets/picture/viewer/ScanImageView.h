#pragma once

#include "platform/screen/Keys.h"
#include "platform/scroll/ScrollOwner.h"
#include "platform/touch/Swipe.h"

namespace plat {
class ImageView;
}

// The picture of a widget over the whole screen, where it can be enlarged and deleted. Its owner sets the members,
// calls modifyLayout() once, and takes it away when it is asked to.
class ScanImageView : public plat::View, public plat::BackKeyTaker, private plat::ScrollOwner
{
public:
    explicit ScanImageView(const QRectF &frame); // the window without its status bar, whose height is added

    QByteArray imageData;                     // shown first
    int imageRowIndex = 0, imageColIndex = 0; // of the picture in a list
    bool isReadOnly = false;

    std::function<void()> closeScanImageView;
    std::function<void(int row, int column)> deleteImage;
    // The picture to show after a swipe, whose place it writes into row and column. No bytes: the shown one stays.
    std::function<QByteArray(plat::Swipe::Way way, int &row, int &column)> getSwipeImageData;

    void modifyLayout();
    void backKeyPressed() override { closeView(); }

private:
    plat::View *zoomed(plat::ScrollView &) override;
    void closeView();
    void deleteAndClose();
    void handleSwipe(plat::Swipe::Way way);
    void show(const QByteArray &bytes);

    plat::ImageView *m_pImageView = nullptr; // belongs to the scroll view
};
