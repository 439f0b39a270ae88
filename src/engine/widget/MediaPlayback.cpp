/*
 * Turns a medium's path into an address and plays it in a video view that fills this one.
 * findAddress() tries files on the device before the web, and its result goes to load(), which
 * replaces the former view. The playing calls all work on that one view and do nothing, or answer
 * 0 or false, while there is none.
 */
#include "engine/widget/MediaPlayback.h"

#include "engine/app/AppManager.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/YoutubeDownloader.h"
#include "platform/controls/VideoView.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"

namespace {

constexpr double kPerSecond = 1000;

// Accepts an absolute path only if the file exists and lies in the temporary folder, one of the
// three shared folders or the folder of this app.
bool isOwnFile(const QString &path, const QString &appId)
{
    if (!path.startsWith('/') || !FileLib::exists(path))
        return false;
    QStringList folders{plat::Device::temporary()};
    for (const char *shared : {"/gallery", "/download", "/document"}) // beside them lies what other apps have shown
        folders << FileLib::getDocumentsDirectory() + shared;
    // An id that is no plain name could lead out of the apps folder once it is joined to the path.
    if (FileLib::isPlainName(appId))
        folders << AppManager::getAppsPath() + '/' + appId;
    return std::ranges::any_of(folders, [&path](const QString &folder) { return FileLib::holds(folder, path); });
}

// Escapes count only in the pieces that begin with "http".
QString decodedPath(const QString &path)
{
    // Of "http%3A/b%20c" only the first piece is decoded, which gives "http:/b%20c".
    QStringList pieces = path.split('/');
    for (QString &piece : pieces) {
        if (piece.startsWith("http"))
            piece = StringLib::stringByRemovingPercentEncoding(piece);
    }
    return pieces.join('/');
}

} // namespace

QUrl MediaPlayback::findAddress(QString &filePath, const QString &appId, const QString &logName)
{
    if (filePath.isEmpty())
        return {};
    // Files come first, with the path exactly as given, so that a name that contains percent signs
    // is found before anything is decoded.
    if (isOwnFile(filePath, appId))
        return QUrl::fromLocalFile(filePath);
    const QString appPath = AppManager::getAbsolutePath(appId, filePath);
    if (FileLib::exists(appPath))
        return QUrl::fromLocalFile(appPath);

    QString path = decodedPath(filePath);
    VxLog::info(QString("[%1] encodedPath : %2").arg(logName, HttpLib::loggedAddress(path)));
    // The test looks at the path as given, while the file name returned is the decoded one.
    if (!filePath.startsWith("http"))
        return QUrl::fromLocalFile(AppManager::getAbsolutePath(appId, path));
    const QString stream = YoutubeDownloader::getVideoURL(filePath);
    // The caller's path changes only when a stream was found; otherwise it keeps the original
    // link.
    if (!stream.isEmpty())
        filePath = path = stream;
    const QUrl address(path);
    // Any other scheme falls back to the file path within the app, even if the text began with
    // "http".
    const bool isWeb = address.isValid() && (address.scheme() == "http" || address.scheme() == "https");
    return isWeb ? address : QUrl::fromLocalFile(appPath);
}

void MediaPlayback::load(const QUrl &address, bool repeats)
{
    // The old view must go first, as m_pVideo is about to be overwritten.
    unload();
    m_pVideo = add<plat::VideoView>(bounds(), true);
    m_pVideo->onEnd = [this, repeats] {
        VxLog::debug("didFinish!");
        if (repeats) {
            VxLog::debug("repeat!");
            playFromStart();
        }
        // Starting anew may have led to the removal of this view, and then nobody is told of the
        // end.
        if (!plat::isRemoved(*this))
            plat::notify(onEnd);
    };
    m_pVideo->open(address);
}

void MediaPlayback::unload()
{
    // The member is null before the view is closed, so calls that arrive meanwhile find no medium.
    if (plat::VideoView *video = std::exchange(m_pVideo, nullptr)) {
        video->open({}); // silent at once, though the view goes later
        video->remove();
    }
}

void MediaPlayback::play()
{
    if (m_pVideo)
        m_pVideo->play();
}

void MediaPlayback::playFromStart()
{
    seek(0);
    play();
}

void MediaPlayback::pause()
{
    if (m_pVideo)
        m_pVideo->pause();
}

void MediaPlayback::stop()
{
    pause();
    seek(0);
}

void MediaPlayback::seek(double time)
{
    // The video view counts in seconds: a time of 1500 becomes 1.5, and position() and duration()
    // multiply it back.
    if (m_pVideo)
        m_pVideo->seek(time / kPerSecond);
}

bool MediaPlayback::isPlaying() const
{
    return m_pVideo && m_pVideo->isPlaying();
}

double MediaPlayback::position() const
{
    return m_pVideo ? m_pVideo->position() * kPerSecond : 0;
}

double MediaPlayback::duration() const
{
    return m_pVideo ? m_pVideo->length() * kPerSecond : 0;
}

void MediaPlayback::layout()
{
    if (m_pVideo)
        m_pVideo->setFrame(bounds());
}
