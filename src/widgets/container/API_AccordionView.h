#pragma once

#include "platform/scroll/ScrollView.h"

namespace plat {
class Button;
} // namespace plat

// Pages under headers that open and close them. The first one starts open, and one always stays so.
class API_AccordionView : public plat::ScrollView, private plat::ScrollOwner
{
public:
    API_AccordionView(const QRectF &frame, int headerMargin, bool hasArrows);

    void addHeader(plat::Button *header, plat::View *page); // takes both views; the page opens to its present height
    void arrange();                                         // call it after adding, and after a change of width
    void open(int index);
    void setOriginalSize(int index, double height); // to which the page opens

private:
    struct Section
    {
        plat::Button *header;
        plat::View *page;
        plat::View *arrow; // nullptr: the header has none
        double openHeight;
        bool isOpen;
    };

    void scrolled(plat::ScrollView &) override;
    void touchDown(int index);
    void setOpen(int index, bool isOpen);
    double placePages(); // answers the height of all sections
    void placeHeaders();
    void animationDone();

    std::vector<Section> m_sections; // their views belong to this one
    int m_nHeaderMargin;
    bool m_bHasArrows;
};
