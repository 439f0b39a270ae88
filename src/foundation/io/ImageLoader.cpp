#include "foundation/io/ImageLoader.h"

#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Net.h"

#include <QCryptographicHash>
#include <QDir>
#include <QFile>

namespace {

QImage pictureIn(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? plat::decoded(file.readAll()) : QImage();
}

} // namespace

void ImageLoader::setImageURL(plat::ImageView *view, const QUrl &address, const QImage &defaultImage, const Done &done)
{
    if (view)
        sharedInstance().add({view, address, defaultImage, done, plat::Net::app()});
}

void ImageLoader::setMaxAsyncCount(int count)
{
    sharedInstance().m_nMaxAsyncCount = qMax(1, count);
    sharedInstance().next();
}

ImageLoader &ImageLoader::sharedInstance()
{
    static ImageLoader loader;
    return loader;
}

// A server may show the picture to the members of that app alone.
QString ImageLoader::cacheImagePath(const Load &load)
{
    const QString folder = plat::Device::temporary() + "/cacheImages/";
    QDir().mkpath(folder);
    const QByteArray name = load.app.toUtf8() + ' ' + load.address.toEncoded();
    return folder + QCryptographicHash::hash(name, QCryptographicHash::Sha256).toHex();
}

void ImageLoader::add(Load load)
{
    m_waiting.remove_if([&](const Load &other) { return !other.view || other.view == load.view; });
    for (Load &other : m_running) {
        if (other.view == load.view)
            other.view = nullptr; // the picture is kept, but not shown
    }
    if (!load.address.isEmpty())
        m_waiting.push_back(std::move(load));
    next();
}

void ImageLoader::next()
{
    while (int(m_running.size()) < m_nMaxAsyncCount && !m_waiting.empty()) {
        const auto load = m_waiting.begin();
        if (const QImage kept = pictureIn(cacheImagePath(*load)); !kept.isNull()) {
            const Load found = std::move(*load);
            m_waiting.erase(load); // before show(), whose call-back may ask for more
            show(found, kept);
            continue;
        }
        m_running.splice(m_running.end(), m_waiting, load);
        const plat::Net::AppScope owner(load->app); // another one may be open by now
        load->request = plat::Net::start({.url = load->address},
                                         {.ends = [this, load](const plat::Reply &reply) { finish(load, reply); }});
    }
}

void ImageLoader::finish(std::list<Load>::iterator load, const plat::Reply &reply)
{
    const QImage image = reply.isGood() ? plat::decoded(reply.body) : QImage();
    // Servers end the address of a missing picture with "Empty": from now on the default image stands for it.
    const bool isMissing = reply.isGood() && !load->defaultImage.isNull() && load->address.toString().endsWith("Empty");
    const QString path = cacheImagePath(*load);
    if ((isMissing || !image.isNull()) &&
        !FileLib::makeFile(path, isMissing ? plat::png(load->defaultImage) : reply.body))
        VxLog::error("이미지 저장실패 : " + path);
    std::list<Load> finished; // keeps the request, which may be dropped only when this call is over
    finished.splice(finished.end(), m_running, load);
    show(finished.front(), image);
    next();
}

void ImageLoader::show(const Load &load, QImage image)
{
    if (image.isNull() || image.size() == QSize(1, 1)) // servers send a single point for a missing picture
        image = load.defaultImage;
    if (load.view && !image.isNull())
        load.view->setPicture(image);
    if (load.view && load.done)
        load.done(image);
}
