#include "widgets/attachment/Signal.h"

#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/RecordOperation.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/ImageView.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Screen.h"
#include "widgets/attachment/DocumentTable.h"
#include "widgets/attachment/DocumentViewer.h"
#include "widgets/attachment/StoredDocument.h"

#include <algorithm>

namespace {

using plat::Bundle;

const char *const addImageKey = "이미지 추가";
constexpr int mostPending = 6;
constexpr int flagLength = 8;

bool isPending(const SignalSubject &document)
{
    return !document.isLoadedFromDB && !document.isWritten;
}

} // namespace

// Dialogs answer late. By then the form may show another record, or be gone.
template <class Call> auto Signal::forThisList(Call call) const
{
    return [life = std::weak_ptr(m_pListLife), call](auto... answer) {
        if (!life.expired())
            call(answer...);
    };
}

// The record

// What was added to one record must not be saved with the next.
bool Signal::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    const bool isDone = Touch::clearContent(isLoadFieldEmpty, isNotClearValue);
    if (getContentString(true).isEmpty())
        setSubjectList({});
    return isDone;
}

void Signal::loadEnding()
{
    const QString code = documentCode();
    QList<SignalSubject> found;
    if (!getContentString(true).isEmpty() && !code.isEmpty())
        found = DocumentTable(*this, code).searchAllDocument();
    setSubjectList(found + m_unwritten.value(code));
}

bool Signal::saveEnding(int result)
{
    if (result == NoRecord::Deleted || std::ranges::none_of(m_subjectList, isPending))
        return true;
    CDocInfo2 info = fillDocInfo().value_or(CDocInfo2());
    info.setFileFormat(StoredDocument::PictureFormat);
    DocumentTable table(*this, info.docNum());
    std::optional<qint64> serial = table.highestSerial(); // the list may not know all documents
    for (SignalSubject &document : m_subjectList) {
        if (!isPending(document))
            continue;
        if (serial) {
            serial = document.seri = std::max(document.seri, *serial + 1);
            document.isWritten = table.insert(document, StoredDocument::serializeFormat(document.objData, info));
        }
        if (document.isWritten)
            continue;
        VxLog::error(QStringLiteral("signal atom failed - document %1 of %2 is not saved")
                         .arg(document.seri)
                         .arg(getProperVar()));
        if (table.source())
            tellNotSaved(*table.source());
    }
    return true;
}

void Signal::saveFinished(SaveOutcome outcome)
{
    const QString code = documentCode();
    m_subjectList = documents();
    m_strListCode = code;
    m_calls.after(0, [this] { refresh(); }); // the values may go on as the next record
    for (SignalSubject &document : m_subjectList) {
        if (!std::exchange(document.isWritten, false) || outcome == SaveOutcome::RolledBack)
            continue;
        document.isLoadedFromDB = true;
    }
    if (outcome == SaveOutcome::RolledBack)
        return;
    m_unwritten.remove(code);
    if (outcome != SaveOutcome::Saved)
        return;
    if (getInsertMode() == SqlKind::Insert) // the form has no stored record any more
        return setSubjectList({});
    QList<SignalSubject> left;
    std::ranges::copy_if(m_subjectList, std::back_inserter(left), isPending);
    if (!left.isEmpty())
        m_unwritten[code] = left;
}

void Signal::closeAtom()
{
    m_pListLife = std::make_shared<int>();
    closeSubjectView();
}

std::optional<CDocInfo2> Signal::fillDocInfo() const
{
    CDocInfo2 info;
    return Touch::fillDocInfo(&info) ? std::optional(info) : std::nullopt;
}

QString Signal::documentCode() const
{
    return fillDocInfo().value_or(CDocInfo2()).docNum();
}

void Signal::setSubjectList(const QList<SignalSubject> &documents)
{
    m_subjectList = documents;
    m_strListCode = documentCode();
    m_pListLife = std::make_shared<int>();
    refresh();
}

// A record that has got another code has no stored documents yet. Those that wait for the save move along.
QList<SignalSubject> Signal::documents() const
{
    QList<SignalSubject> documents = m_subjectList;
    if (documentCode() != m_strListCode)
        documents.removeIf([](const SignalSubject &document) { return document.isLoadedFromDB; });
    return documents;
}

// The icon

void Signal::initControl()
{
    makeControl<plat::ImageView>();
}

void Signal::drawItem()
{
    Touch::drawItem();
    auto *icon = control<plat::ImageView>();
    if (!icon)
        return;
    icon->setFrame(getRectImage());
    icon->setPicture(Bundle::image(documents().isEmpty() ? "SignalEmpty" : "SignalExist"));
}

// The icon begins at the corner of the largest square in the middle of the widget, and is never enlarged.
QRectF Signal::getRectImage() const
{
    const QRectF rect = getRectangle().getRect().normalized();
    const double side = std::min(rect.width(), rect.height());
    const QSizeF natural = Bundle::image("SignalEmpty").deviceIndependentSize();
    const QPointF inset(std::trunc((rect.width() - side) / 2), std::trunc((rect.height() - side) / 2));
    return {rect.topLeft() + inset, natural.width() >= side ? QSizeF(side, side) : natural};
}

bool Signal::hitTestEnded(const plat::Fingers &touches)
{
    if (!takesTouch(touches))
        return false;
    showSubjectList();
    return true;
}

// Showing documents

void Signal::showSubjectList()
{
    const QList<SignalSubject> listed = documents();
    QStringList buttons{Bundle::text("Cancel")};
    for (const SignalSubject &document : listed)
        buttons << document.subject;
    buttons << Bundle::text(addImageKey);
    const auto answered = [this, listed](int button, const QString &) {
        if (button > listed.size())
            askForSource();
        else if (button > 0)
            openSubject(listed[button - 1]);
    };
    plat::show({.text = Bundle::text("Administration of integrated documents"),
                .buttons = buttons,
                .sheet = true,
                .anchor = control(),
                .answered = forThisList(answered)});
}

void Signal::openSubject(const SignalSubject &document)
{
    const QByteArray bytes =
        document.isLoadedFromDB ? DocumentTable(*this, documentCode()).load(document.seri) : document.objData;
    if (bytes.isEmpty())
        return;
    const std::optional<CDocInfo2> info = StoredDocument::read(bytes);
    if (!info) {
        VxLog::error("signal atom failed - old version docinfo");
        return;
    }
    const plat::View *form = screenView();
    closeSubjectView();
    m_dummyView = DocumentViewer::open(*info, form && form->parentView() ? *form->parentView() : plat::Screen::root());
}

void Signal::closeSubjectView()
{
    if (m_dummyView)
        m_dummyView->remove();
    m_dummyView = nullptr;
}

// Adding a picture

bool Signal::isEnableAddImage() const
{
    return std::ranges::count_if(m_subjectList, isPending) < mostPending;
}

void Signal::askForSource()
{
    if (documentCode().isEmpty() || !isEnableAddImage())
        return;
    enum Button { Cancel, File, Camera };
    plat::show({.text = Bundle::text(addImageKey),
                .buttons = {Bundle::text("Cancel"), Bundle::text("File"), Bundle::text("Camera")},
                .answered = forThisList([this](int button, const QString &) {
                    if (button == File || button == Camera)
                        showPicker(button == File ? plat::Cameras::Library : plat::Cameras::Camera);
                })});
}

void Signal::showPicker(plat::Cameras::Source source)
{
    auto &cameras = plat::service<plat::Cameras>();
    const bool isPhoto = source == plat::Cameras::Camera;
    if (isPhoto && !cameras.checkCamera())
        return;
    cameras.pick(source, false, forThisList([this, isPhoto](const plat::Cameras::Taken *taken) {
                     if (!taken || taken->image.isNull())
                         return;
                     if (isPhoto && !plat::service<plat::Cameras>().keep(taken->image))
                         VxLog::error("error : the photo cannot be put into the album");
                     askForTitle(taken->image);
                 }));
}

void Signal::askForTitle(const QImage &image)
{
    enum Button { Cancel, Save };
    plat::show({.title = Bundle::text("Title"),
                .buttons = {Bundle::text("Cancel"), Bundle::text("Save")},
                .asksText = true,
                .answered = forThisList([this, image](int button, const QString &title) {
                    if (button == Save && title.isEmpty())
                        askForTitle(image); // asks again, or the picture would be lost
                    else if (button == Save)
                        saveSignalSubject(title, image);
                })});
}

void Signal::saveSignalSubject(const QString &title, const QImage &image)
{
    if (!setFlag())
        return;
    m_subjectList << SignalSubject{
        .subject = title, .seri = lastSeriAtSubjectList() + 1, .objData = plat::jpeg(image, 1)};
    refresh();
}

// The first letter of the widget's field says that the record has documents; the others belong to other programs.
bool Signal::setFlag()
{
    if (!getDBMaster() || getFieldIndex() == Unbound)
        return false;
    const QString flags = getDBMaster()->getFieldValue(getFieldIndex(), false);
    if (flags.size() > flagLength + 1)
        return false;
    getDBMaster()->setFieldValue(('S' + flags.mid(1)).leftJustified(flagLength, u' ', true), getFieldIndex());
    return true;
}

qint64 Signal::lastSeriAtSubjectList() const
{
    qint64 last = 0;
    for (const SignalSubject &document : m_subjectList)
        last = std::max(last, document.seri);
    return last;
}
