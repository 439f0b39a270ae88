#include "widgets/scroll/extension/ExtensionItem.h"

#include "engine/roles/RecordFile.h"
#include "engine/widget/AtomKind.h"
#include "foundation/graphics/Draw.h"
#include "widgets/scroll/extension/ExtensionScroll.h"
#include "widgets/scroll/extension/ExtensionScrollAttrib.h"

namespace {

// Most widgets keep a tap to themselves: such a tap is no click of the row.
bool isSelfTouchEventAtom(const CAtom &widget)
{
    static const QByteArrayList withRowClick = {"Oval", "MessageAtom", "LumoAttach", "ReportBrowse", "ToggleSwitch"};
    return !withRowClick.contains(widget.storedClass().name);
}

} // namespace

ExtensionItem::ExtensionItem(ExtensionScroll &scroll) : RowItem(scroll) {}

void ExtensionItem::paint(QPainter &painter)
{
    constexpr int middle = 32;
    if (!m_background.isNull())
        Draw::drawImage(&painter, m_background, bounds(), middle, m_nDisplayType);
}

void ExtensionItem::touchBegan(const plat::Fingers &touches)
{
    if (!scroll())
        return;
    m_nTouchedId = scroll()->rows().idAt(rowIndex());
    passTouch(&CAtom::hitTestBegan, touches);
}

void ExtensionItem::touchEnded(const plat::Fingers &touches)
{
    ExtensionScroll *owner = scroll();
    if (!showsTouchedRow())
        return;
    if (owner->arrangement() != ExtensionScroll::WrapPanel)
        showTouch(touches, *parentView()); // across the whole line
    owner->setIsTouched(true);
    owner->setSelectedIndex(rowIndex());
    owner->showBackgroundColor();
    if (!owner->isTable()) {
        owner->doProcessManagerForClick();
        passTouch(&CAtom::hitTestEnded, touches);
        return;
    }
    owner->takeToldClick();
    CAtom *taker = passTouch(&CAtom::hitTestEnded, touches);
    if (!owner->takeToldClick() && showsTouchedRow() && (!taker || !isSelfTouchEventAtom(*taker)))
        owner->doProcessManagerForClick(taker);
}

void ExtensionItem::drawRow()
{
    ExtensionScroll &owner = *scroll();
    setBackground(owner.isMarked(rowIndex()) ? owner.record()->getColorBack().getColor() : Qt::transparent);
    m_background = owner.backgroundImage(rowIndex());
    m_nDisplayType = owner.record()->displayType();
    if (!owner.isBlank(rowIndex())) {
        drawWidgets();
        owner.fitInputToItem(rowIndex());
        return;
    }
    for (const std::shared_ptr<CAtom> &widget : m_atomList) {
        if (plat::View *view = widget->getOwnView())
            view->setHidden(true);
    }
}

void ExtensionItem::loadPicture(CAtom &widget)
{
    if (dynamic_cast<RecordFileOwner *>(&widget) || isA(&widget, AtomKind::Picture))
        widget.asyncLoadEnding();
}

ExtensionScroll *ExtensionItem::scroll() const
{
    return static_cast<ExtensionScroll *>(m_pScroll.get());
}

CAtom *ExtensionItem::passTouch(bool (CAtom::*hitTest)(const plat::Fingers &), const plat::Fingers &touches)
{
    for (auto widget = m_atomList.rbegin(); widget != m_atomList.rend(); ++widget) {
        if (!showsTouchedRow() || scroll()->isBlank(rowIndex()))
            break;
        if ((**widget.*hitTest)(touches))
            return widget->get();
    }
    return nullptr;
}
