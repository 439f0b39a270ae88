#pragma once

#include "platform/scroll/ScrollView.h"

// The slides of a show side by side, each of the strip's own size. For a cross-fade they are laid on top of each other.
class SlideStrip : public plat::ScrollView
{
public:
    SlideStrip(const QRectF &frame, int pageCount);

    plat::View &slide(int index) const { return *m_slides[index]; }
    void fade(int from, int to);
    void lineUp(); // side by side again after a fade, with the same slide in view
    void show(int index, bool animated);
    int page() const;                       // the slide in view, or the one that shows most
    std::optional<int> restingPage() const; // nothing while the strip moves

private:
    void put(plat::View &slide, int page, double alpha) const;

    QList<plat::View *> m_slides; // belong to this view
    std::optional<int> m_nOnTop;  // the upper slide, while they lie on top of each other
};
