#include "widgets/picture/field/Scan.h"

#include "engine/app/AppSetting.h"
#include "engine/data/RecordOperation.h"
#include "engine/document/page/AtomList.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Events.h"
#include "engine/widget/Information.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/io/Base64.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"
#include "widgets/picture/field/PictureDisplay.h"
#include "widgets/picture/field/ScanInput.h"
#include "widgets/picture/layer/LayerBlob.h"
#include "widgets/picture/layer/ScanLayerDrawView.h"
#include "widgets/picture/layer/ScanLayerView.h"
#include "widgets/picture/signature/UISignatureView.h"

#include <QFile>

namespace {

constexpr double kStoreQuality = 0.1;
constexpr qsizetype kEmptyDrawing = 4; // bytes: a drawing without marks holds their number alone
constexpr int kManyImages = 6;         // a page with so many images draws between their loads
const QString kQueue = QStringLiteral("queue");

} // namespace

void Scan::initAttrib()
{
    setAttrib(std::make_shared<ScanAttrib>());
}

void Scan::openCamera()
{
    if (const QByteArray picture = photo(); picture.isEmpty())
        ScanInput::start(*this);
    else
        openViewer(picture);
}

// The value

QByteArray Scan::getImageData() const
{
    finishDownload();
    return getRowScroll() ? m_value.bytes() : photo();
}

void Scan::setImageData(const QByteArray &bytes, bool isLoad)
{
    if (getRowScroll())
        setValue(bytes, isLoad);
    else
        setPhoto(bytes, isLoad);
}

void Scan::setFile(const QByteArray &bytes, bool isLoad)
{
    if (isDrawing(bytes))
        setLayerData(bytes, isLoad);
    else
        setImageData(bytes, isLoad);
}

// A load leaves the text as it is.
void Scan::setValue(const QByteArray &bytes, bool isLoad)
{
    const bool isText = isCharType() && !bytes.isEmpty();
    stopQueue(); // a value that is still on its way has lost
    if (getRowScroll() && isText && (isLoad || !m_value.travelsWithRecord())) { // the row saves its text alone
        if (!isLoad)
            setBase64Text(bytes);
        m_value.setBesideText(bytes);
        return;
    }
    m_value.set(bytes, isLoad);
    if (getRowScroll())
        return;
    if (!isLoad && (isText || bytes.isEmpty()))
        setBase64Text(bytes);
    m_strResolved = getContentString(false);
    m_bIsTaken = isText && !isLoad;
}

// The beginning of a picture is worth nothing, so a field that is too short keeps the address or path that it has.
void Scan::setBase64Text(const QByteArray &bytes)
{
    const QString before = getContentString(false), text = Base64::base64String(bytes);
    setContentString(text, true);
    if (m_value.travelsWithRecord() || getContentString(false).size() >= text.size())
        return;
    setContentString(before, true);
    VxLog::error(QStringLiteral("The field of %1 is too short for its picture").arg(getProperVar()));
}

// The field of a layer holds the drawing, so the photo lies beside that, unless a script has written it into a list row.
QByteArray Scan::photo() const
{
    const QByteArray value = m_value.bytes();
    return isDrawing(value) ? m_value.state().notes.toByteArray() : value;
}

void Scan::setPhoto(const QByteArray &bytes, bool isLoad)
{
    if (isDrawing(m_value.bytes()))
        m_value.state().notes = bytes;
    else
        setValue(bytes, isLoad);
}

bool Scan::isDrawing(const QByteArray &bytes) const
{
    return hasLayer() && !PictureDisplay::isPicture(bytes);
}

void Scan::setImageDataWithUIImage(const QImage &image)
{
    setPhoto(plat::jpeg(image, kStoreQuality));
    refresh();
    raiseNestedEvent(WidgetEvent::ValueChanged);
    if (inputType() != PictureInputType::PixelColour || hasLeft())
        return;
    const QRgb centre = qPremultiply(image.pixelColor(image.width() / 2, image.height() / 2).rgba());
    CVarArrayX colour;
    for (const int part : {qRed(centre), qGreen(centre), qBlue(centre)})
        colour.add(part);
    const QString inputSource = QStringLiteral("입력란"), camera = QStringLiteral("Camera");
    if (CMapStringToStringX *variables = getInformation() ? getInformation()->pmVariable() : nullptr)
        variables->setAt(inputSource, camera);
    raiseEvent(FormEvent::InputEnded, CVarArrayX::arguments({camera, colour}));
}

QImage Scan::getUIImage() const
{
    const QByteArray bytes = getImageData();
    return bytes.isEmpty() ? plat::Bundle::image(PictureInputType::placeholder(inputType())) : plat::decoded(bytes);
}

QString Scan::getBase64Data() const
{
    return Base64::base64String(getImageData());
}

void Scan::setLayerData(const QByteArray &blob, bool isLoad)
{
    if (m_scanLayerView ? !m_scanLayerView->drawView().setObjectData(blob, false) : !LayerBlob::read(blob))
        return;
    m_value.state().notes = photo(); // a photo that the cell held itself would go
    setValue(blob, isLoad);
}

bool Scan::hasDrawing() const
{
    const QByteArray value = m_value.bytes();
    return value.size() > kEmptyDrawing && isDrawing(value);
}

int Scan::inputType() const
{
    return record() ? record()->defaultInputType() : 0;
}

void Scan::setContentString(const QString &text, bool)
{
    Touch::setContentString(text, true);
    if (getContentString(false) != m_strResolved) // nobody waits for the picture of the text before
        stopQueue();
    VxLog::debug(QStringLiteral("Scan content : %1 letters").arg(text.size()));
}

bool Scan::clearContent(bool, bool isNotClearValue)
{
    if ((isNotClearValue && !isDBIO()) || notClearField() || getRowScroll()) // a list empties its rows itself
        return true;
    recordChanged();
    stopQueue();
    m_value.state().address.clear(); // else the next record's picture replaces the large one of this record
    setFile({}, false);
    removePad();
    refresh();
    return true;
}

bool Scan::isMissingInput() const
{
    finishDownload();
    return photo().isEmpty() && !hasDrawing();
}

void Scan::refresh()
{
    const QString text = getRowScroll() || !record() ? QString() : getContentString(false);
    if (const QByteArray bytes = text == m_strResolved ? QByteArray() : fileOfBase64(text); !bytes.isEmpty()) {
        if (hasLayer())
            setLayerData({}, true); // the drawing of the record before goes, even when this one has a photo
        setFile(bytes, true);
    }
    if (record() && (record()->isHidden() || isLocked())) {
        takeInput(); // nobody can sign any further
        removePad(); // an open pad keeps the form from scrolling
    }
    Touch::refresh();
}

// Texts that stand for a picture

QByteArray Scan::checkedFile(const QByteArray &bytes) const
{
    const bool isWhole = isDrawing(bytes) ? LayerBlob::read(bytes).has_value() : PictureDisplay::isPicture(bytes);
    return isWhole ? bytes : QByteArray();
}

QByteArray Scan::fileOfBase64(const QString &text) const
{
    return StringLib::isBase64String(text) ? checkedFile(Base64::dataWithBase64String(text.trimmed())) : QByteArray();
}

QByteArray Scan::requestImageDataWithUrl(const QString &text) const
{
    if (text.isEmpty())
        return {};
    if (const QByteArray bytes = fileOfBase64(text); !bytes.isEmpty())
        return bytes;
    VxLog::debug(HttpLib::loggedAddress(text.left(200)));
    if (StringLib::isUrlString(text))
        return checkedFile(HttpLib().get(text, "", HttpLib::Bytes).toByteArray());
    QFile file(pathInApp(text));
    if (!file.fileName().isEmpty() && file.open(QIODevice::ReadOnly))
        return file.readAll();
    VxLog::error("Failed to read file, error : " + file.errorString());
    return {};
}

// A list fetches addresses itself. What a script gives to a row or a layer is loaded at once, since the place of a photo
// depends on the drawing that is there.
bool Scan::loadsLate(const QString &text) const
{
    return StringLib::isUrlString(text) && !getRowScroll() && !hasLayer();
}

void Scan::await(const QString &text, const std::optional<QString> &before)
{
    m_awaited = {text, before, {}};
    if (loadsLate(text))
        m_awaited->download = std::make_unique<PictureDownload>(text, later<Scan>(&Scan::takeAwaited));
    else
        m_calls.after(0, std::bind_front(&Scan::finishAssigned, this), kQueue);
}

void Scan::takeAwaited(const QByteArray &bytes)
{
    const QByteArray picture = PictureDisplay::isPicture(bytes) ? bytes : QByteArray();
    if (isSigned()) // by the user, while the picture was on its way
        stopQueue();
    else if (m_awaited->before)
        takeAssigned(m_awaited->text, picture);
    else
        setImageData(picture, true);
    refresh();
}

void Scan::finishDownload() const
{
    if (m_awaited && m_awaited->download)
        m_awaited->download->finish();
}

// Brings the picture in line with the content text, once for each text.
void Scan::resolveText()
{
    const QString text = getContentString(false);
    if (getRowScroll()) {
        if (text.isEmpty() || StringLib::isUrlString(text) || !m_value.bytes().isEmpty()) // the list fetches addresses
            return;
        // Some lists leave the file of a row as Base64.
        const QByteArray bytes = isCharType() ? requestImageDataWithUrl(text) : fileOfBase64(text);
        if (!bytes.isEmpty())
            m_value.setBesideText(bytes);
    } else if (isCharType() && text != m_strResolved) {
        loadText(text);
    }
}

void Scan::loadText(const QString &text)
{
    const bool isLate = loadsLate(text);
    setFile(isLate ? QByteArray() : requestImageDataWithUrl(text), true);
    m_strResolved = text;
    m_bIsTaken = false;
    if (isLate)
        await(text, {});
}

void Scan::assignText(const QString &text)
{
    VxLog::debug("Scan value : " + HttpLib::loggedAddress(text.left(200)));
    m_strSelectedImageName = StringLib::removeVKPath(text);
    const auto isScan = [](const CAtom *atom) { return dynamic_cast<const Scan *>(atom) != nullptr; };
    const bool waits = loadsLate(text) || (!getRowScroll() && getAtomList() &&
                                           std::ranges::count_if(getAtomList()->atoms(), isScan) >= kManyImages);
    VxLog::debug(waits ? "RunByThread" : "RunByNotThread");

    stopQueue();
    if (!waits) {
        takeAssigned(text, requestImageDataWithUrl(text));
        return;
    }
    const QString before = getContentString(false);
    setContentString(text, true);
    m_strResolved = getContentString(false);
    await(text, before);
}

// A picture whose address the record holds may go on loading, since the field keeps the address.
void Scan::finishAssigned()
{
    if (!m_awaited || !m_awaited->before)
        return;
    if (m_awaited->download)
        return finishDownload();
    takeAssigned(m_awaited->text, requestImageDataWithUrl(m_awaited->text));
    refresh();
}

// A failed download replaces nothing, and a photo goes behind the drawing, whose text the field keeps. The field needs
// room for a file that the text itself is, as for one that the user has taken.
void Scan::takeAssigned(QString text, const QByteArray &bytes)
{
    const bool isAddress = StringLib::isUrlString(text);
    const bool isPhoto = PictureDisplay::isPicture(bytes) && (getRowScroll() ? hasDrawing() : hasLayer());
    const bool isFile = isCharType() && !fileOfBase64(text).isEmpty();
    if (isAddress)
        raiseChangeLater();
    if (isPhoto || isFile || (isAddress && bytes.isEmpty())) {
        stopQueue(); // puts back the text before
        if (isPhoto)
            setPhoto(bytes);
        else if (isFile)
            setFileData(bytes);
        return;
    }
    if (!std::exchange(m_awaited, {}) && !text.isEmpty()) // an emptied row would read its picture again
        setContentString(text, true);
    if (bytes.isEmpty())
        setImageData({}); // else a photo would go behind the empty drawing
    const bool isFileOfRow = getRowScroll() && (!isCharType() || isDrawing(bytes));
    setFile(bytes, !isFileOfRow && !bytes.isEmpty()); // a load keeps the text
    removePad();
}

// Puts back the text before an assigned one whose picture has not come, unless the field has got that of another record.
void Scan::stopQueue()
{
    m_calls.cancel(kQueue);
    const std::optional<Awaited> awaited = std::exchange(m_awaited, {});
    if (!awaited || !awaited->before || getContentString(false) != m_strResolved)
        return;
    setContentString(*awaited->before, true);
    m_strResolved = m_value.bytes().isEmpty() ? QString() : *awaited->before; // its picture may not have come either
}

void Scan::raiseChangeLater()
{
    m_calls.after(0.05, later<Scan>([](Scan &scan) { scan.raiseNestedEvent(WidgetEvent::ValueChanged); }));
}

// Load and save

void Scan::loadEnding()
{
    if (!record())
        return;
    if (getRowScroll()) {
        loadCell(false);
        return;
    }
    recordChanged();
    m_awaited.reset(); // the text was for the record before
    stopQueue();
    if (m_value.travelsWithRecord() && carriesFile())
        return; // setFileData() has stored the file

    const QString text = getContentString(false);
    if (hasLayer()) {
        setLayerData({}, true); // the drawing of the record before goes, even when this one is damaged
        setLayerData(isCharType() ? requestImageDataWithUrl(text) : loadLongData(), true);
    } else if (isCharType()) {
        loadText(text);
    } else {
        setImageData(loadLongData(), true);
    }
    m_value.state().isLoaded = true;
    removePad();
    Touch::refresh();
}

void Scan::asyncLoadEnding()
{
    const RowFiles *rows = m_value.rows();
    if (rows && record())
        loadCell(!rows->isLocalDBType() && !isJSONServer());
    else
        loadEnding();
}

bool Scan::loadCell(bool inBackground)
{
    resolveText();
    if (!isCharType() && !m_value.travelsWithRecord() && m_value.isToLoad() &&
        !StringLib::isUrlString(getContentString(false))) {
        if (inBackground)
            m_value.rows()->getImageData(m_value.row(), m_value.column(), getProperVar(), getLongDataString());
        else
            m_value.set(loadLongData(), true);
    }
    return !m_value.bytes().isEmpty();
}

bool Scan::saveEnding(int result)
{
    if (!record() || isCharType() || m_value.travelsWithRecord())
        return true;
    finishDownload(); // an event of the save may have given the picture's address
    return m_value.save(result);
}

void Scan::finishInput()
{
    takeInput();
    finishAssigned();
}

// Nobody has to confirm a signature or a drawing with a button of its own before the form is saved.
void Scan::takeInput()
{
    if (isSigned()) {
        const QImage signature = m_signatureView->image();
        removePad();
        setImageData(plat::jpeg(signature, kStoreQuality));
        refresh();
        raiseChangeLater();
    } else if (m_scanLayerView && m_scanLayerView->drawView().isChanged() &&
               m_scanLayerView->drawView().getObjectData() != layerData()) {
        m_scanLayerView->saveObjectDataToAtom();
    }
}

// The file that travels with the record

RecordFile Scan::recordFile() const
{
    finishDownload();
    RecordFile file{getProperVar(), m_value.bytes(), m_value.state().address, {}};
    if (file.bytes.isEmpty() && getRowScroll()) { // the statement counts on a file for every cell with a text
        // Another user may have written it, and must not name a file of this device.
        const QString text = getContentString(false);
        file.bytes = StringLib::isUrlString(text) ? requestImageDataWithUrl(text) : fileOfBase64(text);
    }
    if (createThumbnail()) {
        const auto whole = [](double length) { return int(qBound(0.0, length, double(INT_MAX))); };
        file.thumbnail = {whole(record()->thumbnailSize().width()), whole(record()->thumbnailSize().height())};
    }
    return file;
}

bool Scan::carriesFile() const
{
    if (!isCharType())
        return true;
    return getRowScroll() ? getContentString(false).isEmpty() : m_bIsTaken && getContentString(false) == m_strResolved;
}

// False: the field names another picture than the one that was taken, which was too large for it. See setBase64Text().
bool Scan::hasRoom() const
{
    const bool isTaken = isCharType() && !getRowScroll() && !m_value.travelsWithRecord() && canSave() && m_bIsTaken;
    return !isTaken || getContentString(false) != m_strResolved ||
           m_strResolved == Base64::base64String(m_value.bytes());
}

void Scan::setFileData(const QByteArray &bytes)
{
    if (isDrawing(bytes))
        setLayerData({}); // the drawing before goes, even when this one is damaged
    setFile(bytes, false);
    removePad();
    refresh();
}

void Scan::setImageOrgURL(const QString &address)
{
    m_value.state().address = address;
}

bool Scan::createThumbnail() const
{
    return record() && record()->createThumbnail();
}

QString Scan::thumbnailFieldName() const
{
    return record() ? record()->thumbnailFieldName() : "";
}

int Scan::thumbFieldIndex() const
{
    return record() ? record()->thumbFieldIndex() : -1;
}

bool Scan::isThumbnailFieldMaster() const
{
    return record() && record()->isThumbnailFieldMaster();
}

bool Scan::isStoredThumbnail() const
{
    const QString text = getRowScroll() ? getContentString(false) : ""; // some lists leave the thumbnail as Base64
    return createThumbnail() &&
           (m_value.state().isStoredThumbnail() || (!text.isEmpty() && !StringLib::isUrlString(text)));
}

// Touches and the viewer

bool Scan::actionAtomExecute(CAtom *)
{
    openCamera();
    return false;
}

bool Scan::takesClicks() const
{
    return inputType() != PictureInputType::SignaturePad || !m_value.bytes().isEmpty();
}

void Scan::tap()
{
    if (record() && !record()->isReadOnly())
        PictureField::tap();
}

void Scan::deleteImage()
{
    if (!getRowScroll() || hasLayer()) {
        setPhoto({});
        if (!hasDrawing())
            m_value.set({}); // the column of the drawing may have held that photo
    } else {
        m_value.rows()->setImageData({}, m_value.row(), m_value.column(), false);
    }
    refresh();
    raiseNestedEvent(WidgetEvent::ValueChanged);
}

PictureField *Scan::nextPicture(plat::Swipe::Way way)
{
    RowScroll *rows = getRowScroll();
    if (!rows)
        return nullptr;
    const QList<CAtom *> columns = rows->getScrollBindedAtom();
    const int count = int(columns.size()), step = way == plat::Swipe::Left ? 1 : -1;
    for (int cell = m_value.row() * count + m_value.column() - 1 + step;
         cell >= 0 && cell < rows->builtContent() * count; cell += step) {
        auto *scan = dynamic_cast<Scan *>(rows->findAtom(columns[cell % count]->getProperVar(), cell / count));
        // A row that has not been on the screen loads its picture now. The rows behind it wait for the next swipe.
        if (scan && !scan->hasLayer() && scan->loadCell(false))
            return scan;
    }
    plat::toast(plat::Bundle::text(step > 0 ? "End of the material" : "Begining of the material"), 1,
                plat::Spot::Middle);
    return nullptr;
}
