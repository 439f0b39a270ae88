#pragma once

#include <QImage>
#include <QPointer>
#include <QUrl>

#include <functional>
#include <list>
#include <memory>

namespace plat {
class ImageView;
struct Reply;
} // namespace plat

// Shows pictures from the web in image views: two are fetched at a time, each is kept in a file. A newer request for
// the same view takes the place of the one before. A picture belongs to the app that was open when it was asked for.
class ImageLoader
{
public:
    using Done = std::function<void(const QImage &shown)>; // null: the view got no picture

    // An empty address only drops the view's earlier request. `done` is not called for a request that was dropped, or
    // whose view is gone; for a picture that is kept it may be called before this returns.
    static void setImageURL(plat::ImageView *view, const QUrl &address, const QImage &defaultImage = {},
                            const Done &done = {});
    static void setMaxAsyncCount(int count);

private:
    struct Load
    {
        QPointer<plat::ImageView> view;
        QUrl address;
        QImage defaultImage;
        Done done;
        QString app;
        std::shared_ptr<void> request{};
    };

    static ImageLoader &sharedInstance();
    static QString cacheImagePath(const Load &load); // the file that keeps its picture
    void add(Load load);
    void next();
    void finish(std::list<Load>::iterator load, const plat::Reply &reply);
    static void show(const Load &load, QImage image);

    int m_nMaxAsyncCount = 2;
    std::list<Load> m_waiting;
    std::list<Load> m_running;
};
