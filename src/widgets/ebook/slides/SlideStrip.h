#pragma once

#include "platform/scroll/ScrollView.h"

// The slides of a show side by side, each of the strip's own size. For a cross-fade they are laid on top of each other.
class SlideStrip : public plat::ScrollView
{
public:
    SlideStrip(const QRectF &frame, int pageCount);

    void append(plat::View *slide); // one of its views
    void fade(int from, int to);
    void lineUp(); // side by side again after a fade, with the same slide in view
    void show(int index, bool animated);
    int page() const;                       // the one in view, or most of it
    std::optional<int> restingPage() const; // nothing while it moves

private:
    struct Slide
    {
        plat::View *view;
        double alpha; // its own
    };
    void put(const Slide &slide, int page, double alpha) const;

    QList<Slide> m_slides;
    std::optional<int> m_nOnTop; // while they lie on top of each other
};
