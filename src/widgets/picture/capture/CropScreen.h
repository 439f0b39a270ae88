#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/ScrollOwner.h"

#include <QImage>

// The user moves and zooms a picture under a square, and gets what lies inside it, in the picture's own pixels.
class CropScreen : public plat::Controller, public plat::BackKeyTaker, private plat::ScrollOwner
{
public:
    using Done = std::function<void(const QImage &part)>; // when the screen has gone; null: cancelled

    CropScreen(const QImage &image, Done done) : m_image(image), m_done(std::move(done)) {}
    ~CropScreen() override;

    void viewLoaded() override;
    void resized() override;
    void backKeyPressed() override { end({}); }

private:
    plat::View *zoomed(plat::ScrollView &) override { return m_pImageView; }

    void addShade(const QRectF &square);
    void addButtons();
    QImage part() const;
    void end(const QImage &part);

    QImage m_image;
    Done m_done;
    QPointer<plat::View> m_pContent; // belongs to the view; the next two belong to the content
    QPointer<plat::ScrollView> m_pScrollView;
    QPointer<plat::View> m_pImageView;
};
