#include "widgets/file/LumoAttach.h"

#include "engine/app/AppManager.h"
#include "engine/data/RecordOperation.h"
#include "engine/roles/FileChooser.h"
#include "engine/roles/RowScroll.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/TXTEncodingLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/services/OtherApps.h"
#include "widgets/file/LumoAttachAttrib.h"
#include "widgets/file/LumoAttachDialogView.h"

#include <QDir>
#include <QRegularExpression>

namespace {

constexpr int FilePath = 724, FileSize = 804;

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

QByteArray LumoAttach::fileData() const
{
    return getRowScroll() ? cellFile() : m_fileData;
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
    FileField::clearContent(isLoadFieldEmpty, false); // some servers send the file as the field's text, too
    m_notes = {.path = m_notes.path};
    attach({});
    return true;
}

void LumoAttach::setRunmode()
{
    m_bClosed = false; // the page of a book may come again
    FileField::setRunmode();
}

void LumoAttach::initControl()
{
    if (auto *icon = makeControl<plat::ImageView>())
        icon->setMode(plat::ImageView::Fit);
}

bool LumoAttach::loadEnding()
{
    if (getRowScroll()) {
        loadCellFile();
        return !cellFile().isEmpty();
    }
    if (m_fileData.isEmpty() || !travelsWithRecord()) {
        attach(loadLongData());
        m_bNothingLoaded = m_fileData.isEmpty();
    }
    m_notes = {.path = m_notes.path};
    return !m_fileData.isEmpty();
}

int LumoAttach::saveEnding(int result)
{
    if (result == NoRecord::Failed || result == NoRecord::Deleted)
        return 0;
    if (!canSave())
        return 1;
    return getRowScroll() ? saveRows() : saveFile(m_fileData);
}

void LumoAttach::closeAtom()
{
    m_bClosed = true;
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
    const Stay stay(this);
    select();
    raiseEvent(WidgetEvent::Click);
    const auto *attrib = getAttrib<LumoAttachAttrib>();
    if (m_bClosed || hasLeft() || !attrib)
        return true;
    if (fileData().isEmpty())
        showAppFileManagementView();
    else if (attrib->opensAtOnce())
        openFile();
    else
        showMenu();
    return true;
}

const ScriptMember<LumoAttach> LumoAttach::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &LumoAttach::get_FileProperty, &LumoAttach::set_FileProperty},
    {1, MemberId::FileName, &LumoAttach::get_FileProperty, &LumoAttach::set_FileProperty},
    {2, FileSize, &LumoAttach::get_FileProperty, &LumoAttach::set_FileProperty},
    {3, MemberId::ReadOnly, nullptr, &LumoAttach::set_FileProperty},
    {7, FilePath, &LumoAttach::get_FileProperty, &LumoAttach::set_FileProperty},
    {8, MemberId::Hidden, &LumoAttach::get_GdiProperty, &LumoAttach::set_GdiProperty},
};

const ScriptAction<LumoAttach> LumoAttach::s_actions[] = {
    {4, 524, &LumoAttach::raw_Open},
    {5, 132, &LumoAttach::raw_FileAttachAction},
    {6, 217, &LumoAttach::raw_Delete},
};

ScriptResult LumoAttach::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const ScriptResult result = readMember(*this, s_members, id, args, value);
    return result == ScriptResult::NotServed ? FileField::getProperty(id, args, value) : result;
}

ScriptResult LumoAttach::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    const ScriptResult result = writeMember(*this, s_members, id, args, value);
    return result == ScriptResult::NotServed ? FileField::setProperty(id, args, value) : result;
}

ScriptResult LumoAttach::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

LumoAttach::Notes LumoAttach::notes() const
{
    const RowScroll *rows = getRowScroll();
    return rows ? rows->cellNotes(rowIndex(), getScrollIndex()).value<Notes>() : m_notes;
}

void LumoAttach::setNotes(const Notes &notes)
{
    if (RowScroll *rows = getRowScroll())
        rows->setCellNotes(QVariant::fromValue(notes), rowIndex(), getScrollIndex());
    else
        m_notes = notes;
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
    if (RowScroll *rows = getRowScroll()) {
        rows->setImageData(bytes, rowIndex(), getScrollIndex(), false);
        return;
    }
    m_fileData = bytes;
    m_bNothingLoaded = false;
    refresh();
}

void LumoAttach::showMenu()
{
    enum Entry { Open, Delete };
    const auto answered = [self = WeakPointer<LumoAttach>(this), row = rowIndex()](int entry, const QString &) {
        if (!self || self->m_bClosed || self->rowIndex() != row)
            return;
        if (entry == Open)
            self->openFile();
        else if (entry == Delete)
            self->attach({});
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
    const auto picked = [self = WeakPointer<LumoAttach>(this), row = rowIndex()](const QString &path) {
        if (self && !self->m_bClosed && self->rowIndex() == row)
            self->selectFilePath(path);
        return true;
    };
    chooser->choose({.folder = AppManager::getModelRootPath(appId()),
                     .filter = "",
                     .title = "Select Attach file",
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

ScriptResult LumoAttach::setValueStringFile(const QString &text)
{
    const QString path = AppManager::getConvertPath(appId(), text);
    if (!FileLib::exists(path)) {
        static const QRegularExpression s_webAddress("^(https?|HTTPS?):");
        VxLog::info(QStringLiteral("LumoAttach path: url"));
        if (text.contains(s_webAddress))
            showDonwloadPopup(text);
        return ScriptResult::Done;
    }
    VxLog::info(QStringLiteral("LumoAttach path: local"));
    const QByteArray bytes = contentsOf(path);
    if (bytes.isEmpty())
        return ScriptResult::NoRecord;
    const QString name = QFileInfo(path).fileName(); // packages unpack under escaped names
    setFileName(text.endsWith(name) ? name : QUrl::fromPercentEncoding(name.toUtf8()));
    attach(bytes);
    raiseEvent(WidgetEvent::ValueChanged);
    return ScriptResult::Done;
}

void LumoAttach::showDonwloadPopup(const QString &url)
{
    cancelDownload();
    if (m_bClosed || !screenView())
        return;
    const QRectF box = plat::Device::current().tablet ? QRectF(0, 0, 384, 362) : QRectF(0, 0, 250, 160);
    m_pDownload = screenView()->add<LumoAttachDialogView>(box, getUIInterfaceOrientation());
    m_pDownload->startDownload(url, [this, row = rowIndex()](const QByteArray &bytes) {
        const bool hasMovedOn = getRowScroll() && rowIndex() != row; // to another row
        CAtom *widget = hasMovedOn ? getRowScroll()->findAtom(getProperVar(), row) : this;
        if (auto *attachment = dynamic_cast<LumoAttach *>(widget))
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
    const Stay stay(this);
    setFileName("");
    attach(bytes);
    if (bytes.isEmpty())
        return;
    raiseEvent(WidgetEvent::ValueChanged);
    raiseEvent(WidgetEvent::ReceiveEnded);
}

ScriptResult LumoAttach::get_FileProperty(int id, const CVarArrayX &, VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value: {
        const auto file = fileData().isEmpty() ? nullptr : std::make_shared<ImageServer>();
        if (file)
            file->setLongBinary(fileData());
        value.setValueWithCObjectX(file);
        break;
    }
    case MemberId::FileName:
        value.setValueWithString(fileName());
        break;
    case FileSize:
        value.setValueWithInt(notes().size);
        break;
    case FilePath:
        value.setValueWithString(notes().path);
        break;
    }
    return ScriptResult::Done;
}

ScriptResult LumoAttach::set_FileProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<LumoAttachAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    Notes changed = notes();
    switch (id) {
    case MemberId::Value:
        if (value.type() == VariantX::String)
            return setValueStringFile(value.toStringX());
        if (value.type() == VariantX::EngineObject) {
            const auto *file = value.objectAs<ImageServer>();
            attach(file ? file->getLongBinary() : QByteArray());
        }
        return ScriptResult::Done;
    case MemberId::FileName:
        changed.name = value.toStringX();
        break;
    case FileSize:
        changed.size = value.toInt();
        break;
    case MemberId::ReadOnly:
        attrib->setOpensAtOnce(value.toBool());
        return ScriptResult::Done;
    case FilePath:
        changed.path = value.toStringX();
        break;
    }
    setNotes(changed);
    return ScriptResult::Done;
}

ScriptResult LumoAttach::raw_Open(const CVarArrayX &, VariantX &)
{
    openFile();
    return ScriptResult::Done;
}

// Arguments: what to do, and the path to store the file under.
ScriptResult LumoAttach::raw_FileAttachAction(const CVarArrayX &args, VariantX &)
{
    constexpr int store = 1134;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    if (args[1].toInt() != store || args.argCount() < 2)
        return ScriptResult::Done;
    const QString path = AppManager::getConvertPath(appId(), args[2].toStringX());
    return !fileData().isEmpty() && FileLib::makeFile(path, fileData()) ? ScriptResult::Done : ScriptResult::NoRecord;
}

ScriptResult LumoAttach::raw_Delete(const CVarArrayX &, VariantX &)
{
    attach({});
    return ScriptResult::Done;
}
