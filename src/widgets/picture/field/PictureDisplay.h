#pragma once

#include "platform/core/Calls.h"
#include "platform/drawing/Drawing.h"
#include "platform/scroll/ScrollOwner.h"
#include "platform/view/View.h"

#include <QImage>
#include <QMarginsF>

namespace plat {
class ImageView;
}

// Shows the bytes of a picture: still, moving or to be zoomed. It decodes and draws only what has changed.
class PictureDisplay : public plat::View, private plat::ScrollOwner
{
public:
    enum Mode { Zooms = 4, FitsWidth = 5 }; // the display types of records beyond those that Draw knows
    static constexpr int Centre = 32;       // an alignment

    struct Look
    {
        QByteArray bytes{};
        QString placeholder{}; // the bundle's picture that shows without bytes; "": nothing
        QMarginsF inset{};
        int alignment = Centre, displayMode = 0, orientation = 0; // as for Draw::drawImage()
        bool moves = false;                                       // a GIF plays
        bool zooms = false;
        bool startsSmall = false; // at the least zoom
        bool operator==(const Look &) const = default;
    };

    PictureDisplay();
    ~PictureDisplay() override;

    std::function<void()> onTap; // on a picture that zooms

    void show(const Look &look);
    void setWatermark(const QImage &image); // null: none

    static bool isPicture(const QByteArray &bytes) { return !plat::sizeOf(bytes).isEmpty(); }

private:
    plat::View *zoomed(plat::ScrollView &) override;
    void zoomChanged(plat::ScrollView &view) override;

    void decode();
    int neededSide() const;
    QRect shownPart() const; // of the picture; empty: the whole picture is needed
    void buildZoomView();
    void showFrame(int index);
    void draw(const QImage &image, int alignment, int orientation);

    Look m_look;
    QSizeF m_size;
    QList<QImage> m_frames; // a still picture has one
    QList<int> m_gifDelayTimes;
    int m_nDecodedSide = 0; // the longer side that was asked for; 0: nothing is decoded
    QRect m_decodedPart;

    // All belong to this view.
    plat::ImageView *m_pDrawView;
    plat::ImageView *m_pWatermarkView;
    plat::ScrollView *m_pScrollView = nullptr;
    plat::ImageView *m_pContentView = nullptr;
    plat::Calls m_calls;
};
