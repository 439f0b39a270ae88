#pragma once

#include "platform/scroll/ScrollView.h"

#include <optional>

namespace plat {
class Button;
} // namespace plat

// Picture buttons in a fixed number of columns, on a panel that scrolls when it is larger than the view.
class VxButtonGridView : public plat::ScrollView
{
public:
    enum ButtonType { Plain, SingleSelection };

    // Margins and gaps share what the buttons leave of the panel's width. A button is as high as its picture.
    VxButtonGridView(const QRectF &frame, QSizeF panel, double buttonWidth, int columns, ButtonType type);
    // The buttons share what margins and gaps leave, and keep the proportions of their pictures.
    VxButtonGridView(const QRectF &frame, QSizeF panel, QSizeF margin, QSizeF gap, int columns, ButtonType type);

    void addButtonWithImage(const QString &imageName, int buttonTag);
    plat::Button *getButtonWithTag(int buttonTag) const; // nullptr: none
    void setSelectWithTag(int buttonTag);                // as if the button were tapped
    std::optional<int> getSelect() const;                // the tag of the selected button

    std::function<void(int tag)> onSelected;

private:
    void touchButton(plat::Button &button);

    QSizeF m_margin, m_gap;
    double m_fButtonWidth;
    bool m_bKeepsProportions = true;
    int m_nColumns;
    ButtonType m_buttonType;
    QList<plat::Button *> m_buttonArray; // they belong to this view
    plat::Button *m_pSelected = nullptr;
};
