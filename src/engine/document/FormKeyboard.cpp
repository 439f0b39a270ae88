#include "engine/document/FormKeyboard.h"

#include "engine/document/FormRecords.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/roles/KeyboardField.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "foundation/device/SystemLib.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/TextBox.h"
#include "platform/controls/Toolbar.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"

#include <QHash>

namespace {

constexpr int Landscape = 3;

bool isTablet()
{
    return plat::Device::current().tablet;
}

bool isInside(const plat::View *view, const plat::View *outer)
{
    while (view && view != outer)
        view = view->parentView();
    return view;
}

} // namespace

FormKeyboard::FormKeyboard(VudirERer &document) : m_document(document)
{
    m_calls.hear("keyboardDidShow", [this](const QVariantMap &data) { keyboardDidShow(data["height"].toDouble()); });
    m_calls.hear("keyboardDidHide", [this](const QVariantMap &) { keyboardDidHide(); });
    m_calls.hear("nextKey", [this](const QVariantMap &) {
        KeyboardField *field =
            m_selectedAtom && m_selectedAtom->getAtomView() ? m_selectedAtom->asKeyboardField() : nullptr;
        if (field && plat::TextBox::focused() && !isEditedElsewhere())
            field->keyboardButton(KeyboardField::MoveNextTabAtom);
    });
}

bool FormKeyboard::setSelectedAtom(CAtom *atom)
{
    m_document.records().forgetFailure();
    if (atom == m_selectedAtom)
        return true;
    CAtom *before = m_selectedAtom;
    if (before && before->getScrollAtom())
        m_selectedScrollColAtom = before;
    m_selectedAtom = atom;
    return !before || m_document.records().leave(*before, atom);
}

void FormKeyboard::forgetAtom(CAtom *atom)
{
    if (m_selectedAtom == atom)
        m_selectedAtom = nullptr;
    if (m_selectedScrollColAtom == atom)
        m_selectedScrollColAtom = nullptr;
}

// The keyboard comes and goes

void FormKeyboard::keyboardDidShow(double height)
{
    if (!m_selectedAtom || isEditedElsewhere())
        return;
    m_nKeyBoardHeight = int(height);
    if (isA(m_selectedAtom, AtomKind::Input) || isExactly(m_selectedAtom, AtomKind::InputSpinner)) {
        VxLog::info("Keyboard Show");
        m_bKeyboard = true;
        const Attrib *attrib = m_selectedAtom->getAttrib();
        if (attrib && !attrib->isReadOnly())
            showToolbar();
    } else if (isExactly(m_selectedAtom, AtomKind::LumoMessenger)) {
        moveViewPositionByLumoMessenger();
    }
}

void FormKeyboard::keyboardDidHide()
{
    if (m_bKeyboard)
        VxLog::info("Keyboard Hide");
    m_bKeyboard = false;
}

// All open forms hear of the keyboard, also those that lie under another one.
bool FormKeyboard::isEditedElsewhere() const
{
    const plat::View *view = plat::TextBox::focused();
    const plat::View *own = m_selectedAtom->getAtomView();
    return view && own && !isInside(view, own);
}

void FormKeyboard::showToolbar()
{
    if (!m_bKeyboard || !m_selectedAtom)
        return;
    moveViewPostion();
    KeyboardField *field = m_selectedAtom->asKeyboardField();
    const bool isThere = m_pToolbar && m_pToolbar->parentView();
    if (isThere || !field) // the keyboard shows once more when it gets its toolbar
        return;
    if (auto toolbar = createButtonInToolBar()) {
        m_pToolbar = toolbar.get();
        field->setKeyboardToolbar(std::move(toolbar));
    }
}

void FormKeyboard::hideToolbar()
{
    restoreViewPostion();
}

std::unique_ptr<plat::Toolbar> FormKeyboard::createButtonInToolBar() const
{
    using Field = KeyboardField;
    QList<plat::Toolbar::Item> items;
    const auto add = [&](const QString &title, Field::Button button, bool strong = false) {
        const auto tapped = [atom = m_selectedAtom, owner = m_selectedAtom->weak_from_this(), button] {
            if (!owner.expired())
                atom->asKeyboardField()->keyboardButton(button);
        };
        items.append({plat::Bundle::text(title), tapped, strong});
    };

    const bool isInput = isA(m_selectedAtom, AtomKind::Input);
    const Attrib *attrib = m_selectedAtom->getAttrib();
    if (m_selectedAtom->isBindedPopup())
        add("Popup", Field::OpenPopup);
    switch (isInput && attrib ? attrib->getLinkType() : 0) {
    case 2:
        add("Call", Field::CallPhone);
        add("SMS", Field::ShowSmsModalView);
        break;
    case 3:
        add("Mail", Field::ShowEmailModalView);
        break;
    case 4:
        add("Location", Field::ShowLocationOnMap);
        add("Compute Distance", Field::ShowLocationDistance);
        add("Find Route", Field::FindRoute);
        break;
    case 5:
        add("Website", Field::ShowWebsiteModalView);
        break;
    default:
        break;
    }
    if (plat::Device::current().keyboard > 0) { // else tab, return and escape do their work
        items.append(plat::Toolbar::Item());    // the space that gives
        if (isInput)
            add("Next", Field::MoveNextTabAtom, true);
        add("Done", Field::TextViewDoneAction, true);
    }
    if (items.isEmpty())
        return nullptr;

    const double width = plat::Device::current().shownScreen().width();
    auto toolbar = std::make_unique<plat::Toolbar>(QRectF(0, 20, width, 44), true);
    toolbar->setItems(items);
    return toolbar;
}

// Moving the form

int FormKeyboard::moveViewPostion()
{
    FormController *controller = m_document.getUIViewController();
    if (!m_selectedAtom || !controller)
        return 0;
    scrollToSelected();
    VxRectangle rect = m_selectedAtom->getOriginalRectangle();
    const plat::View *view = m_selectedAtom->getAtomView();
    if (!m_selectedAtom->getScrollAtom() && view)
        rect = VxRectangle(view->frame());

    int top = rect.Top();
    CAtom *container = m_selectedAtom->getViewIndex() != 0 ? m_selectedAtom->getTabViewAtom() : nullptr;
    if (container) {
        if (const plat::View *drawer = drawerAround(view)) {
            const double place = drawer->frame().y() + view->map({0, 0}, drawer).y();
            return controller->moveViewPositionForSlidingView(int(place), m_nKeyBoardHeight);
        }
        top += container->getOriginalRectangle().Top();
        const Attrib *attrib = m_selectedAtom->getAttrib();
        if (!attrib || !attrib->isMultiline())
            top += rect.Height();
        const int place = view ? int(view->map({0, 0}, m_document.getUIView(0)).y()) : top;
        if (isInPane(view) || place > top) // below a thick tab bar, or in a tab view inside another one
            top = place;
    }
    return controller->moveViewPosition(top + belowTop(rect.Height()), m_nKeyBoardHeight);
}

const plat::View *FormKeyboard::drawerAround(const plat::View *view) const
{
    for (CAtom *atom : m_document.getTabViewAtomList()) {
        const TabPages *pages = atom->asTabPages();
        if (pages && pages->isSlidingView() && atom->getAtomView() && isInside(view, atom->getAtomView()))
            return atom->getAtomView();
    }
    return nullptr;
}

// Whether the view stands in a tab view, whose content may have been scrolled.
bool FormKeyboard::isInPane(const plat::View *view) const
{
    return std::ranges::any_of(m_document.getTabViewAtomList(),
                               [view](const CAtom *atom) { return isInside(view, atom->scrollView()); });
}

// The keyboard's "Next" also leads to widgets that are scrolled out of sight, too far for the keyboard's height.
void FormKeyboard::scrollToSelected()
{
    const plat::View *view = m_selectedAtom->getAtomView();
    const plat::ScrollView *form = m_document.getUIViewController()->scrollView();
    const plat::View *box = isInside(plat::TextBox::focused(), view) ? plat::TextBox::focused() : view;
    for (plat::View *outer = view ? view->parentView() : nullptr; outer; outer = outer->parentView()) {
        auto *scrollView = dynamic_cast<plat::ScrollView *>(outer);
        if (scrollView && (scrollView != form || form->scrolls)) {
            // In a row the view holds all cells, so that the box tells the place from left to right.
            const double top = view->map(view->bounds().topLeft(), scrollView).y();
            const double bottom = view->map(view->bounds().bottomLeft(), scrollView).y();
            const double left = box->map(box->bounds().topLeft(), scrollView).x();
            const double right = box->map(box->bounds().topRight(), scrollView).x();
            scrollView->reveal({left, top, right - left, bottom - top});
        }
        if (outer == form)
            return;
    }
}

// How much below the widget's top must stay in sight.
int FormKeyboard::belowTop(int height)
{
    if (CAtom *atom = m_selectedAtom->getScrollAtom()) {
        const RowScroll &scroll = *atom->asRowScroll();
        const int line = m_selectedAtom->rowIndex() / qMax(scroll.getColumnCount(), 1);
        const int first = scroll.scrollPageStart();
        const bool isShown = line >= first && line <= first + scroll.getRealRowCount() - 2;
        const int lines = scroll.isExpandScroll() || isShown ? line - first : 0;
        const VxRectangle rect = atom->getRectangle();
        return rect.Bottom() + rect.Height() * lines;
    }

    const bool isLandscape = getOrientation() == Landscape;
    const int band = isTablet() ? (isLandscape ? 342 : 686) : (isLandscape ? 85 : 190);
    const plat::View *area = m_selectedAtom->getAtomView();
    for (int level = 0; area && level < 2; ++level)
        area = area->parentView();
    FormController &controller = *m_document.getUIViewController();
    const plat::ScrollView *scrollView =
        area && area->tag == FormController::barTag ? nullptr : controller.scrollView();
    const double scale = scrollView ? scrollView->zoom() : controller.initialScale();
    const int below = scale > 0 ? int(band / scale) : band;
    if (height <= below)
        return height;
    if (scrollView)
        adjustContentHeight(height - below);
    return below;
}

// Makes the form's scroll content higher by that much than it is without the keyboard.
void FormKeyboard::adjustContentHeight(int height)
{
    FormController *controller = m_document.getUIViewController();
    plat::ScrollView *scrollView = controller ? controller->scrollView() : nullptr;
    if (!scrollView || height == m_nAdjustedContentHeight)
        return;
    const QSizeF content = scrollView->content();
    scrollView->setContent({content.width(), content.height() + height - m_nAdjustedContentHeight});
    m_nAdjustedContentHeight = height;
}

void FormKeyboard::restoreViewPostion()
{
    adjustContentHeight(0);
    if (FormController *controller = m_document.getUIViewController())
        controller->restoreViewPosition();
}

int FormKeyboard::moveViewPositionByLumoMessenger()
{
    FormController *controller = m_document.getUIViewController();
    if (!m_selectedAtom || !controller)
        return 0;
    return controller->moveViewPosition(m_selectedAtom->getOriginalRectangle().Bottom(), m_nKeyBoardHeight);
}

void FormKeyboard::restoreViewPositionByLumoMessenger()
{
    restoreViewPostion();
}

// What the device tells

int FormKeyboard::getOrientation() const
{
    if (m_selectedAtom)
        return m_selectedAtom->getUIInterfaceOrientation();
    const FormController *controller = m_document.getUIViewController();
    return controller ? controller->viewOrientation() : 1;
}

// Known before the keyboard shows, too. The keyboard of a computer covers nothing.
int FormKeyboard::getKeyBoardHeight() const
{
    return int(plat::Device::current().keyboard);
}

int FormKeyboard::getDeviceToolBarGapHeight() const
{
    struct Gap
    {
        int upright = 0;
        int other = 0;
    };
    static const QHash<QString, Gap> gaps = {
        {"iPhone11 Pro Max", {85, 10}}, {"iPhoneXS Max", {85, 10}}, {"iPhone12 Pro Max", {85, 10}},
        {"simulator", {85, 10}},        {"iPhone11", {75, 0}},      {"iPhoneXR", {75, 0}},
        {"iPhone11 Pro", {75, -60}},    {"iPhoneX", {75, -60}},     {"iPhoneXS", {75, -60}},
    };
    const FormController *controller = m_document.getUIViewController();
    const Gap gap = gaps.value(SystemLib::deviceType());
    return !controller || controller->viewOrientation() == 1 ? gap.upright : gap.other;
}
