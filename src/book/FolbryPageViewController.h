#pragma once

#include "book/PageViewController.h"

// The screen of an open book: it fixes the orientation, and fits each page to the screen as the user has chosen.
class FolbryPageViewController : public PageViewController
{
public:
    enum PageAlign { Top, Center, Full };
    static constexpr int stripTag = 77777; // of the black strips beside a page

    static int loadPageScreenAlign();
    static void savePageScreenAlign(int align);

    int orientation() const { return m_nOrientation; } // 1 upright, 3 landscape
    void setOrientation(int orientation) { m_nOrientation = orientation; }
    int pageAlign() const { return m_nPageAlign; }

    void setCurrentVC(Page page) { m_pCurrentModel = std::move(page); } // the page that the calls below are about
    void setScreenAlign();                                              // once for each page
    double getBookBottomCoverViewHeight() const
    {
        return m_dBookBottomCoverViewHeight;
    } // of the strips above and below a centred page

    void viewLoaded() override;
    int orientations() const override { return m_nOrientation == 3 ? Landscape : Portrait; }
    bool hidesStatusBar() const override;

private:
    Page m_pCurrentModel;
    double m_dBookBottomCoverViewHeight = 0;
    int m_nOrientation = 1;
    int m_nPageAlign = loadPageScreenAlign();
};
