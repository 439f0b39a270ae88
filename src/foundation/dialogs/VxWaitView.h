#pragma once

#include "platform/view/View.h"

#include <QPointer>

namespace plat {
class ImageView;
class Spinner;
} // namespace plat

// The one busy indicator, in the middle of the screen. It shows until every showWaitView() had its hideWaitView().
class VxWaitView
{
public:
    static VxWaitView *sharedInstance();

    void showWaitView();
    void hideWaitView();
    void setIsGif(bool isGIF); // moving pictures in place of the spinner
    bool isGIF() const { return false; }

    plat::View *backgroundView() const { return m_pBackgroundView; }
    plat::Spinner *waitView() const { return m_pWaitView; }
    plat::ImageView *waitImageView() const { return m_pWaitImageView; }
    int count() const { return m_nCount; }
    double width() const { return m_dWidth; }

private:
    VxWaitView() = default;
    void initWaitView();
    void initWaitImageView();
    void play(bool isShown);

    QPointer<plat::View> m_pBackgroundView; // belongs to the screen
    plat::Spinner *m_pWaitView = nullptr;   // either the spinner or the image view stands in the background view
    plat::ImageView *m_pWaitImageView = nullptr;
    int m_nCount = 0;
    double m_dWidth = 0; // of the screen, when the indicator was last centred
};
