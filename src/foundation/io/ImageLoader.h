#pragma once

#include <QImage>
#include <QPointer>
#include <QUrl>

#include <list>
#include <memory>

namespace plat {
class ImageView;
struct Reply;
} // namespace plat

// Shows pictures from the web in image views: two are fetched at a time, each is kept in a file. A newer request for
// the same view takes the place of the one before.
class ImageLoader
{
public:
    static void setImageURL(plat::ImageView *view, const QUrl &address, const QImage &defaultImage = {});
    static void setMaxAsyncCount(int count);
    static QString cacheImagePath(const QUrl &address); // the file that keeps that picture

private:
    struct Load
    {
        QPointer<plat::ImageView> view;
        QUrl address;
        QImage defaultImage;
        std::shared_ptr<void> request{};
    };

    static ImageLoader &sharedInstance();
    void add(Load load);
    void next();
    void finish(std::list<Load>::iterator load, const plat::Reply &reply);
    static void show(const Load &load, QImage image);

    int m_nMaxAsyncCount = 2;
    std::list<Load> m_waiting;
    std::list<Load> m_running;
};
