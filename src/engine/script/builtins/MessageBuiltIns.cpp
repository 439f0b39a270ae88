#include "engine/app/AppHost.h"
#include "engine/document/CScriptDoc.h"
#include "engine/roles/FormController.h"
#include "engine/script/ScriptFunction.h"
#include "engine/script/ScriptMessageInfo.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/builtins/PhoneSettings.h"
#include "engine/script/objects/FuncServer.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/DateLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/LeadingNumber.h"
#include "platform/core/Calls.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Screen.h"
#include "platform/screen/Toast.h"
#include "platform/services/Notifications.h"

#include <QTimeZone>

namespace {

plat::Calls &later()
{
    static plat::Calls calls;
    return calls;
}

// A message box by its type: the captions, and what the script gets for each button.
struct Box
{
    int type;
    const char *first;
    int firstCode;
    const char *second = nullptr; // null: there is one button
    int secondCode = 0;
};

enum { Confirmed = 1013, NoBox = 1012 };

const Box s_boxes[] = {
    {0, "OK", Confirmed},
    {1013, "OK", Confirmed},
    {1014, "OK", Confirmed, "Cancel", 1021},
    {1015, "Retry", 1022, "Ignore", 1026},
    {1016, "Yes", 1023, "No", 1024},
};

// The busy indicator shows while the script answers a button, and a moment longer.
void answerButton(const DocumentLink &document, const std::function<void()> &work)
{
    const auto form = [document] { return document ? document->getUIViewController() : nullptr; };
    later().after(0.05, work);
    if (!form())
        return;
    form()->showWaitView();
    later().after(0.15, [form] {
        if (form())
            form()->hideWaitView();
    });
}

// What goes only with the app. nullptr: it was left.
plat::View *appView(const FuncServer &server)
{
    plat::View *screen = server.screen();
    if (!screen)
        return nullptr;
    const FormController *form = server.getDocument() ? server.getDocument()->getUIViewController() : nullptr;
    auto *app = form ? dynamic_cast<plat::Controller *>(form->pAppViewController()) : screen->controller();
    while (app && !dynamic_cast<AppHost *>(app))
        app = app->presenter();
    return app ? app->view() : screen;
}

// A box with two buttons and no functions for them holds the script up until it is answered.
ScriptResult raw_ShowMessage(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = 0;
    VxLog::debug(args[1].toStringX());
    const int type = args[2].toInt();
    if (type == NoBox) {
        value = Confirmed;
        return ScriptResult::Done;
    }
    const auto box =
        std::find_if(std::begin(s_boxes), std::end(s_boxes), [type](const Box &b) { return b.type == type; });
    if (box == std::end(s_boxes))
        return ScriptResult::NoRecord;
    plat::View *app = appView(server);
    if (!app)
        return ScriptResult::Done;

    plat::Alert alert{.title = args[4].toStringX(),
                      .text = args[1].toStringX(),
                      .buttons = {plat::Bundle::text(box->first)},
                      .anchor = app};
    if (box->second)
        alert.buttons += plat::Bundle::text(box->second);
    const ScriptFunction first(server.getDocument(), args[5].toStringX());
    const ScriptFunction second(server.getDocument(), args[6].toStringX());
    const DocumentLink document = server.getDocument();
    if (!first.isEmpty() || !second.isEmpty()) {
        alert.answered = [=](int button, const QString &) {
            answerButton(document, [=] { (button == 1 ? second : first).call(); });
        };
        plat::show(alert);
        return ScriptResult::Done;
    }
    if (!box->second) {
        plat::show(alert);
        value = Confirmed;
        return ScriptResult::Done;
    }
    if (const std::optional<int> answer = ScriptMessageInfo::sharedInstance()->takeAnswer()) {
        value = *answer;
        return ScriptResult::Done;
    }
    const auto script = std::make_shared<PausedScript>();
    alert.answered = [=, one = *box](int button, const QString &) {
        answerButton(document, [=] { script->resume(button == 1 ? one.secondCode : one.firstCode); });
    };
    plat::show(alert);
    throw ScriptPause(script);
}

// It stays while the app's forms come and go.
void showToast(const FuncServer &server, const QString &text, double seconds, const QString &action = {},
               const std::function<void()> &onAction = {})
{
    if (plat::View *app = appView(server))
        plat::toast(text, seconds, plat::Spot::Bottom, action, onAction, *app);
}

// A date, a date with time, or milliseconds from now. Without a time the date means now.
QDateTime timeOf(const QString &when)
{
    const QDateTime date = when.size() == 8 ? DateLib::dateWithString(when) : DateLib::dateTimeWithString(when);
    const QDateTime now = plat::Device::now();
    if (date.isValid())
        return QDateTime(date.date(), date.time(), now.timeZone());
    const qint64 seconds = LeadingNumber(when).toInt64() / 1000; // a month has more milliseconds than an int
    return seconds > 0 ? now.addSecs(seconds) : QDateTime();
}

ScriptResult raw_ShowNotification(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    enum { Schedule = 1101, Cancel = 1102 };
    auto &notifications = plat::service<plat::Notifications>();
    const QString id = args[2].toStringX();
    if (args[1].toInt() == Schedule) {
        if (args.argCount() < 5)
            return ScriptResult::BadArguments;
        const QString text = args[4].toStringX();
        value = !text.isEmpty();
        if (text.isEmpty())
            return ScriptResult::Done;
        const QDateTime time = timeOf(args[5].toStringX());
        if (time.isValid() && time < plat::Device::now())
            notifications.cancel(id); // the new notification replaces the old one, and its time never comes
        else
            notifications.set({.id = id, .title = args[3].toStringX(), .text = text, .at = time});
        showToast(server, text, 1);
    } else if (args[1].toInt() == Cancel) {
        value = !id.isEmpty();
        if (!id.isEmpty())
            notifications.cancel(id);
    }
    return ScriptResult::Done;
}

// Tells the script when the user opens a notification, after whoever was told before.
struct NotificationListener
{
    DocumentLink document;
    std::function<void(const plat::Notifications::Alarm &, bool)> before;

    void operator()(const plat::Notifications::Alarm &alarm, bool isTapped) const
    {
        const DocumentLink listener = document;
        if (before)
            before(alarm, isTapped);
        if (isTapped && listener)
            listener->callMsgHandlerWithEventId(FormEvent::InputEnded,
                                                CVarArrayX::arguments({QString("Notification"), VariantX()}));
    }
};

ScriptResult raw_ShowNotificationChannel(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    VxLog::debug(QStringLiteral("ShowNotificationChannel: %1 %2 %3 %4")
                     .arg(args[1].toStringX(), args[2].toStringX(), args[3].toStringX(), args[4].toStringX()));
    auto &notifications = plat::service<plat::Notifications>();
    auto &onArrival = notifications.onArrival;
    if (auto *listener = onArrival.target<NotificationListener>())
        listener->document = server.getDocument();
    else
        onArrival = NotificationListener{server.getDocument(), onArrival};
    notifications.set({.id = "Notification_Identifier", .text = args[3].toStringX() + ' ' + args[4].toStringX()});
    return ScriptResult::Done;
}

ScriptResult raw_ShowToastMessage(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    showToast(server, args[1].toStringX(), 2);
    return ScriptResult::Done;
}

ScriptResult raw_ShowSnackBarMessage(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    const ScriptFunction function(server.getDocument(), args[3].toStringX());
    showToast(server, args[1].toStringX(), 4, args[2].toStringX(), [function] { function.call(); });
    return ScriptResult::Done;
}

// AppExit and batteryOptimizations answer as if nobody served them, which scripts may know.

ScriptResult raw_AppExit(FuncServer &server, int, const CVarArrayX &, VariantX &)
{
    if (server.screen())
        later().after(0, [] { plat::Screen::close(); });
    return ScriptResult::NotServed;
}

ScriptResult raw_batteryOptimizations(FuncServer &, int, const CVarArrayX &, VariantX &)
{
    PhoneSettings::openBattery();
    return ScriptResult::NotServed;
}

// Message boxes, notifications, and the ways out of the app.
const BuiltIns s_builtIns{
    {2, "ShowMessage", 103, 1, raw_ShowMessage},
    {90, "ShowNotification", 803, 2, raw_ShowNotification},
    {226, "ShowToastMessage", 0, 1, raw_ShowToastMessage},
    {310, "ShowNotificationChannel", 0, 4, raw_ShowNotificationChannel},
    {315, "ShowSnackBarMessage", 0, 1, raw_ShowSnackBarMessage},
    {316, "AppExit", 0, 0, raw_AppExit},
    {317, "batteryOptimizations", 0, 0, raw_batteryOptimizations},
};

} // namespace
