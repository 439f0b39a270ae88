/*
 * Gets pictures, films and music for the program, and live frames of a camera. Cameras::make()
 * chooses between two sources: DeviceCameras uses the computer's camera and its user's folders,
 * RecordedCameras the files of the device folder. In both, pick() answers through done, with
 * nullptr for no choice, and the Taken behind the pointer lives just for that call. start() sends
 * frames to its function until stop(). To photograph, DeviceCameras presents a CameraScreen, which
 * in turn calls start() and stop() of the service.
 */
#include "platform/services/Cameras.h"

#include "platform/core/CallLog.h"
#include "platform/core/Calls.h"
#include "platform/core/Device.h"
#include "platform/core/DeviceFolder.h"
#include "platform/core/LateLibrary.h"
#include "platform/core/Turn.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"
#include "platform/screen/Window.h"
#include "platform/services/CameraScreen.h"
#include "platform/services/PictureDevices.h"

#include <QDir>
#include <QFileDialog>
#include <QLibraryInfo>
#include <QMimeDatabase>
#include <QStandardPaths>
#include <QTranslator>

namespace plat {

namespace {

using Taken = Cameras::Taken;

// The first part of the MIME type that the ending tells: "image", "video", "audio".
QString kindOf(const QString &file)
{
    // Goes by the name alone and does not open the file: "a.png" is "image/png", which gives
    // "image".
    return QMimeDatabase().mimeTypeForFile(file, QMimeDatabase::MatchExtension).name().section('/', 0, 0);
}

// videosToo widens Music and Library. Films are videos in any case, and Camera gives images
// whatever it says.
QStringList kindsOf(Cameras::Source source, bool videosToo)
{
    if (source == Cameras::Music)
        return videosToo ? QStringList{"audio", "video"} : QStringList{"audio"};
    if (source == Cameras::Films)
        return {"video"};
    return videosToo && source == Cameras::Library ? QStringList{"image", "video"} : QStringList{"image"};
}

// How the user is asked for a file: the folder to begin in, and the keys of two texts.
struct Shelf
{
    QStandardPaths::StandardLocation place;
    const char *title, *name;
};

Shelf shelfOf(Cameras::Source source)
{
    if (source == Cameras::Music)
        return {QStandardPaths::MusicLocation, "Choose Music", "Music"};
    if (source == Cameras::Films)
        return {QStandardPaths::MoviesLocation, "Choose Film", "Films"};
    return {QStandardPaths::PicturesLocation, "Choose Picture", "Pictures"};
}

QImage read(const QString &path)
{
    QFile file(path);
    return file.open(QFile::ReadOnly) ? decoded(file.readAll()) : QImage();
}

// What the file holds; nothing when it is of another kind, or damaged.
std::optional<Taken> taken(const QString &file, const QStringList &kinds)
{
    const QString kind = kindOf(file);
    const Taken result{.image = kind == "image" ? read(file) : QImage(),
                       .file = file,
                       .name = QFileInfo(file).fileName(),
                       .video = kind == "video"};
    // An image must also decode to count as usable; films and music are judged by their ending
    // alone.
    const bool isUsable = kinds.contains(kind) && (kind != "image" || !result.image.isNull());
    return isUsable ? std::optional(result) : std::nullopt;
}

// The cameras of this computer, and the pictures, films and music in its user's folders.
class DeviceCameras : public Cameras
{
public:
    // The pointer is null again once a closed dialog has deleted itself, and then this does
    // nothing.
    ~DeviceCameras() override { delete m_pDialog; }
    bool hasCamera() override
    {
        const auto ask = reinterpret_cast<HasLens>(lateFunction("media", "hasLens"));
        return ask && ask();
    }
    void pick(Source source, bool videosToo, std::function<void(const Taken *)> done) override;
    bool start(std::function<void(const QImage &)> frame, bool front) override;
    void stop() override { Turn::discard(std::exchange(m_pLens, {})); } // the lens may be calling
    void setTorch(bool on) override
    {
        // Without a running lens the wish is dropped, not kept for the next start().
        if (m_pLens)
            m_pLens->setTorch(on);
    }
    bool keep(const QImage &image) override;

private:
    void photograph(const std::function<void(const Taken *)> &done);
    void choose(Source source, const QStringList &kinds, const std::function<void(const Taken *)> &done);

    std::shared_ptr<Lens> m_pLens;
    QPointer<QFileDialog> m_pDialog;
    Calls m_calls;
};

// The last branch answers nullptr when there is no camera, no screen or window to show something
// on, or when a file dialog is still open. It does so in a delayed call, so that done does not run
// inside pick().
void DeviceCameras::pick(Source source, bool videosToo, std::function<void(const Taken *)> done)
{
    if (source == Camera && Controller::top() && hasCamera())
        photograph(done);
    else if (source != Camera && Window::current() && !m_pDialog)
        choose(source, kindsOf(source, videosToo), done);
    else
        m_calls.after(0, [done] { done(nullptr); });
}

void DeviceCameras::photograph(const std::function<void(const Taken *)> &done)
{
    const auto finish = [done](const QImage &picture) {
        // Lives on the stack, so done must copy what it wants to keep. A photo has neither file
        // nor name.
        const Taken photo{.image = picture};
        done(picture.isNull() ? nullptr : &photo);
    };
    Controller::top()->present(std::make_shared<CameraScreen>(finish), true);
}

void DeviceCameras::choose(Source source, const QStringList &kinds, const std::function<void(const Taken *)> &done)
{
    QStringList endings;
    for (const QMimeType &type : QMimeDatabase().allMimeTypes())
        if (kinds.contains(type.name().section('/', 0, 0)))
            endings << type.globPatterns();
    const Shelf shelf = shelfOf(source);
    QString folder = QStandardPaths::writableLocation(shelf.place);
    if (!QDir(folder).exists())
        folder = QDir::homePath();
    // Installed before the dialog is made, so that its texts are already found in the user's
    // language. The dialog then becomes its parent and deletes it, and a QTranslator that is
    // deleted also leaves the application.
    auto *words = new QTranslator; // of what Qt itself writes in the dialog
    if (words->load(QLocale(Device::current().language), "qtbase", "_",
                    QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QCoreApplication::installTranslator(words);
    m_pDialog = new QFileDialog(Window::current(), Bundle::text(shelf.title), folder);
    words->setParent(m_pDialog);
    m_pDialog->setAttribute(Qt::WA_DeleteOnClose);
    m_pDialog->setFileMode(QFileDialog::ExistingFile);
    m_pDialog->setNameFilter(Bundle::text(shelf.name) + " (" + endings.join(' ') + ')');
    // The filter holds the endings of every matching MIME type, a very long list; this shows just
    // the name before the brackets.
    m_pDialog->setOption(QFileDialog::HideNameFilterDetails);
    QObject::connect(m_pDialog, &QFileDialog::finished, m_pDialog, [dialog = m_pDialog, kinds, done](int result) {
        const Turn turn;
        // A cancelled dialog gives an empty name and so no message. A file that was chosen but is
        // damaged or of another kind brings the toast, and done gets nullptr in both cases.
        const QString file = result == QDialog::Accepted ? dialog->selectedFiles().value(0) : QString();
        const std::optional<Taken> chosen = file.isEmpty() ? std::nullopt : taken(file, kinds);
        if (!file.isEmpty() && !chosen)
            toast(Bundle::text("Unreadable File"), 3);
        done(chosen ? &*chosen : nullptr);
    });
    m_pDialog->open();
}

bool DeviceCameras::start(std::function<void(const QImage &)> frame, bool front)
{
    // The old lens goes before a new one is made. If the library has no makeLens, m_pLens stays
    // empty and the answer is false.
    stop();
    if (const auto make = reinterpret_cast<MakeLens>(lateFunction("media", "makeLens")))
        m_pLens.reset(make(front, frame));
    return bool(m_pLens);
}

bool DeviceCameras::keep(const QImage &image)
{
    const QString folder = QStandardPaths::writableLocation(QStandardPaths::PicturesLocation);
    const QString stem = folder + '/' + Device::now().toString("yyyyMMdd-HHmmss");
    QString path = stem + ".png";
    // A second picture within the same second gets "-2" at the end of its name, a third "-3".
    for (int i = 2; QFile::exists(path); ++i)
        path = QString("%1-%2.png").arg(stem).arg(i);
    QFile file(path);
    // Encoded before the file is opened, so that an image that gives no bytes leaves no empty file
    // behind. The order of the checks matters too: the folder must exist before open(), and a
    // short write counts as a failure.
    const QByteArray bytes = png(image);
    return !bytes.isEmpty() && QDir().mkpath(folder) && file.open(QFile::WriteOnly) &&
           file.write(bytes) == bytes.size();
}

// A device whose camera and library give the files of the folder "pictures" one after the other, in the order of their
// names, and then again from the first. An empty file stands for a user who cancels.
class RecordedCameras : public Cameras
{
public:
    bool hasCamera() override { return !files({"image"}).isEmpty(); }
    void pick(Source source, bool videosToo, std::function<void(const Taken *)> done) override;
    bool start(std::function<void(const QImage &)> frame, bool front) override;
    // Cancels by name, as the answer to a pick() may be waiting in the same m_calls.
    void stop() override { m_calls.cancel("frames"); }
    void setTorch(bool on) override { CallLog::add("torch", on ? "on" : "off"); }
    bool keep(const QImage &image) override
    {
        CallLog::add("keep", QString("picture %1 x %2").arg(image.width()).arg(image.height()));
        return !image.isNull();
    }

private:
    static QFileInfoList files(const QStringList &kinds);
    QFileInfo next(const QStringList &kinds);

    QString m_strLast; // name of the file that was used last
    Calls m_calls;
};

QFileInfoList RecordedCameras::files(const QStringList &kinds)
{
    QFileInfoList all = QDir(Device::folder() + "/pictures").entryInfoList(QDir::Files, QDir::Name);
    // Empty files stay in the list whatever their ending, so a cancel can come up in a pick of any
    // source.
    all.removeIf([&](const QFileInfo &file) { return file.size() && !kinds.contains(kindOf(file.filePath())); });
    return all;
}

QFileInfo RecordedCameras::next(const QStringList &kinds)
{
    const QFileInfoList all = files(kinds);
    const auto isLater = [this](const QFileInfo &file) { return file.fileName() > m_strLast; };
    const auto found = std::find_if(all.begin(), all.end(), isLater);
    // Goes by name, not by index, so one order holds for all kinds. With a.png, b.mp4 and c.png,
    // picking images gives a, c and a again; after a film, b, the next image is c. If nothing
    // fits, the name becomes empty and the order begins anew.
    const QFileInfo file = found != all.end() ? *found : all.value(0);
    m_strLast = file.fileName();
    return file;
}

void RecordedCameras::pick(Source source, bool videosToo, std::function<void(const Taken *)> done)
{
    const QStringList kinds = kindsOf(source, videosToo);
    const QFileInfo file = next(kinds);
    std::optional<Taken> chosen = file.size() ? taken(file.filePath(), kinds) : std::nullopt;
    // Leaves just the image, like a photo from DeviceCameras.
    if (chosen && source == Camera)
        chosen = Taken{.image = chosen->image};
    // The function holds its own copy of the choice, which the pointer given to done needs, as
    // pick() has returned by then.
    m_calls.after(0, [done, chosen] { done(chosen ? &*chosen : nullptr); });
}

// Each start shows one file, as a camera that is held before it.
bool RecordedCameras::start(std::function<void(const QImage &)> frame, bool)
{
    stop();
    if (!hasCamera())
        return false;
    // Takes its turn in the same order as pick(), so a start() moves the next pick on by one file.
    QImage image = read(next({"image"}).filePath());
    if (image.isNull()) { // a covered lens
        image = QImage(640, 480, QImage::Format_RGB32);
        image.fill(Qt::black);
    }
    m_calls.every(
        0.1, [frame, image] { frame(image); }, "frames");
    return true;
}

} // namespace

bool Cameras::checkCamera()
{
    const bool isThere = service<Cameras>().hasCamera();
    if (!isThere)
        toast(Bundle::text("No camera"), 2, Spot::Middle);
    return isThere;
}

std::unique_ptr<Cameras> Cameras::make()
{
    if (!DeviceFolder::feeds("pictures"))
        return std::make_unique<DeviceCameras>();
    return std::make_unique<RecordedCameras>();
}

} // namespace plat
