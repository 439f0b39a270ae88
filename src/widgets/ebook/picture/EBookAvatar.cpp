/*
 * Shows an avatar's picture from a file in Documents, or downloads it and then keeps it there. The
 * first draw or an animation leads to setAvatarGIF, which drops the former picture and picks file
 * or download; both hand their bytes to show, which decodes them, puts up a view and starts the
 * frames. Taps and emphasis go back to scripts and animations as events. The view pointer, the
 * last frame and the download handle are shared by these steps, so a new picture replaces the old
 * one before it is added.
 */
#include "widgets/ebook/picture/EBookAvatar.h"

#include "engine/animation/AnimationManager.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/graphics/VxGifInfo.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/VariantX.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "widgets/ebook/picture/EBookAvatarAttrib.h"
#include "widgets/ebook/picture/PictureEffects.h"

#include <QDir>

namespace {

constexpr char NoData[] = "EBookAvata - image download data empty";

// The file in a folder that exists. "": the names lead elsewhere, or into a folder of the runtime.
QString cacheFileOf(const QString &folder, const QString &name)
{
    static const QStringList ownFolders{"apps", "commonRegistry", "dbbackup"};
    // The name is tested with its extension, as it will stand on disk. Case is ignored for the
    // runtime's folders, so "Apps" is refused as well as "apps".
    if (name.isEmpty() || !FileLib::isPlainName(name + ".gif") || !FileLib::isPlainName(folder) ||
        ownFolders.contains(folder, Qt::CaseInsensitive))
        return "";
    const QString path = FileLib::getDocumentsDirectory() + '/' + folder;
    QDir().mkpath(path);
    return path + '/' + name + ".gif";
}

} // namespace

const ScriptAction<EBookAvatar> EBookAvatar::s_actions[] = {
    {8, MemberId::PlayEmphasis, &EBookAvatar::raw_Emphasis},
    {9, MemberId::StopEmphasis, &EBookAvatar::raw_Emphasis},
};

void EBookAvatar::closeAtom()
{
    m_download.reset();
    // The end of the animation is told by a delayed call, which must not reach a closed widget.
    m_calls.cancelAll();
    if (m_pView)
        m_pView->stopPlaying();
}

void EBookAvatar::drawItem()
{
    const auto *attrib = getAttrib<EBookAvatarAttrib>();
    // The flag is raised before the other tests, so just the first draw can get past this line,
    // and none can once an animation has given a picture.
    if (std::exchange(m_bStarted, true) || !attrib || attrib->isHidden())
        return;
    // An avatar with an animation of its own waits for that to name the picture.
    if (!m_objDoc || !m_objDoc->animationManager()->isExistAnimation(this))
        setAvatarGIF(attrib->pictureName());
}

bool EBookAvatar::hitTestEnded(const plat::Fingers &touches)
{
    if (!isInBook() || !m_pAttrib || m_pAttrib->isDisabled() || m_pAttrib->isHidden() || !isUnder(touches))
        return false;
    onCheckTap();
    plat::TextBox::leaveAll(nullptr); // the handler may read what has been typed
    tellEvent(WidgetEvent::Click);
    return true;
}

ScriptResult EBookAvatar::setProperty(int id, const CVarArrayX &, const VariantX &value)
{
    VxLog::debug(QString::number(id));
    if (m_pView && (id == 0 || id == 2 || id == MemberId::Hidden))
        m_pView->setHidden(value.toBool());
    return ScriptResult::NotServed; // scripts have always had this answer, served or not
}

ScriptResult EBookAvatar::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void EBookAvatar::setAvatarGIF(const QString &name)
{
    m_bStarted = true;
    m_download.reset();
    // The old picture goes before the new name is checked, so a refused name leaves the avatar
    // empty.
    removePicture();
    const auto *attrib = getAttrib<EBookAvatarAttrib>();
    const QString cacheFile = attrib ? cacheFileOf(attrib->folder(), name) : QString();
    if (cacheFile.isEmpty())
        return;
    if (QFile file(cacheFile); file.open(QIODevice::ReadOnly))
        show(file.readAll());
    else
        download(attrib->folder(), name, cacheFile);
}

void EBookAvatar::stopGifAfterFade()
{
    removePicture();
    addPicture(m_lastImage);
}

void EBookAvatar::download(const QString &folder, const QString &name, const QString &cacheFile)
{
    QString server = plat::Bundle::property("ebook.avatarServer").toString();
    if (server.isEmpty()) {
        VxLog::error(NoData);
        return;
    }
    if (!server.endsWith(u'/'))
        server += u'/';
    const auto received = [this, cacheFile](const plat::Reply &reply) {
        // The bytes are shown first and kept only if they decode, so an error page sent as a good
        // reply does not end up in the cache.
        if (!reply.isGood() || !show(reply.body))
            VxLog::error(NoData);
        else if (FileLib::makeFile(cacheFile, reply.body))
            VxLog::info("The avatar is kept as " + cacheFile);
        else
            VxLog::error("The avatar cannot be kept as " + cacheFile);
    };
    // Slashes stay as they are and other special characters are escaped: folder Tiger and name
    // "Run fast" give Avatar/Tiger/Run%20fast.gif.
    const QByteArray path = QUrl::toPercentEncoding("Avatar/" + folder + '/' + name + ".gif", "/");
    m_download = plat::Net::start({.url = QUrl(server + QString::fromLatin1(path))}, {.ends = received});
}

// Needs a record, which setAvatarGIF has checked before either way here. Bytes that give no frames
// return false before the present picture is touched.
bool EBookAvatar::show(const QByteArray &bytes)
{
    const auto &attrib = *getAttrib<EBookAvatarAttrib>();
    const EBookImageInfo &info = attrib.imageInfo;
    const bool moves = VxGifInfo::isGIFImageWithGIFData(bytes);
    const VxGifInfo gif = VxGifInfo::animatedImageInfoWithAnimatedGIFData(bytes).value_or(VxGifInfo());
    QList<QImage> frames = gif.image.images;
    if (frames.isEmpty())
        return false;
    // A moving picture without angle, flip, style or zoom keeps its decoded frames; a still one
    // goes through the effects in every case.
    if (!moves || info.nImageAngle || info.nImageFlip || info.nImageStyle || info.nRolloverZoom)
        frames = PictureEffects::setImageEffect(frames, info, getRectangle().getRect().size());
    m_lastImage = frames.last();
    removePicture();
    addPicture(frames.first());
    // Without a view the bytes still count as a picture, so a download is kept on disk all the
    // same.
    if (!moves || !m_pView)
        return true;

    // Delays are hundredths of a second: 10, 10 and 20 add up to 0.4 seconds a round, and with a
    // count of 3 the end is told after 1.2 seconds. A count of 0 or less tells no end.
    const double duration = std::accumulate(gif.delayTimes.begin(), gif.delayTimes.end(), 0.0) / 100;
    m_pView->play(frames, duration, attrib.gifPlay.count);
    if (attrib.gifPlay.count > 0) {
        m_calls.after(duration * attrib.gifPlay.count, [this] {
            VxLog::debug("stop");
            tellEvent(WidgetEvent::AnimationEnded);
        });
    }
    return true;
}

void EBookAvatar::addPicture(const QImage &image)
{
    plat::View *view = getAtomView();
    if (!view || !m_pAttrib)
        return;
    m_pView = view->add<plat::ImageView>(getRectangle().getRect().normalized(), image);
    m_pView->setMode(plat::ImageView::Fit);
    // Opacity is a percentage, so 40 becomes an alpha of 0.4.
    m_pView->setAlpha(m_pAttrib->getOpacity() / 100.0);
}

void EBookAvatar::removePicture()
{
    if (m_pView)
        m_pView->remove();
    m_pView = nullptr;
}
