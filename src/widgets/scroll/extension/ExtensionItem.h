#pragma once

#include "widgets/scroll/view/RowItem.h"

#include <QImage>

class ExtensionScroll;

// An item of an extension scroll. It has a picture as its background, and gets selected when the finger lifts.
class ExtensionItem : public RowItem
{
public:
    explicit ExtensionItem(ExtensionScroll &scroll);

    void paint(QPainter &painter) override;
    void touchBegan(const plat::Fingers &touches) override;
    void touchEnded(const plat::Fingers &touches) override;
    void touchCancelled(const plat::Fingers &) override {} // an item has not held the form

protected:
    void drawRow() override;
    void loadPicture(CAtom &widget) override;

private:
    ExtensionScroll *scroll() const;
    // Offers a touch to the widgets, from the last to the first, and answers the one that takes it.
    CAtom *passTouch(bool (CAtom::*hitTest)(const plat::Fingers &), const plat::Fingers &touches);

    QImage m_background;
    int m_nDisplayType = 0;
};
