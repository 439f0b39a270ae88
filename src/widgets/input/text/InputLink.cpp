#include "widgets/input/text/InputLink.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/FormOpener.h"
#include "engine/widget/action/ActionJobs.h"
#include "foundation/device/LocationLib.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/services/OtherApps.h"
#include "widgets/input/text/Input.h"
#include "widgets/input/text/InputAttrib.h"

namespace {

enum LinkType { Phone = 2, Mail, Place, WebSite };

void tell(const QString &text)
{
    plat::show({.text = text, .buttons = {plat::Bundle::text("OK")}});
}

QString phoneNumber(const QString &text)
{
    QString number;
    for (const QChar letter : text) {
        if ((letter >= u'0' && letter <= u'9') || letter == u'+' || letter == u'*' || letter == u'#')
            number += letter;
    }
    return number;
}

void call(const QString &number)
{
    // In an address a # begins the part that stays with the caller.
    if (!number.isEmpty() && !plat::service<plat::OtherApps>().open("tel:" + QString(number).replace('#', "%23")))
        tell(plat::Bundle::text("Input_no app"));
}

void write(bool isMail, const QString &receiver)
{
    if (receiver.isEmpty())
        return;
    plat::service<plat::OtherApps>().compose({.mail = isMail, .to = {receiver}}, [isMail](plat::OtherApps::Sent sent) {
        if (sent == plat::OtherApps::Failed)
            tell(plat::Bundle::text(isMail ? "No mail program" : "Input_no app"));
    });
}

QString distanceText(double metres)
{
    const QString distance = metres < 1000 ? QStringLiteral("%1 m").arg(qRound(metres))
                                           : QStringLiteral("%1 km").arg(metres / 1000, 0, 'f', 1);
    return plat::Bundle::text("Input_distance").arg(distance);
}

// Asks once where the device is. Others who listen to the location go on doing so.
void askPlace(const std::function<void(const LocationLib::Fix *)> &answer)
{
    auto &places = plat::service<plat::Location>();
    const auto onFix = places.onFix;
    const auto onError = places.onError;
    const auto end = [&places, onFix, onError] {
        if (!onFix)
            places.stop();
        places.onError = onError;
        places.onFix = onFix;
    };
    places.onFix = [=](const QList<LocationLib::Fix> &fixes) {
        const auto [tellOthers, answerNow, endNow] =
            std::tuple(onFix, answer, end); // the next line drops this function
        endNow();
        if (tellOthers)
            tellOthers(fixes);
        answerNow(&fixes.last());
    };
    places.onError = [=](const QString &error) {
        const auto [tellOthers, answerNow, endNow] = std::tuple(onError, answer, end);
        endNow();
        if (tellOthers)
            tellOthers(error);
        answerNow(nullptr);
    };
    places.ask(false);
    places.start(100, 0);
}

void showDistance(Input &input, const QString &address)
{
    const LocationLib::Fix goal = LocationLib::getLocationOfAddress(address);
    if (goal.latitude == 0 && goal.longitude == 0) {
        if (!plat::shownAlert()) // the search may have shown an alert already
            tell(plat::Bundle::text("Input_no address"));
        return;
    }
    askPlace([goal, weak = std::weak_ptr(shared(&input))](const LocationLib::Fix *here) {
        const std::shared_ptr<Input> self = weak.lock();
        if (!self || !self->getDocument())
            return; // the form has gone meanwhile
        tell(here ? distanceText(LocationLib::getLocationDistance(*here, goal)) : plat::Bundle::text("Input_no place"));
    });
}

} // namespace

void InputLink::run(Input &input, KeyboardField::Button action)
{
    const QString text = input.getContentString(false).trimmed();
    plat::Controller *from = input.screen();
    FormOpener *screens = FormOpener::sharedInstance();
    if (text.isEmpty())
        return;
    switch (action) {
    case KeyboardField::CallPhone:
        call(phoneNumber(text));
        break;
    case KeyboardField::ShowSmsModalView:
        write(false, phoneNumber(text));
        break;
    case KeyboardField::ShowEmailModalView:
        write(true, text);
        break;
    case KeyboardField::ShowLocationOnMap:
        if (from && screens)
            screens->openMap(text, *from);
        break;
    case KeyboardField::ShowLocationDistance:
        showDistance(input, text);
        break;
    case KeyboardField::FindRoute:
        if (const AppSetting *setting = input.appSetting())
            ActionJobs::showRoute(text, *setting);
        break;
    case KeyboardField::ShowWebsiteModalView:
        if (from && screens)
            screens->openPage(text, *from);
        break;
    default:
        break;
    }
}

void InputLink::executeLink(Input &input)
{
    const auto *attrib = input.getAttrib<InputAttrib>();
    const int type = attrib ? attrib->getLinkType() : 0;
    if (type <= 1 || input.getContentString(false).isEmpty())
        return;
    if (type == Phone || type == Mail || type == WebSite) {
        run(input, type == Phone  ? KeyboardField::CallPhone
                   : type == Mail ? KeyboardField::ShowEmailModalView
                                  : KeyboardField::ShowWebsiteModalView);
        return;
    }
    static constexpr KeyboardField::Button actions[] = {KeyboardField::ShowLocationOnMap,
                                                        KeyboardField::ShowLocationDistance, KeyboardField::FindRoute};
    const auto chosen = [weak = std::weak_ptr(shared(&input))](int button, const QString &) {
        const std::shared_ptr<Input> self = weak.lock();
        if (self && self->getDocument() && button >= 0 && button < int(std::size(actions)))
            run(*self, actions[button]);
    };
    plat::show({.buttons = {plat::Bundle::text("Location"), plat::Bundle::text("Compute Distance"),
                            plat::Bundle::text("Find Route"), plat::Bundle::text("Cancel")},
                .sheet = true,
                .anchor = input.getAtomView(),
                .answered = chosen});
}
