#include "engine/widget/action/ActionJobs.h"

#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/KeyboardField.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/Information.h"
#include "engine/widget/LateTarget.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionType.h"
#include "engine/widget/action/CodeScanner.h"
#include "engine/widget/action/PostalButtonViewController.h"
#include "engine/widget/action/PostalWebView.h"
#include "engine/widget/action/TalkMessage.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Controller.h"
#include "platform/services/Cameras.h"
#include "platform/services/Contacts.h"
#include "platform/services/OtherApps.h"

namespace {

void present(const Action &button, std::shared_ptr<plat::Controller> screen)
{
    if (button.screen())
        button.screen()->present(std::move(screen), true);
}

// A call for later that is left out when the button, its row or its form has gone by then.
template <class... Args> auto later(Action &button, void (*call)(Action &, Args...))
{
    return [target = LateTarget(button), call](Args... args) {
        if (auto *self = target.get<Action>())
            call(*self, args...);
    };
}

void takeCode(Action &button, const QString &text)
{
    CAtom *target = atomBeside(button, button.getRefProperVar());
    if (isA(target, AtomKind::Input)) {
        target->setContentString(text, true);
        auto *field = dynamic_cast<Touch *>(target);
        if (field && field->isLoadField()) // as after typing: else the values of another record would stay
            field->onLoadAllField();
        target->onRunOperate();
    }
    if (Information *page = button.getInformation())
        page->pmVariable()->setAt(QStringLiteral("입력란"), QStringLiteral("QRCode"));
    button.raiseEvent(FormEvent::InputEnded, CVarArrayX::arguments({QStringLiteral("QRCode"), text}));
}

void takeAddress(Action &button, const PostalAddress &found)
{
    if (const auto *attrib = button.getAttrib<ActionAttrib>())
        found.setResult(button, attrib->postalCodeButtonInfo());
}

void takeContact(Action &button, const plat::Contacts::Person *person)
{
    const auto *attrib = button.getAttrib<ActionAttrib>();
    if (!person || !attrib)
        return;
    QStringList numbers;
    for (const auto &phone : person->phones)
        numbers << phone.second;
    const ContactButtonInfo targets = attrib->contactButtonInfo();
    const auto fill = [&button](const QString &name, const QString &text) {
        if (CAtom *target = atomBeside(button, name))
            target->setContentString(text, target->isScrollBinded()); // a list saves only rows that have changed
    };
    fill(targets.DisplayName, person->name);
    fill(targets.PhoneNumber, numbers.join(u','));
}

// Escapes what an address must not hold, and leaves its escapes alone.
QString getURLEncoding(const QString &address)
{
    return URLEncoding::escapedLoosePercents(URLEncoding::escaped(address.trimmed(), "-._~!$&'()*+,;=:@/?#[]%"));
}

} // namespace

void ActionJobs::registerAll()
{
    Action::setJob(ActionType::ExportCsv, exportCsv);
    Action::setJob(ActionType::ImportCsv, importCsv);
    Action::setJob(ActionType::Map, openMap);
    Action::setJob(ActionType::InputLink, runInputLink);
    Action::setJob(ActionType::ReadCode, readCode);
    Action::setJob(ActionType::Camera, openCamera);
    Action::setJob(ActionType::TalkMessage, sendTalkMessage);
    Action::setJob(ActionType::OpenUrl, openUrl);
    Action::setJob(ActionType::Share, share);
    Action::setJob(ActionType::PostalCode, findPostalCode);
    Action::setJob(ActionType::Contact, pickContact);
}

void ActionJobs::runInputLink(Action &button)
{
    CAtom *target = atomBeside(button, button.getRefProperVar());
    KeyboardField *field = isA(target, AtomKind::Input) ? target->asKeyboardField() : nullptr;
    if (field)
        field->executeLink();
}

void ActionJobs::openUrl(Action &button)
{
    const auto *attrib = button.getAttrib<ActionAttrib>();
    if (!attrib)
        return;
    const URLLinkInfo &info = attrib->urlLinkInfo();
    const QString text = info.linkType == URLLinkInfo::Constant ? info.constURL
                         : info.linkType == URLLinkInfo::IOS    ? info.iOSURL
                                                                : "";
    const QString address = getURLEncoding(button.getValueWithProperty(text));
    if (!address.isEmpty())
        plat::service<plat::OtherApps>().open(address);
}

void ActionJobs::readCode(Action &button)
{
    if (!plat::Cameras::checkCamera())
        return;
    const auto scanner =
        std::make_shared<CodeScanner>(QStringList{"QRCode", "Code39", "EAN-8", "EAN-13", "ITF", "Code128"});
    scanner->onCode = later(button, takeCode);
    present(button, scanner);
}

void ActionJobs::openCamera(Action &button)
{
    CAtom *target = atomBeside(button, button.getRefProperVar());
    if (isA(target, AtomKind::Scan))
        target->actionAtomExecute(&button);
}

void ActionJobs::findPostalCode(Action &button)
{
    const FrameAttrib *frame = button.getDocument() ? button.getDocument()->getFrameAttrib() : nullptr;
    const auto screen = std::make_shared<PostalButtonViewController>(frame && frame->isHorizonalView());
    screen->completePostal = later(button, takeAddress);
    present(button, screen);
}

void ActionJobs::pickContact(Action &button)
{
    plat::service<plat::Contacts>().pick(later(button, takeContact));
}

void ActionJobs::share(Action &button)
{
    const auto *attrib = button.getAttrib<ActionAttrib>();
    if (!attrib)
        return;
    const ShareButtonInfo &info = attrib->shareButtonInfo();
    QVariantList items = {button.getValueWithProperty(info.title), button.getValueWithProperty(info.message)};
    const CAtom *picture = atomBeside(button, info.imagePath);
    if (isA(picture, AtomKind::Scan) && picture->getAttrib() && !picture->getAttrib()->isCharType()) {
        const QImage image = plat::decoded(picture->getImageData());
        if (!image.isNull())
            items << image;
    }
    plat::service<plat::OtherApps>().share(items, button.getAtomView(), [](bool) {});
}

void ActionJobs::sendTalkMessage(Action &button)
{
    const auto *attrib = button.getAttrib<ActionAttrib>();
    if (!attrib)
        return;
    const auto value = [&button](const QString &text) {
        const CAtom *atom = atomBeside(button, text);
        return atom ? atom->getContentString(false) : text;
    };
    TalkMessage{value(attrib->message()), value(attrib->messageUrl()), value(attrib->imageUrl())}.send();
}
