#include "widgets/input/ValueView.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"

namespace {

constexpr double Edge = 8;       // points between the text and the border
constexpr double SignWidth = 36; // as the menu button of inputs

} // namespace

ValueView::ValueView() : m_pLabel(add<plat::Label>()), m_pSign(add<plat::ImageView>())
{
    takesTouches = false;
    m_pSign->setMode(plat::ImageView::Centre);
}

void ValueView::setSign(const QImage &sign)
{
    m_pSign->setPicture(sign);
    layout(); // now, or the sign would show a frame later
}

void ValueView::layout()
{
    const QSizeF size = bounds().size();
    const bool isSigned = !m_pSign->picture().image.isNull() && size.width() > 2 * SignWidth;
    m_pSign->setHidden(!isSigned);
    m_pSign->setFrame({size.width() - SignWidth, 0, SignWidth, size.height()});
    m_pLabel->setFrame({Edge, 0, qMax(0.0, size.width() - Edge - (isSigned ? SignWidth : Edge)), size.height()});
}
