#pragma once

#include "platform/View.h"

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
    plat::Spinner *waitView() const;
    plat::ImageView *waitImageView() const;
    int count() const { return m_nCount; }
    double width() const { return m_dWidth; }

private:
    VxWaitView() = default;
    void initWaitView();
    void initWaitImageView();
    void centre();

    QPointer<plat::View> m_pBackgroundView; // belongs to the screen
    QPointer<plat::View> m_pWaitView;       // a Spinner
    QPointer<plat::View> m_pWaitImageView;  // an ImageView
    int m_nCount = 0;
    double m_dWidth = 0; // of the screen, when the indicator was last centred
};
