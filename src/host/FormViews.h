#pragma once

#include "platform/scroll/ScrollOwner.h"
#include "platform/view/View.h"

class CAtom;
class VudirERer;
class VxUIView;

namespace plat {
class ScrollView;
}

// The views of one form on the screen, from the back: the status strip, the scroll view with the first page, and the
// bars above and below it, which don't scroll. Widgets measure in units of the form; all of it is scaled to the screen.
class FormViews : private plat::ScrollOwner
{
public:
    FormViews(VudirERer &document, plat::View &root, bool isEmbedded);
    ~FormViews() override;
    Q_DISABLE_COPY(FormViews)
    void showWidgets(); // the widgets ask here for sizes while they take their places

    plat::ScrollView *scrollView() const { return m_pScrollView; }
    double initialScale() const { return m_dScale; } // screen points for one unit of the form
    double getStatusBarHeight() const { return m_dStatusBarHeight; }
    const VxUIView *page() const { return m_pPage; }

    void setPageMaster(const std::shared_ptr<VudirERer> &master); // of a book: gives the background that the page lacks
    void setMarginViewColor();                                    // the margins take the page's colour
    void setStatusBarBackgroundColor(const QColor &color);

    // Scrolling; heights in units of the form
    void setScrollable(bool scrollable);
    double contentHeight() const;
    void setContentHeight(double height);
    void setScrollViewOffset(double height);

    // Lifting the form above the keyboard
    int moveViewPosition(double height, int keyboardHeight, const CAtom *selected); // maybe of a form inside this one
    int moveViewPositionForSlidingView(double height, int keyboardHeight, const CAtom *selected);
    void restoreViewPosition();

    void makeQuickLinkAreaView(const QRectF &place);

private:
    plat::View *zoomed(plat::ScrollView &) override;
    double pageHeight(const VudirERer &widgets) const;
    VxUIView *addBar(const QRectF &place);
    VxUIView *addPage(plat::View &parent, const QRectF &frame, QSizeF size, bool isMenuArea);
    static int hiddenBy(int keyboardHeight, double top, const CAtom *selected);
    int lift(int height);
    void moveForm(int down);

    VudirERer &m_document;
    plat::View &m_root;
    bool m_bEmbedded;
    double m_dScale = 1;
    double m_dStatusBarHeight = 0;
    double m_dBottom = 0;     // of the room for the form, above the bottom bar
    double m_dPageHeight = 0; // as designed
    plat::View *m_pStatusStrip;
    plat::ScrollView *m_pScrollView;
    VxUIView *m_pPage = nullptr;
    VxUIView *m_pTop = nullptr; // of the bars; nullptr: the form has none
    VxUIView *m_pBottom = nullptr;
    std::vector<QPointer<VxUIView>> m_pages; // all that show a part of the form
    int m_nLift = 0;                         // above the keyboard
};
