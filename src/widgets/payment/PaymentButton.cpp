#include "widgets/payment/PaymentButton.h"

#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/MsgHandler.h"
#include "engine/widget/bases/LabelAttrib.h"
#include "foundation/graphics/ObjectFont.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "platform/touch/Touches.h"
#include "widgets/payment/PaymentPage.h"

namespace {

constexpr double Delay = 0.1;
const QString g_paymentFailed = "결제 실패";
const QString g_tapCall = "paymentTap";

void setBackground(plat::Button &button, const LabelAttrib &attrib)
{
    button.setBackground(attrib.getColorBack().getColor());
    if (const ObjectImage *image = attrib.getImage(attrib.getImageKey())) {
        button.setBack(image->getImage(button.bounds().size()));
    } else if (attrib.getColorBack().getAlpha() != 0) {
        const auto look = [](const char *name) { return plat::Picture(plat::Bundle::image(name), 8, 8); };
        button.setBack(look("button_small.9"));
        button.setBack(look("button_small_disable.9"), plat::Button::Disabled);
        button.setBack(look("button_small_on.9"), plat::Button::Highlighted);
    }
}

} // namespace

const ScriptMember<PaymentButton> PaymentButton::s_members[] = {
    {0, MemberId::Hidden, &PaymentButton::get_GdiProperty, &PaymentButton::set_GdiProperty},
    {1, MemberId::Disabled, &PaymentButton::get_GdiProperty, &PaymentButton::set_GdiProperty},
};

const ScriptAction<PaymentButton> PaymentButton::s_actions[] = {
    {2, 814, &PaymentButton::raw_PG}, // pay
};

void PaymentButton::paymentFailedEvent(const QString &text)
{
    raiseNestedEvent(WidgetEvent::PaymentFailed, CVarArrayX::arguments({text.isEmpty() ? g_paymentFailed : text}));
}

void PaymentButton::openPage(const QString &result)
{
    m_calls.after(Delay, [this, result] {
        if (result.contains("?C="))
            callReference(result.section("?C=", 0, 0), collectRefAtom(result.section("?C=", 1)));
    });
}

void PaymentButton::initControl()
{
    const auto *attrib = getAttrib<LabelAttrib>();
    auto *button = attrib ? makeControl<plat::Button>() : nullptr;
    if (!button)
        return;
    if (!usesOpacity())
        button->setAlpha(1);
    setBackground(*button, *attrib);
    button->setTitle(attrib->getTitle());
    if (const ObjectFont *font = attrib->getFont(attrib->getFontKey()))
        button->label().setFont(Font::systemFont(font->getFont().style(), font->getFont().getPixelSize()));
    button->setTitleColour(attrib->getColorFore().getColor());
    button->setTitleColour(QColor(85, 85, 85), plat::Button::Disabled);
    button->setEnabled(!attrib->isDisabled());
    button->onTap = [this](plat::Button &) {
        selectTouchedRow(*this);
        onAction();
    };
}

void PaymentButton::drawItem()
{
    CAtom::drawItem();
    if (auto *button = control<plat::Button>()) {
        button->takesTouches = !getAttrib()->isDisabled();
        button->setEnabled(button->takesTouches);
    }
}

void PaymentButton::closeAtom()
{
    m_calls.cancel(g_tapCall);
    endWait();
    Label::closeAtom();
}

ScriptResult PaymentButton::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult PaymentButton::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult PaymentButton::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void PaymentButton::onAction()
{
    if (std::exchange(m_bWaiting, true))
        return; // a double tap pays once
    showWaitView();
    const auto goOn = [this] {
        lazyOnAction();
        m_calls.after( // taps that were made meanwhile only come now
            plat::Touches::tapPause, [this] { endWait(); }, g_tapCall);
    };
    m_calls.after(Delay, goOn, g_tapCall);
    // What has been typed is to be paid. Last, since a script that hears of it may close the form.
    plat::TextBox::leaveAll(nullptr);
}

// Unlike with other buttons, the steps after the event run whatever the handler answers.
void PaymentButton::lazyOnAction()
{
    if (processEvent(Processing::Before, WidgetEvent::Click) == Processing::Cancelled)
        return;
    if (MsgHandler::CALL_MSG_HANDLER(this, WidgetEvent::Click) >= 0)
        pay();
    processEvent(Processing::After, WidgetEvent::Click);
}

ScriptResult PaymentButton::raw_PG(const CVarArrayX &, VariantX &)
{
    pay();
    return ScriptResult::Done;
}

void PaymentButton::pay()
{
    if (!hasClosed() && !dynamic_cast<PaymentPage *>(plat::Controller::top()))
        onPayment();
}

void PaymentButton::present(const std::shared_ptr<plat::Controller> &page)
{
    if (screen())
        screen()->present(page, true);
}

bool PaymentButton::isHorizontal() const
{
    const FrameAttrib *frame = getDocument() ? getDocument()->getFrameAttrib() : nullptr;
    return frame && frame->isHorizonalView();
}

QString PaymentButton::encodedValue(const QString &reference) const
{
    return URLEncoding::urlEncodeUsingEncoding(getValueWithProperty(reference), TextEncoding::Utf8);
}

void PaymentButton::endWait()
{
    if (std::exchange(m_bWaiting, false))
        hideWaitView();
}
