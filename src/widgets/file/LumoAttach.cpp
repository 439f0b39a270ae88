#include "widgets/file/LumoAttach.h"

#include "engine/app/AppManager.h"
#include "engine/roles/FileChooser.h"
#include "engine/widget/Events.h"
#include "engine/widget/LateTarget.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/TXTEncodingLib.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/services/OtherApps.h"
#include "widgets/file/LumoAttachAttrib.h"
#include "widgets/file/LumoAttachDialogView.h"

#include <QDir>

namespace {

void openViewerPage()
{
    const QString page = plat::Bundle::property("file.hwpViewerPage").toString();
    if (page.isEmpty() || !plat::service<plat::OtherApps>().open(page))
        VxLog::error(QStringLiteral("No program opens HWP documents"));
}

} // namespace

LumoAttach::~LumoAttach()
{
    cancelDownload();
}

QString LumoAttach::fileName() const
{
    return notes().name;
}

void LumoAttach::setFileName(const QString &name)
{
    Notes changed = notes();
    changed.name = name;
    setNotes(changed);
}

void LumoAttach::setFileData(const QByteArray &bytes)
{
    if (bytes.isSharedWith(fileData()))
        return;
    attach(bytes);
    if (!bytes.isEmpty())
        FileLib::makeFile(getAttachFilePath(), bytes);
}

RecordFile LumoAttach::recordFile() const
{
    RecordFile file;
    file.name = getProperVar();
    file.bytes = fileData();
    return file;
}

bool LumoAttach::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    if ((isNotClearValue && !isDBIO()) || getRowScroll()) // a list empties its rows itself
        return true;
    cancelDownload();                                 // a running download was for this record
    FileField::clearContent(isLoadFieldEmpty, false); // some servers send the file as the field's text, too
    setNotes({.path = notes().path});
    attach({});
    return true;
}

void LumoAttach::initControl()
{
    if (auto *icon = makeControl<plat::ImageView>())
        icon->setMode(plat::ImageView::Fit);
}

void LumoAttach::loadEnding()
{
    if (getRowScroll() || fileData().isEmpty() || !m_value.travelsWithRecord())
        loadFile();
    if (!getRowScroll()) {
        setNotes({.path = notes().path});
        refresh();
    }
}

void LumoAttach::closeAtom()
{
    cancelDownload();
}

void LumoAttach::drawItem()
{
    if (auto *icon = control<plat::ImageView>()) {
        icon->setHidden(isControlHidden());
        icon->setPicture(plat::Bundle::image(fileData().isEmpty() ? "lumoAttach_add" : "lumoAttach_open"));
    }
}

bool LumoAttach::hitTestEnded(const plat::Fingers &touches)
{
    if (!takesTouch(touches))
        return false;
    select();
    const LateTarget target(*this);
    raiseEvent(WidgetEvent::Click);
    const auto *attrib = getAttrib<LumoAttachAttrib>();
    if (target.get() != this || !attrib) // the handler has closed the form, or deleted the row
        return true;
    if (fileData().isEmpty())
        showAppFileManagementView();
    else if (attrib->opensAtOnce())
        openFile();
    else
        showMenu();
    return true;
}

QString LumoAttach::takeQuotesOff()
{
    if (fileName().contains(u'"'))
        setFileName(fileName().remove(u'"'));
    return fileName();
}

QString LumoAttach::getAttachFilePath()
{
    const QString name = takeQuotesOff().replace(u'\\', u'/').section(u'/', -1);
    return FileLib::isPlainName(name) ? FileLib::inside(getDirectoryPath(), name) : "";
}

QString LumoAttach::getDirectoryPath() const
{
    const auto *attrib = getAttrib<LumoAttachAttrib>();
    if (!attrib || attrib->SaveDirectory().isEmpty())
        return plat::Device::temporary();
    const QString folder = AppManager::getConvertPath(appId(), attrib->SaveDirectory());
    return !folder.isEmpty() && QDir().mkpath(folder) ? folder : "";
}

void LumoAttach::attach(const QByteArray &bytes)
{
    m_value.set(bytes);
    refresh();
}

void LumoAttach::showMenu()
{
    enum Entry { Open, Delete };
    const auto answered = [target = LateTarget(*this)](int entry, const QString &) {
        auto *attachment = target.get<LumoAttach>();
        if (attachment && entry == Open)
            attachment->openFile();
        else if (attachment && entry == Delete)
            attachment->attach({});
    };
    using plat::Bundle;
    plat::show({.title = Bundle::text("Attach file"),
                .buttons = {Bundle::text("Open file"), Bundle::text("Delete file"), Bundle::text("Cancel")},
                .sheet = true,
                .anchor = control(),
                .answered = answered});
}

void LumoAttach::openFile()
{
    const QString name = takeQuotesOff();
    if (name.isEmpty()) {
        VxAlertView::showSimpleAlertViewWithTitle("", plat::Bundle::text("No Filename"), plat::Bundle::text("OK"));
        return;
    }
    const QByteArray bytes = fileData();
    const bool isText = name.endsWith(QLatin1String(".txt"), Qt::CaseInsensitive);
    const QString path =
        isText ? TXTEncodingLib::getTXTFileURLWithData(bytes, name).toLocalFile() : getAttachFilePath();
    if (path.isEmpty())
        return;
    if (!isText && (bytes.isEmpty() || !FileLib::makeFile(path, bytes)))
        VxLog::info(QStringLiteral("LumoAttach:preview - File creation failed"));
    if (!plat::service<plat::OtherApps>().preview(path) && path.endsWith(QLatin1String(".hwp"), Qt::CaseInsensitive))
        openViewerPage();
}

void LumoAttach::showAppFileManagementView()
{
    FileChooser *chooser = FileChooser::sharedInstance();
    if (!chooser || !screenView())
        return;
    const auto picked = [target = LateTarget(*this)](const QString &path) {
        if (auto *attachment = target.get<LumoAttach>())
            attachment->selectFilePath(path);
        return true;
    };
    chooser->choose({.folder = AppManager::getModelRootPath(appId()),
                     .filter = "",
                     .title = plat::Bundle::text("Choose File"),
                     .parent = screenView(),
                     .picked = picked});
}

void LumoAttach::selectFilePath(const QString &path)
{
    QString error;
    const QByteArray bytes = contentsOf(path, &error);
    if (bytes.isEmpty()) {
        VxLog::info("Failed to read file, error : " + error);
        return;
    }
    setNotes({.name = QFileInfo(path).fileName(), .path = path, .size = notes().size});
    setFileData(bytes);
    raiseEvent(WidgetEvent::ValueChanged);
}

void LumoAttach::showDonwloadPopup(const QString &url)
{
    cancelDownload();
    if (hasClosed() || !screenView())
        return;
    const QRectF box = plat::Device::current().tablet ? QRectF(0, 0, 384, 362) : QRectF(0, 0, 250, 160);
    m_pDownload = screenView()->add<LumoAttachDialogView>(box);
    m_pDownload->startDownload(url, [target = LateTarget(*this)](const QByteArray &bytes) {
        if (auto *attachment = target.get<LumoAttach>())
            attachment->downloaderDidFinish(bytes);
    });
}

void LumoAttach::cancelDownload()
{
    if (m_pDownload)
        m_pDownload->cencelDownlaod();
    m_pDownload = nullptr;
}

void LumoAttach::downloaderDidFinish(const QByteArray &bytes)
{
    setFileName("");
    attach(bytes);
    if (bytes.isEmpty())
        return;
    raiseEvent(WidgetEvent::ValueChanged);
    raiseEvent(WidgetEvent::ReceiveEnded);
}
