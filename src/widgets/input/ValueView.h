#pragma once

#include "platform/view/View.h"

namespace plat {
class ImageView;
class Label;
} // namespace plat

// A value that is changed in a dialog, with a sign at its right end that says so. Touches are left to the widget.
class ValueView : public plat::View
{
public:
    ValueView();
    plat::Label &label() const { return *m_pLabel; }
    void setSign(const QImage &sign); // null: none

    void layout() override;

private:
    plat::Label *m_pLabel; // both belong to this view
    plat::ImageView *m_pSign;
};
