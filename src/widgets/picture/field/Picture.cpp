/*
 * Runs a picture field whose text refers to a server file while the bytes lie beside it in
 * m_value. Outside lists, new text drops the old bytes, and loading, drawing or a script fetches
 * the file again; takeFile accepts an answer only if the text still names it. A picture from the
 * user goes the other way: OnInsertPicture writes a new reference, stores the bytes and marks them
 * as unsent in `notes`, and saveEnding uploads what is marked. In a row scroll that mark is kept
 * for each cell, otherwise once for the field.
 */
#include "widgets/picture/field/Picture.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DataNotice.h"
#include "engine/data/RecordOperation.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/graphics/Draw.h"
#include "foundation/graphics/VxGifInfo.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/ServerImage.h"
#include "foundation/io/ServerPathHandler.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "widgets/picture/capture/PictureChooser.h"
#include "widgets/picture/field/PictureDisplay.h"
#include "widgets/picture/field/PictureInputType.h"

#include <QDir>
#include <QFile>

// Several ids share one function, which tells them apart by id. FileName has no write function, as
// the name comes from the picker or from fetch.
const ScriptMember<Picture> Picture::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Picture::get_PictureProperty, &Picture::set_PictureProperty},
    {1, MemberId::Hidden, &Picture::get_GdiProperty, &Picture::set_GdiProperty},
    {2, MemberId::Vanish, &Picture::get_GdiProperty, &Picture::set_GdiProperty},
    {3, MemberId::Disabled, &Picture::get_GdiProperty, &Picture::set_GdiProperty},
    {4, MemberId::BackColour, &Picture::get_WindowProperty, &Picture::set_WindowProperty},
    {5, MemberId::Font, &Picture::get_GdiProperty, &Picture::set_GdiProperty},
    {6, MemberId::Width, &Picture::get_AtomProperty, &Picture::set_AtomProperty},
    {7, MemberId::Height, &Picture::get_AtomProperty, &Picture::set_AtomProperty},
    {8, PictureInputType::MemberId, &Picture::get_PictureProperty, &Picture::set_PictureProperty},
    {9, MemberId::FileName, &Picture::get_PictureProperty, nullptr},
};

const ScriptAction<Picture> Picture::s_actions[] = {
    {10, MemberId::SavePicture, &Picture::raw_PictureAction},
};

// The value

void Picture::setImageToData(const QImage &image)
{
    const QByteArray bytes = plat::jpeg(image, 1);
    if (!record() || bytes.isEmpty())
        return;
    // The limit is in kilobytes and excludes its own value: with 500, a picture of 511999 bytes
    // passes and one of 512000 is refused. The qint64 keeps the product from overflowing. In a
    // list neither the limit nor the event applies.
    if (getRowScroll()) {
        OnInsertPicture(bytes);
    } else if (bytes.size() < record()->fileSize() * qint64(1024)) {
        OnInsertPicture(bytes);
        raiseNestedEvent(WidgetEvent::ValueChanged);
    } else {
        plat::show({.text = plat::Bundle::text("Picture limit").arg(record()->fileSize()),
                    .buttons = {plat::Bundle::text("OK")}});
    }
}

void Picture::setContentString(const QString &text, bool changeFlag)
{
    Touch::setContentString(text, changeFlag);
    if (getRowScroll())
        return;
    // The old bytes and a running download belong to the former text, so both go, and the next
    // drawing may ask again. Whoever has bytes for the new text must store them after this call.
    stopDownload();
    m_bIsAsked = false;
    setImageData({});
}

bool Picture::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    const bool isCleared = Touch::clearContent(isLoadFieldEmpty, isNotClearValue);
    // The bytes go only when the text is really empty after the base class has cleared, since a
    // text that is left still names its picture.
    if (!getRowScroll() && (!isNotClearValue || isDBIO()) && getContentString(false).isEmpty()) {
        recordChanged();
        stopDownload();
        setImageData({});
    }
    return isCleared;
}

void Picture::setImageData(const QByteArray &bytes, bool isNew)
{
    m_value.setBesideText(bytes);
    // The mark decides whether saveEnding sends the bytes. Downloaded ones pass false, so they do
    // not go back to the server.
    m_value.state().notes = isNew;
    refresh();
}

void Picture::OnInsertPicture(const QByteArray &bytes)
{
    if (!record() || bytes.isEmpty())
        return;
    // With folder "shop", new name "a1", picked name "cat.png" and 2500 bytes the text is
    // "shop/a1.jpg$cat.png$2", as the size is cut to whole kilobytes. One arg call fills all four
    // places, so a percent sign in a picked name is not taken for a place.
    setContentString(QStringLiteral("%1/%2.jpg$%3$%4")
                         .arg(record()->picturePath(), ServerPathHandler::newFileName(), m_strPickedImageName,
                              QString::number(bytes.size() / 1024)),
                     true);
    // This must follow the new text, because outside a list setContentString empties the bytes.
    setImageData(bytes, true);
}

// The file server

void Picture::loadEnding()
{
    recordChanged();
    // Only a field in an extension scroll with rows of a local database skips the download. rows()
    // is used only after the scroll is known, since it can be null elsewhere.
    if (!isA(getScrollAtom(), AtomKind::ExtensionScroll) || !m_value.rows()->isLocalDBType())
        imageDownLoad();
}

void Picture::asyncLoadEnding()
{
    RowFiles *rows = m_value.rows();
    // A cell that already has its bytes needs no second request.
    if (rows && !getImageData().isEmpty())
        return;
    const QString name = ServerPathHandler::getServerFilePath(getContentString(false));
    if (name.isEmpty() || !appSetting())
        return;
    if (isJSONServer())
        fetch(name);
    else if (const QString url = ServerImage::downloadServerImageUrl(appSetting()->serverUri(), name);
             rows && !url.isEmpty())
        rows->getImageData(m_value.row(), m_value.column(), getProperVar(), url + u'|');
}

void Picture::imageDownLoad()
{
    // A download begun by loadEnding or a script counts as asked, so the next drawing does not
    // start the same one again.
    m_bIsAsked = true;
    // The former picture must not stand for the new name while the answer is awaited.
    if (!getImageData().isEmpty())
        setImageData({});
    const QString name = ServerPathHandler::getServerFilePath(getContentString(false));
    if (name.isEmpty() || !appSetting())
        return;
    // The name travels with the request, so that takeFile can tell a late answer from one for the
    // present text.
    if (isJSONServer())
        fetch(name);
    else if (!m_download || !m_download->isRunning()) // each drawing may ask for the picture
        m_download =
            std::make_unique<PictureDownload>(ServerImage::downloadServerImageUrl(appSetting()->serverUri(), name),
                                              [this, name](const QByteArray &bytes) { takeFile(bytes, name); });
}

void Picture::fetch(const QString &serverName)
{
    // Callers must have checked appSetting() already. The call-back is set before the request
    // starts, so that the answer finds it.
    m_strPickedImageName = serverName;
    m_fetch.setPictureData = std::bind_front(&Picture::takeFile, this);
    m_fetch.imageDownloadToUri(appSetting()->serverUri(), serverName);
}

void Picture::takeFile(const QByteArray &bytes, const QString &serverName)
{
    // The text may have changed while the request ran. An answer for another file, or one that is
    // not a picture, changes nothing.
    const bool isWanted = serverName == ServerPathHandler::getServerFilePath(getContentString(false));
    if (isWanted && PictureDisplay::isPicture(bytes))
        setImageData(bytes);
}

void Picture::stopDownload()
{
    m_fetch.stop();
    m_download.reset();
}

bool Picture::saveEnding(int result)
{
    // Without a saved record there is nothing to send a picture for. The result is false only
    // after the user has been told that a picture is still unsent.
    if (result == NoRecord::Failed || result == NoRecord::Deleted || !record() || !appSetting())
        return true;
    bool isComplete = true;
    if (RowScroll *rows = getRowScroll()) {
        for (int index = 0, column = m_value.column(); index < rows->builtContent(); ++index) {
            const CellFile *cell = m_value.rows()->cellFile(index, column);
            if (!cell || !cell->notes.toBool())
                continue;
            // A failed row does not stop the others, and each keeps its own mark. If the second of
            // three fails, only that one stays marked, and the next save sends it alone.
            const bool isSent = upload(rows->getDataAtColumn(index, column, false), cell->bytes());
            if (CellFile *now = m_value.rows()->cellFile(index, column)) // rows may have gone meanwhile
                now->notes = !isSent;
            isComplete = isComplete && isSent;
        }
    } else if (m_value.state().notes.toBool()) {
        isComplete = upload(getContentString(false), getImageData());
        m_value.state().notes = !isComplete;
    }
    if (isComplete || !canSave() || !getDBMaster())
        return true;
    tellNotice("Picture not sent");
    return false;
}

// True: nothing is left to send.
bool Picture::upload(const QString &reference, const QByteArray &bytes) const
{
    const QString server = appSetting()->serverUri();
    const QString name = ServerPathHandler::getServerFilePath(reference);
    // With no server, name or bytes the result is true as well, so saveEnding removes the mark and
    // does not hold up the save.
    if (server.isEmpty() || name.isEmpty() || bytes.isEmpty())
        return true;
    // One member cannot hold the names of many rows, so in a list the name is read from the row's
    // own reference. Without one, the server name takes its place.
    const QString ownName = getRowScroll() ? ServerPathHandler::getServerFileName(reference) : m_strPickedImageName;
    const bool isSent = isJSONServer() ? JsonServerImage::fileUpload(server, record()->picturePath(), name,
                                                                     ownName.isEmpty() ? name : ownName, bytes)
                                       : ServerImage::uploadServerImage(server, name, bytes).has_value();
    if (!isSent)
        VxLog::error(QStringLiteral("The picture %1 of %2 was not uploaded").arg(name, getProperVar()));
    return isSent;
}

// Drawing

void Picture::drawItem()
{
    Touch::drawItem();
    if (!record() || record()->isHidden())
        return;
    // Lists get their pictures through asyncLoadEnding instead. For a writable field on an XML
    // server the first drawing asks and sets the flag, and later drawings stay quiet until
    // setContentString resets it.
    if (!getRowScroll() && getImageData().isEmpty() && !getContentString(false).isEmpty()) {
        if (!m_bIsAsked)
            imageDownLoad();
        // JSON servers and read-only fields ask again with the next drawing.
        m_bIsAsked = !isJSONServer() && !record()->isReadOnly();
    }
    if (PictureDisplay *display = framedDisplay())
        drawPicture(*display, getImageData());
}

void Picture::drawPicture(PictureDisplay &display, const QByteArray &bytes)
{
    constexpr int topLeft = 1;
    // Bytes without a readable size count as no picture, so the placeholder is shown in their
    // place.
    const QSize size = plat::sizeOf(bytes);
    const int type = record()->pictureType();
    PictureDisplay::Look look{.bytes = size.isEmpty() ? QByteArray() : bytes};
    if (size.isEmpty()) {
        fitWidth({});
        look.placeholder = record()->isReadOnly() ? "" : PictureInputType::placeholder(record()->defaultInputType());
    } else if (VxGifInfo::isGIFImageWithGIFData(bytes)) {
        // GIFs are tested before the record's type, so they are stretched and animated whatever
        // that type is.
        look.displayMode = Draw::Stretch;
        look.moves = true;
    } else if (type == PictureDisplay::FitsWidth) {
        // The width must be fitted before show(), which lays everything out by the bounds it
        // finds.
        fitWidth(size);
        look.displayMode = Draw::Stretch;
        look.inset = record()->getBorderStyle() != 0 ? QMarginsF(2, 2, 2, 2) : QMarginsF();
    } else {
        // The remaining types serve directly as display modes. Type 0 sits at the top left and the
        // others are centred; Zooms also gets the scroll view, starting at its smallest zoom.
        look.displayMode = type;
        look.alignment = type == 0 ? topLeft : PictureDisplay::Centre;
        look.zooms = look.startsSmall = type == PictureDisplay::Zooms;
    }
    display.show(look);
}

// What the user does

void Picture::loadImage()
{
    const int type = record() ? record()->defaultInputType() : 0;
    // A tap on a picture opens the viewer. An empty field follows the record's input type, and a
    // type that names no source brings up the sheet, where choice 0 is the camera.
    if (!getImageData().isEmpty())
        openViewer(getImageData());
    else if (type == PictureInputType::File || type == PictureInputType::Gallery || type == PictureInputType::Camera)
        showPicker(type == PictureInputType::Camera);
    else
        PictureChooser::menu({"Camera", "Attach file"}, getOwnView(),
                             later<Picture>([](Picture &picture, int choice) { picture.showPicker(choice == 0); }));
}

void Picture::showPicker(bool isCamera)
{
    const auto take = [](Picture &picture, const QImage &image, const QString &name = {}) {
        // The camera gives no name, so the one already held stays, or "photo.jpg" if there is
        // none. This comes before OnInsertPicture, which writes the name into the reference.
        if (!name.isEmpty() || picture.m_strPickedImageName.isEmpty())
            picture.m_strPickedImageName = name.isEmpty() ? QStringLiteral("photo.jpg") : name;
        picture.OnInsertPicture(plat::jpeg(image, 1));
    };
    // Without a usable camera nothing opens; the library does not step in.
    if (isCamera && PictureChooser::checkCamera())
        PictureChooser::camera(later<Picture>(take));
    else if (!isCamera && screen())
        PictureChooser::library(*screen(), later<Picture>(take));
}

void Picture::deleteImage()
{
    // In a list setContentString leaves the bytes alone, so there the whole value is replaced.
    if (getRowScroll())
        m_value.set({});
    else
        setContentString("", true);
    raiseNestedEvent(WidgetEvent::ValueChanged);
}

// Scripts

ScriptResult Picture::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Picture::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Picture::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult Picture::get_PictureProperty(int id, const CVarArrayX &, VariantX &value)
{
    if (!record())
        return ScriptResult::NoRecord;
    // The member table sends only Value, the input type and FileName here, so the last case is
    // FileName.
    if (id == PictureInputType::MemberId)
        value = record()->defaultInputType();
    else
        value = id == MemberId::Value ? getContentString(false) : m_strPickedImageName;
    return ScriptResult::Done;
}

ScriptResult Picture::set_PictureProperty(int id, const CVarArrayX &, const VariantX &value)
{
    if (!record())
        return ScriptResult::NoRecord;
    if (id == MemberId::Value) {
        setContentString(value.toStringX(), true);
        // Setting the text has dropped the bytes; the new file is asked for at once, without
        // waiting for a drawing.
        imageDownLoad();
    } else {
        record()->setDefaultInputType(PictureInputType::fromScript(value.toInt()));
        refresh();
    }
    return ScriptResult::Done;
}

// Arguments: save or load, and a path in the app. The value is 0 after a failure.
ScriptResult Picture::raw_PictureAction(const CVarArrayX &args, VariantX &value)
{
    enum Kind { Load = 1009, Save = 1134 };
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    const int kind = args.argCount() > 1 ? args[1].toInt() : 0;
    // saveFile writes the bytes held by the field, so a download under way is finished first.
    if (kind == Save && m_download)
        m_download->finish();
    const QString path = pathInApp(args[2].toStringX());
    // A kind that is neither Save nor Load does nothing and yields true.
    value = kind == Save ? saveFile(path) : kind != Load || loadFile(path);
    return ScriptResult::Done;
}

bool Picture::saveFile(const QString &path) const
{
    const QByteArray bytes = getImageData();
    // An empty field counts as saved, and neither folder nor file is made.
    if (bytes.isEmpty())
        return true;
    // mkpath also succeeds when the folder exists already. If it fails, no write is tried.
    const bool hasFolder = !path.isEmpty() && QDir().mkpath(QFileInfo(path).path());
    VxLog::debug(QStringLiteral("Directory returned error: ") + (hasFolder ? "" : "it cannot be made"));
    const bool isWritten = hasFolder && FileLib::makeFile(path, bytes);
    VxLog::debug(QStringLiteral("Write returned error: ") + (isWritten ? "" : "the file cannot be written"));
    return isWritten;
}

bool Picture::loadFile(const QString &path)
{
    QFile file(path);
    const bool isOpen = !path.isEmpty() && file.open(QIODevice::ReadOnly);
    VxLog::debug("Read returned error: " + (isOpen ? QString() : file.errorString()));
    if (isOpen) {
        // A late answer from the server must not replace the bytes from the file. They are marked
        // as new, so the next save sends them under the reference the field has.
        stopDownload();
        setImageData(file.readAll(), true);
    }
    return isOpen;
}
