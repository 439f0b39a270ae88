/*
 * Lets scripts create, move, read, write and transfer files, with s_builtIns leading each number
 * to its function. A local path from a script first goes through ScriptFiles with the form's
 * document; existing() then looks up what is there, and place() gives the spot to write to. The
 * folder calls tell success in value and return Done either way, whereas FileIO and FileImport end
 * the script's call through fail(). Downloads go on after the call and report by an event, while
 * an upload puts its result into value.
 */
#include "engine/app/AppManager.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FileChooser.h"
#include "engine/roles/FormController.h"
#include "engine/roles/ScriptParts.h"
#include "engine/script/ScriptError.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/builtins/FileDownload.h"
#include "engine/script/builtins/ScriptFiles.h"
#include "engine/script/machine/ScriptOperators.h"
#include "engine/script/objects/FuncServer.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/dialogs/VxModalView.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/VxCSVParser.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Screen.h"
#include "platform/scroll/ScrollView.h"
#include "platform/services/OtherApps.h"

#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QPainter>

namespace {

// 1009 has two names because its meaning depends on the call: in FileOpen it asks for the picker,
// in openServerFile and UploadFile for the file server.
enum Kind { FilePicker = 1009, FileServer = 1009, Read = 1010, Write = 1011 };

// Ends the script's call, whose expression then yields nothing.
[[noreturn]] void fail(const QString &error)
{
    // Logged first, since the throw leaves at once and the caller's value is not set after it.
    VxLog::error(error);
    throw ScriptError(error);
}

// The outcome of makeFolder is the script's answer; a folder that cannot be made is no error of
// the call.
ScriptResult raw_CreateDirectory(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = ScriptFiles::makeFolder(ScriptFiles(server.getDocument()).folderPath(args[1].toStringX()));
    return ScriptResult::Done;
}

ScriptResult raw_DeleteDirectory(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const QString path = ScriptFiles(server.getDocument()).folderPath(args[1].toStringX());
    VxLog::debug("파일 삭제 경로 : " + path);
    value = ScriptFiles::remove(path);
    return ScriptResult::Done;
}

ScriptResult raw_deleteFile(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const QString path = ScriptFiles(server.getDocument()).path(args[1].toStringX());
    const QFileInfo file(ScriptFiles::existing(path));
    // The answer for a missing file and also for a folder, which this call leaves alone.
    value = 0;
    if (file.exists() && !file.isDir()) {
        VxLog::debug("파일 삭제 경로 : " + path);
        value = ScriptFiles::remove(path);
    }
    return ScriptResult::Done;
}

ScriptResult raw_MoveToDirectory(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const ScriptFiles files(server.getDocument());
    value = ScriptFiles::move(files.folderPath(args[1].toStringX()), files.folderPath(args[2].toStringX()));
    return ScriptResult::Done;
}

ScriptResult raw_CopyDirectory(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const ScriptFiles files(server.getDocument());
    value = ScriptFiles::copy(files.folderPath(args[1].toStringX()), files.folderPath(args[2].toStringX()));
    return ScriptResult::Done;
}

ScriptResult raw_RenameDirectory(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const ScriptFiles files(server.getDocument());
    const QString old = args[1].toStringX();
    // The second argument is only the new last name, put behind the old folder: "data/old.txt" and
    // "new.txt" give "data/new.txt". Without a slash lastIndexOf() is -1, the folder part is empty
    // and the new name stands alone.
    const QString renamed = old.first(old.lastIndexOf('/') + 1) + args[2].toStringX();
    const QString from = files.folderPath(old);
    const QString to = files.folderPath(renamed);
    const QString taken = ScriptFiles::existing(to); // a new name never costs another file
    // The target may be taken by the source itself, when both names lead to the same entry.
    // Anything else there makes the answer false, and && then keeps move() from running.
    value = (taken.isEmpty() || taken == ScriptFiles::existing(from)) && ScriptFiles::move(from, to);
    return ScriptResult::Done;
}

ScriptResult raw_IsExistDirectory(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const QString path = ScriptFiles(server.getDocument()).folderPath(args[1].toStringX());
    // True for whatever stands at the path, be it a file or a folder, which is why one function
    // can serve both numbers.
    value = !ScriptFiles::existing(path).isEmpty();
    return ScriptResult::Done;
}

// Returns the decoded text or does not return at all: each failure leaves through fail(), so the
// caller needs no check.
QString readText(const QString &path)
{
    QFile file(path);
    // An empty path is what existing() answered when it found nothing, so a missing file ends here
    // too.
    if (path.isEmpty() || !file.open(QIODevice::ReadOnly))
        fail("The file cannot be read - " + path);
    // Done before readAll(), which takes the whole file into memory.
    checkLength(file.size());
    const QString text = TextEncoding::decode(file.readAll(), StringLib::checkEncoding(path));
    // readAll() cannot tell a broken read from the end of the file, so the error state is asked as
    // well. A null text stands for bytes that could not be decoded.
    if (text.isNull() || file.error() != QFileDevice::NoError)
        fail("The file holds no text - " + path);
    return text;
}

// Reading looks up an existing file, writing takes the place where a file may yet have to be made.
// The text is written as UTF-8, whatever encoding an old file there had. A kind other than Read
// and Write does nothing and leaves value untouched.
ScriptResult raw_FileIO(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const QString path = ScriptFiles(server.getDocument()).path(args[2].toStringX());
    if (args[1].toInt() == Read) {
        value = readText(ScriptFiles::existing(path));
    } else if (args[1].toInt() == Write) {
        // The path is tested before place() gets it. A failed write ends the call, so the script
        // sees true or nothing, never false.
        if (path.isEmpty() || !FileLib::makeFile(ScriptFiles::place(path), args[3].toStringX().toUtf8()))
            fail("The file cannot be written - " + path);
        value = true;
    }
    return ScriptResult::Done;
}

ScriptResult raw_FileImport(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const QString folder = args[1].toStringX();
    const QString path = ScriptFiles::existing(ScriptFiles(server.getDocument()).path(folder));
    if (!QFileInfo(path).isDir())
        fail("The folder cannot be read - " + folder);
    QStringList names;
    // Without Hidden and System, entryList() would leave out dot files and special entries.
    // Folders are listed like files.
    const QDir::Filters all = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
    for (const QString &name : QDir(path).entryList(all, QDir::Unsorted)) {
        // The script gets its own folder text back in front of each name, not the real path on the
        // device.
        const QString text = folder + '\\' + name;
        const QString plain = StringLib::stringByRemovingPercentEncoding(text);
        // Percent codes are resolved, so "a%20b" comes out as "a b". When that gives null, the
        // undecoded text is kept and the entry is not lost.
        names += plain.isNull() ? text : plain;
    }
    value = CStringArray(names);
    return ScriptResult::Done;
}

// Reads a CSV file into an array of rows, each an array of field texts, and hands it over through
// the script's second argument, not through the call's value. A missing file gives NoRecord; an
// empty one is Done.
ScriptResult raw_ExcelImport(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    const QString path = ScriptFiles::existing(ScriptFiles(server.getDocument()).path(args[1].toStringX()));
    if (path.isEmpty())
        return ScriptResult::NoRecord;
    // Empty fields are kept, or what stands behind them would come into the wrong columns.
    QList<QStringList> lines = VxCSVParser::arrayWithCSVFile(path, true);
    if (!lines.isEmpty() && lines.last().join(QString()).isEmpty()) // the empty line after the last line break
        lines.removeLast();
    CVarArrayX rows;
    for (const QStringList &fields : lines) {
        CVarArrayX row;
        for (const QString &field : fields)
            row.add(field);
        rows.add(row);
    }
    // Without an output variable or without rows nothing is assigned, so the script's variable
    // keeps its old content.
    if (VariantX *output = args.output(2); output && !rows.isEmpty()) {
        *output = rows;
        output->setOutputParam(true);
    }
    return ScriptResult::Done;
}

// The whole form, also what has to be scrolled to, with one dot for each point.
QImage pictureOf(const CScriptDoc &document)
{
    // Without a page the result is a null image, which raw_Report takes as nothing to save.
    const plat::View *page = document.getUIView(0);
    if (!page)
        return {};
    const auto *scroll = dynamic_cast<const plat::ScrollView *>(page->parentView());
    // The page's own size is the last resort. A surrounding scroll view gives its full content
    // instead, and a form without one the frame size from its attributes, if it has them.
    QSize size = page->bounds().size().toSize();
    if (scroll)
        size = scroll->content().toSize();
    else if (const auto *form = dynamic_cast<const VudirERer *>(&document); form && form->getFrameAttrib())
        size = QSize(form->getFrameAttrib()->getFrameSize().Width(), form->getFrameAttrib()->getFrameSize().Height());
    const QImage shown =
        scroll ? plat::Screen::picture(scroll, {{0, 0}, scroll->content()}) : plat::Screen::picture(page);
    // An image without an area would be null, and a painter cannot draw on it.
    if (size.isEmpty())
        return {};
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::white); // JPEG knows no transparency
    QPainter painter(&image);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    // Drawing into the full rectangle scales the screen picture to the size in points, whatever
    // number of dots it arrived with.
    painter.drawImage(image.rect(), shown);
    return image;
}

// Saves a picture of the form as JPEG. Only a blank path is refused with NoPath; when the path
// cannot be resolved, there is no picture or writing fails, the call is Done with false.
ScriptResult raw_Report(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const QString text = StringLib::trimAll(args[1].toStringX());
    if (text.isEmpty())
        return ScriptResult::NoPath;
    value = false;
    QString path = ScriptFiles(server.getDocument()).folderPath(text);
    VxLog::debug("Path : " + path);
    const QImage image = server.getDocument() ? pictureOf(*server.getDocument()) : QImage();
    if (path.isEmpty() || image.isNull())
        return ScriptResult::Done;
    path = ScriptFiles::place(path);
    // A failure here is only logged, since makeFile() below then decides what the script gets.
    if (!QDir().mkpath(QFileInfo(path).path()))
        VxLog::error("makeDirectory error : " + path);
    QBuffer bytes;
    // The picture is encoded in memory first, so a failed encoding leaves a file already at that
    // path as it was.
    value = image.save(&bytes, "JPEG", 100) && FileLib::makeFile(path, bytes.data());
    return ScriptResult::Done;
}

// Shows a list of the app's files and previews what the user picks. The choice does not come back
// to the script: value is an empty text in each case.
ScriptResult raw_FileOpen(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = QString("");
    if (args[1].toInt() != FilePicker)
        return ScriptResult::Done;
    const QString filter = args[2].toStringX();
    if (filter.isEmpty())
        return ScriptResult::BadArguments;
    const CScriptDoc *document = server.getDocument();
    FormController *form = document ? document->getUIViewController() : nullptr;
    FileChooser *chooser = FileChooser::sharedInstance();
    // Testing form first also covers a null document, as form is null then. If one of these is
    // absent, no list opens and the call still is Done.
    if (form && form->screen() && chooser && document->appSetting()) {
        chooser->choose({.folder = AppManager::getModelRootPath(document->appSetting()->appId()),
                         .filter = filter,
                         .title = plat::Bundle::text("Choose File"),
                         .parent = VxModalView::placeFor(*form->screen()),
                         .picked = [](const QString &path) {
                             // The callback captures nothing from this call, so it stays usable
                             // after the script has gone on.
                             plat::service<plat::OtherApps>().preview(path);
                             return false; // the list stays, since the user may look at other files
                         }});
    }
    return ScriptResult::Done;
}

// Starts a download through the file server's address. The local file takes the last part of the
// server path as its name, while the event tells the script the whole server path.
void fetchFromFileServer(CScriptDoc *document, const QString &server, const QString &file, const QString &localPath)
{
    const QString serverFile = StringLib::changeDirectorySeparator(file);
    const QString name = serverFile.section('/', -1);
    QString folder = ScriptFiles(document).path(StringLib::removeVKPath(localPath));
    // A local path with a suffix is taken as a file and cut back to its folder: "docs/a.pdf" gives
    // "docs", and the server's file name is put behind it.
    if (!folder.isEmpty() && !QFileInfo(folder).suffix().isEmpty())
        folder = QFileInfo(folder).path();
    if (!ScriptFiles::existing(folder).isEmpty())
        VxLog::debug("Directory is already exist");
    const QString address = ScriptParts::instance().fileAddress(server, serverFile);
    // The order matters: the folder is made only once there is an address and the name is a plain
    // one, so a refused download leaves no empty folder.
    if (!address.isEmpty() && FileLib::isPlainName(name) && ScriptFiles::makeFolder(folder))
        FileDownload::start(address, ScriptFiles::place(folder + '/' + name), serverFile, document);
}

// Finds the file's name in the address itself, then loads it into the local folder. A name that is
// not plain or a folder that cannot be resolved ends this silently, without a download or an
// event.
void fetchFromWeb(CScriptDoc *document, const QString &address, const QString &localFolder)
{
    QString name = address;
    if (address.contains("DownloadSimple.do")) {
        const QString mark = "filename=";
        if (!address.contains(mark))
            fail("The address names no file");
        // Everything behind the mark counts as the name: "DownloadSimple.do?filename=docs/a.pdf"
        // gives "docs/a.pdf", and the last section below makes it "a.pdf".
        name = address.mid(address.indexOf(mark) + mark.size());
    } else {
        // Query and fragment are no part of the name, so "files/a.pdf?v=2#top" is cut to
        // "files/a.pdf".
        name = address.section('?', 0, 0).section('#', 0, 0);
    }
    // Separators are unified first, so that backslashes split too. Skipping empty sections lets
    // "files/" give "files" and not an empty name.
    name = StringLib::changeDirectorySeparator(name).section('/', -1, -1, QString::SectionSkipEmpty);
    const QString folder = ScriptFiles::place(ScriptFiles(document).path(StringLib::removeVKPath(localFolder)));
    if (!FileLib::isPlainName(name) || folder.isEmpty())
        return;
    QDir().mkdir(folder); // without the folders around it: the download fails when they are missing
    FileDownload::start(address, ScriptFiles::place(folder + '/' + name), name, document);
}

ScriptResult raw_openServerFile(FuncServer &server, int, const CVarArrayX &args, VariantX &)
{
    const QString address = args[1].toStringX();
    // Argument 1 is either the number for the file server or a web address, so it is read both
    // ways. The counts are checked in each branch because the table demands only one argument; a
    // text that is neither does nothing.
    if (args[1].toInt() == FileServer) {
        if (args.argCount() < 4)
            return ScriptResult::BadArguments;
        fetchFromFileServer(server.getDocument(), args[2].toStringX(), args[3].toStringX(), args[4].toStringX());
    } else if (address.contains("http://", Qt::CaseInsensitive) || address.contains("https://", Qt::CaseInsensitive)) {
        if (args.argCount() < 2)
            return ScriptResult::BadArguments;
        fetchFromWeb(server.getDocument(), address, args[2].toStringX());
    }
    return ScriptResult::Done;
}

// Unlike a download, this puts its outcome into value. It stays false when the kind is another one
// or the local file is not found.
ScriptResult raw_UploadFile(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    value = false;
    if (args[1].toInt() != FileServer)
        return ScriptResult::Done;
    if (args.argCount() < 4)
        return ScriptResult::BadArguments;
    const QString address = args[2].toStringX();
    const QString serverPath = args[3].toStringX();
    const QString localFile = args[4].toStringX();
    // The address is logged only in the form that loggedAddress() gives it.
    VxLog::debug(QStringLiteral("FuncServer:uploadFileJson - %1 %2 %3")
                     .arg(HttpLib::loggedAddress(address), serverPath, localFile));
    // Splits the server path behind its last slash: "in/doc/a.txt" gives 7, so the folder is
    // "in/doc/" and the name "a.txt". Without a slash it is 0 and the folder is empty.
    const qsizetype nameStart = serverPath.lastIndexOf('/') + 1;
    const QString file = ScriptFiles::existing(ScriptFiles(server.getDocument()).path(localFile));
    if (!file.isEmpty())
        value =
            ScriptParts::instance().uploadFile(address, serverPath.first(nameStart), serverPath.mid(nameStart), file);
    return ScriptResult::Done;
}

// Functions for files and folders. Those with two numbers serve both.
const BuiltIns s_builtIns{
    {11, "Report", 112, 3, raw_Report},
    {18, "FileOpen", 119, 1, raw_FileOpen},
    {27, "FileIO", 132, 2, raw_FileIO},
    {32, "CreateDirectory", 135, 1, raw_CreateDirectory},
    {33, "DeleteDirectory", 136, 1, raw_DeleteDirectory},
    {34, "MoveToDirectory", 137, 2, raw_MoveToDirectory},
    {35, "RenameDirectory", 138, 2, raw_RenameDirectory},
    {36, "IsExistDirectory", 139, 1, raw_IsExistDirectory},
    {37, "IsExistDirectory", 140, 1, raw_IsExistDirectory},
    {38, "CopyDirectory", 141, 2, raw_CopyDirectory},
    {42, "ExcelImport", 548, 2, raw_ExcelImport},
    {46, "openServerFile", 0, 1, raw_openServerFile},
    {47, "UploadFile", 148, 1, raw_UploadFile},
    {49, "CopyDirectory", 150, 2, raw_CopyDirectory},
    {50, "deleteFile", 151, 1, raw_deleteFile},
    {51, "MoveToDirectory", 152, 2, raw_MoveToDirectory},
    {52, "RenameDirectory", 153, 2, raw_RenameDirectory},
    {53, "FileImport", 154, 1, raw_FileImport},
};

} // namespace
