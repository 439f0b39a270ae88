/*
 * Gives scripts the built-in functions that lead out of the app. The table at the end ties names
 * and codes to the raw_ handlers, which read their arguments from args[1] on and put an answer, if
 * they have one, into value. Each handler returns ScriptResult::Done even when it could do
 * nothing, so a script learns of a failure only through value. Opening other apps ends in open(),
 * files are looked up through ScriptFiles, and the contact functions first pass mayUseContacts().
 */
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/roles/ScriptParts.h"
#include "engine/script/ScriptFunction.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/builtins/PhoneSettings.h"
#include "engine/script/builtins/ScriptFiles.h"
#include "engine/script/objects/AnnotationServer.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/script/objects/FuncServer.h"
#include "engine/script/objects/GeoPointServer.h"
#include "engine/script/objects/PathServer.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "foundation/device/ContactLib.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/text/YoutubeUtils.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "platform/io/Pasteboard.h"
#include "platform/services/OtherApps.h"
#include "platform/services/Permission.h"

#include <QDataStream>
#include <QFile>

namespace {

bool open(const QString &address)
{
    return plat::service<plat::OtherApps>().open(address);
}

// Other apps

void previewFile(const FuncServer &server, const QString &text)
{
    // A text that leads outside the permitted folders and a file that does not exist both end as
    // an empty path, so the user sees the same message for either.
    const QString path = ScriptFiles::existing(ScriptFiles(server.getDocument()).path(text));
    if (path.isEmpty())
        server.showAlertMessage(plat::Bundle::text("No Filename"));
    else
        plat::service<plat::OtherApps>().preview(path);
}

// The verbs are Korean words that scripts pass literally: run, check whether installed, install,
// and open an app of this engine by its id. They are compared exactly, and an unknown verb gives
// false.
bool runVerb(const QString &target, const QString &verb)
{
    if (verb == QStringLiteral("실행"))
        return open(target.indexOf("://") > 0 ? target : target + "://");
    // Here the target has to be the bare scheme, since "://" is appended in any case.
    if (verb == QStringLiteral("설치확인"))
        return plat::service<plat::OtherApps>().canOpen(target + "://");
    if (verb == QStringLiteral("설치"))
        return open(target.startsWith("itms-services") ? target : StringLib::httpString(target));
    if (verb == QStringLiteral("조렐앱"))
        return open("zorelengine://appid=" + target);
    return false;
}

// Leaves texts and files on boards, where the other app finds them.
bool handOver(const FuncServer &server, const QString &scheme, const QStringList &texts)
{
    // Two lists grow side by side: board takes each text as it stands, data takes the contents of
    // the file where a text names one.
    const QString textType = "public.utf8-plain-text";
    QList<plat::Pasteboard::Item> board;
    QList<plat::Pasteboard::Item> data;
    for (const QString &text : texts) {
        board.append({{textType, text.toUtf8()}});
        // The "@PATH:" mark is not cut off here; path() receives it together with the text.
        if (!text.startsWith("@PATH:")) {
            data.append({{textType, text.toUtf8()}});
            continue;
        }
        QFile file(ScriptFiles::existing(ScriptFiles(server.getDocument()).path(StringLib::trimAll(text))));
        const QByteArray bytes = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
        // A file that is missing, unreadable or empty adds nothing, so data can be shorter than
        // board and positions in the two need not match.
        if (!bytes.isEmpty())
            data.append({{"data", bytes}});
    }
    plat::Pasteboard::setItems(board, "ZorelEngine_ShellExecute");
    plat::Pasteboard::setItems(data, "ZorelEngine_ShellExecute_ForData");
    // The third board carries both lists in one block of bytes. QDataStream writes no names, so
    // the reader has to take the texts first and the data second; changing this order breaks the
    // other app's reading.
    QByteArray both;
    QDataStream stream(&both, QIODevice::WriteOnly);
    stream << texts << data;
    plat::Pasteboard::setItems({{{"riz.ArozuZurire.ShellExecute", both}}});
    // The boards are filled before this call, because the other app may read them as soon as it
    // opens.
    return open(scheme + "://returned=zorelengine");
}

ScriptResult raw_ShellExecute(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = false;
    const QString target = args[1].toStringX();
    if (target.isEmpty() || !server.screen())
        return ScriptResult::Done;
    // The number of arguments chooses the action: one previews a file, two apply a verb to a
    // target, three hand texts to another app. A preview leaves value false even when it succeeds.
    if (args.argCount() == 1)
        previewFile(server, target);
    else if (args.argCount() == 2)
        value = runVerb(target, args[2].toStringX());
    else if (args.argCount() == 3)
        value = handOver(server, target, args[3].toArray());
    return ScriptResult::Done;
}

// The widgets and their values, for the form that another app opens.
QString widgetPart(const FuncServer &server, const QString &variables)
{
    // For "a, b" with the values 1 and 2 the result is "&varinfo=a=1,b=2". Names without a widget
    // are left out, and without a form only "&varinfo=" remains. The values are not escaped here;
    // the caller does that for the whole part.
    QString part = "&varinfo=";
    const auto *form = dynamic_cast<const VudirERer *>(server.getDocument());
    const QStringList names = variables.split(',');
    for (qsizetype i = 0; form && i < names.size(); ++i) {
        const QString name = StringLib::trimAll(names[i]);
        const CAtom *atom = form->getAtomByVaName(name);
        if (atom)
            part += name + '=' + atom->getContentString(true) + (i + 1 < names.size() ? "," : "");
    }
    return part;
}

ScriptResult raw_ZorelShellExecute(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = false;
    const QString module = StringLib::trimAll(args[1].toStringX());
    if (module.isEmpty() || !server.screen())
        return ScriptResult::Done;
    // Widgets are sent along only when there are exactly two arguments. Otherwise the address ends
    // after the module.
    const QString widgets = args.argCount() == 2 ? widgetPart(server, args[2].toStringX()) : "";
    const auto escaped = [](const QString &text) {
        return URLEncoding::urlEncodeUsingEncoding(text, TextEncoding::Utf8);
    };
    value = open("zorelengine://module=" + escaped(module) + escaped(widgets));
    return ScriptResult::Done;
}

ScriptResult raw_GPSSetting(FuncServer &, int code, const CVarArrayX &, VariantX &value)
{
    // The table enters this handler twice under one name, and the code tells which call was meant.
    // The numbers must therefore agree with the third column there.
    enum { IsAllowed = 185, OpenSettings = 194 };
    if (code == IsAllowed)
        value = plat::Permission("Location").access() >= plat::Access::WhileUsed;
    else if (code == OpenSettings)
        value = PhoneSettings::openApp();
    return ScriptResult::Done;
}

ScriptResult raw_MockLocations(FuncServer &, int, const CVarArrayX &, VariantX &value)
{
    // The answer is fixed; nothing on the device is looked up.
    value = false;
    return ScriptResult::Done;
}

// A folder needs no permission here; the script hears at once that it may go on.
ScriptResult raw_FolderAuthority(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    VxLog::debug(
        QStringLiteral("folderAuthority: %1 %2 %3").arg(args[1].toStringX(), args[2].toStringX(), args[3].toStringX()));
    // The second argument names the script function to call, and the others are only logged. The
    // call is delayed, so the script that asked can go on first.
    ScriptFunction(server.getDocument(), args[2].toStringX()).callAfter(0.1);
    return ScriptResult::Done;
}

// Outside services

ScriptResult raw_WebServiceRequest(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const QString address = args[1].toStringX();
    // Upper case lets scripts write "get" or "Post". Any method other than these two sends
    // nothing, and the reply stays empty.
    const QString method = args[2].toStringX().toUpper();
    const QString parameters = args[3].toStringX();
    // Only the length of the parameters is logged, and below only that of the reply, so their
    // contents stay out of the log.
    VxLog::debug(
        QStringLiteral("웹서비스 - %1 / %2 / %3").arg(HttpLib::loggedAddress(address), method).arg(parameters.size()));
    HttpLib client;
    QVariant reply;
    // For GET the parameters become the query, and the whole address is escaped. For POST they
    // travel as the body just as the script wrote them, so the script must have encoded them as
    // form data.
    if (method == QLatin1String("GET"))
        reply = client.get(URLEncoding::escapedAddress(address + '?' + parameters), "", HttpLib::Text); // may be typed
    else if (method == QLatin1String("POST"))
        reply = client.post(address, parameters, HttpLib::Text, {.contentType = "application/x-www-form-urlencoded"});
    VxLog::debug(QStringLiteral("웹서비스 결과 - %1").arg(reply.toString().size()));
    value = StringLib::nonString(reply.toString());
    return ScriptResult::Done;
}

ScriptResult raw_YoutubeVideoUrl(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    value = StringLib::nonString(YoutubeUtils::getVideoUrlFromPageUrl(args[1].toStringX()));
    return ScriptResult::Done;
}

ScriptResult raw_OpenAuthorization(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    // The value is empty whether or not an authorization begins. Only "Youtube" in exactly this
    // spelling starts one, and a document is needed for it.
    value = QString("");
    if (args[1].toStringX() == QLatin1String("Youtube") && server.getDocument())
        ScriptParts::instance().authorizeVideoService(*server.getDocument(), args[2].toStringX(), args[3].toStringX());
    return ScriptResult::Done;
}

// Nothing is sent, and there is no login that would have to be closed.
ScriptResult raw_KakaotalkService(FuncServer &, int, const CVarArrayX &, VariantX &value)
{
    value = true;
    return ScriptResult::Done;
}

ScriptResult raw_StoreMove(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    const QString market = args[1].toStringX();
    const QString appNumber = args[3].toStringX();
    FormController *form = server.getDocument() ? server.getDocument()->getUIViewController() : nullptr;
    // The market and the app's number are required, while the second argument may be empty.
    // Nothing happens unless the form is on a screen.
    if (!market.isEmpty() && !appNumber.isEmpty() && form && form->screen())
        ScriptParts::instance().openStorePage(*form->screen(), market, args[2].toStringX(), appNumber);
    return ScriptResult::Done;
}

ScriptResult raw_FirebaseAddUser(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    const auto *form = dynamic_cast<const VudirERer *>(server.getDocument());
    const CAtom *image = form && args.argCount() >= 3 ? form->getAtomByVaName(args[3].toStringX()) : nullptr;
    const bool hasImage = isA(image, AtomKind::Scan);
    const QByteArray picture = hasImage ? image->getImageData() : QByteArray();
    // Without a Scan widget the user is added with an empty picture. When there is such a widget
    // but it holds no picture yet, the user is not added at all, and the script is not told.
    if (!hasImage || !picture.isEmpty())
        ScriptParts::instance().addChatUser(args[1].toStringX(), args[2].toStringX(), picture);
    return ScriptResult::Done;
}

// Places on the map

ScriptResult raw_MapGeoPoint(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    value.setValueWithCObjectX(std::make_shared<GeoPointServer>(args[1].toDouble(), args[2].toDouble()));
    return ScriptResult::Done;
}

ScriptResult raw_CreateRoute(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    value.setValueWithCObjectX(std::make_shared<PathServer>(args[1].toDouble(), args[2].toDouble()));
    return ScriptResult::Done;
}

ScriptResult raw_CreateAnnotation(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    // The first two arguments are read as numbers, the remaining four as texts.
    value.setValueWithCObjectX(std::make_shared<AnnotationServer>(args[1].toDouble(), args[2].toDouble(),
                                                                  args[3].toStringX(), args[4].toStringX(),
                                                                  args[5].toStringX(), args[6].toStringX()));
    return ScriptResult::Done;
}

// The address book

// The first time the user is asked, and `later` runs when he agrees.
bool mayUseContacts(const FuncServer &server, const std::function<void()> &later)
{
    // While the question is still open, the access read at the end is not granted and the caller
    // gets false; `later` then does the work once the user agrees. After an earlier refusal nobody
    // is asked again and `later` never runs. Without a screen no question is put.
    const plat::Permission permission("Contacts");
    if (permission.access() == plat::Access::NotAsked && server.screen())
        permission.ask(plat::Access::WhileUsed, [later](bool isAllowed) {
            if (isAllowed)
                later();
        });
    return permission.access() >= plat::Access::WhileUsed;
}

ScriptResult raw_ContactSearch(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const auto contacts =
        std::make_shared<CDataTableServer>(server.getDocument() && server.getDocument()->isEblSource());
    std::optional<VxDataTable> table;
    // Nothing is done later here, because the result has already gone back to the script when the
    // user agrees; the script has to search again. Until access is granted the table comes from
    // getContactDataTable() instead of a search.
    if (args.argCount() == 0)
        table = mayUseContacts(server, [] {}) ? ContactLib::searchAll() : ContactLib::getContactDataTable();
    // With arguments there is no table. The script still receives an object, attached to nothing,
    // and the error is only logged.
    contacts->attach(table ? &*table : nullptr);
    if (!table)
        VxLog::error("DataTableServer attach ERROR");
    value.setValueWithCObjectX(contacts);
    return ScriptResult::Done;
}

ScriptResult raw_ContactInsert(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    // Mail and address count only when all five arguments are given, as the fourth and fifth. The
    // third is not read in either case.
    const bool isWhole = args.argCount() == 5;
    // The texts are copied into the lambda because it may run long after this call has returned
    // and args is gone. Hyphens are taken out of the number, so "555-0100" is stored as "5550100".
    const auto insert = [name = args[1].toStringX(), number = args[2].toStringX().remove('-'),
                         mail = isWhole ? args[4].toStringX() : "", address = isWhole ? args[5].toStringX() : ""] {
        return ContactLib::insertContact(name, number, mail, address);
    };
    // False can also mean that the user is still being asked. The contact may then be inserted
    // later without the script hearing of it.
    value = mayUseContacts(server, insert) && insert();
    return ScriptResult::Done;
}

// Other apps, contacts, places and outside services.
const BuiltIns s_builtIns{
    {19, "ShellExecute", 120, 1, raw_ShellExecute},
    {85, "ContactSearch", 0, 0, raw_ContactSearch},
    {87, "ContactInsert", 0, 2, raw_ContactInsert},
    {88, "WebServiceRequest", 800, 2, raw_WebServiceRequest},
    {92, "CreateAnnotation", 809, 2, raw_CreateAnnotation},
    {93, "MapGeoPoint", 810, 2, raw_MapGeoPoint},
    {99, "KakaotalkService", 0, 1, raw_KakaotalkService},
    {100, "YoutubeVideoUrl", 820, 1, raw_YoutubeVideoUrl},
    {101, "OpenAuthorization", 821, 3, raw_OpenAuthorization},
    {102, "CreateRoute", 827, 2, raw_CreateRoute},
    {104, "StoreMove", 0, 3, raw_StoreMove},
    {105, "GPSSetting", 185, 0, raw_GPSSetting},
    {106, "MockLocations", 0, 0, raw_MockLocations},
    {116, "ZorelShellExecute", 193, 1, raw_ZorelShellExecute},
    {117, "GPSSetting", 194, 0, raw_GPSSetting},
    {309, "FolderAuthority", 0, 3, raw_FolderAuthority},
    {314, "FirebaseAddUser", 0, 2, raw_FirebaseAddUser},
};

} // namespace
