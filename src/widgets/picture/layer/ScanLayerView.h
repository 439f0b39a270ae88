#pragma once

#include "platform/scroll/ScrollOwner.h"
#include "platform/view/View.h"

#include <QImage>

class LayerToolbar;
class ScanLayerDrawView;

namespace plat {
class ImageView;
}

// A photo that can be zoomed, with a drawing layer on it and the toolbar to edit that.
class ScanLayerView : public plat::View, private plat::ScrollOwner
{
public:
    explicit ScanLayerView(const QRectF &frame);
    ~ScanLayerView() override;

    std::function<void(ScanLayerView &)> showColorPicker; // see VxColorPicker::openFor()
    std::function<void(bool)> setScrollable;              // whether the form around may scroll
    std::function<plat::Controller *()> getMainViewController;
    std::function<void(const QByteArray &)> setLayerObjectData;

    ScanLayerDrawView &drawView() const { return *m_drawView; } // has the blob and the calls of scripts
    void setScanImage(const QImage &image);
    void show(const QByteArray &photo, const QByteArray &drawing); // decodes only what has changed
    QColor lineColor() const;
    void setColor(const QColor &colour);
    void setLocked(bool locked); // a locked one offers the user no toolbar

    void onActionForScripMode(bool showsTools);
    void hideToolbar();
    void saveObjectDataToAtom();
    [[nodiscard]] bool saveImageWithPath(const QString &path); // photo and layer as PNG, at the highest zoom

private:
    void scrolled(plat::ScrollView &) override { adjustDrawViewContentOffset(); }
    plat::View *zoomed(plat::ScrollView &) override;
    void zoomChanged(plat::ScrollView &) override { adjustDrawViewContentOffset(); }

    void adjustDrawViewContentOffset();
    void onActionForDraw(int tag);
    void setEditing(bool on);
    void limitZoom();
    void askForText();
    void showLineWidthView();

    // These four belong to this view.
    plat::ScrollView *m_imageScrollView;
    plat::ImageView *m_scanImageView;
    ScanLayerDrawView *m_drawView;
    LayerToolbar *m_pToolbar;
    QPointer<plat::View> m_pWidthOverlay; // lies on the form's screen
    double m_fMaxScale = 2;
    bool m_bLocked = false;
    QByteArray m_photo;
};
