#pragma once

#include "platform/view/View.h"

#include <QImage>

class VxDrawView;

namespace plat {
class Button;
}

// A signature pad inside a form. It takes strokes once its start button is tapped; meanwhile the form stands still.
class UISignatureView : public plat::View
{
public:
    explicit UISignatureView(const QRectF &frame);

    std::function<void(UISignatureView &)> showColorPicker; // see VxColorPicker::openFor()
    std::function<void(const QImage &)> saveSignatureImage; // gets image()
    std::function<void(bool)> setScrollable;                // whether the form around may scroll

    QColor lineColor() const;
    void setColor(const QColor &colour);
    QImage image() const; // of the pad's whole size; null: nobody has signed
    void deleteImage();
    void stop(); // lets the form scroll again: call it before the pad is removed

private:
    plat::Button *addTool(double left, double width, const QString &icon, std::function<void()> tapped);
    void setSigning(bool on);
    void save();
    void clear();

    // All belong to this view.
    VxDrawView *m_drawView;
    plat::Button *m_colorPickerButton = nullptr;
    plat::Button *m_startButton = nullptr;
};
