#pragma once

#include "foundation/dialogs/DialogView.h"
#include "platform/core/Handler.h"

class ColourWheel;

namespace plat {
class Button;
class Slider;
} // namespace plat

// The dialog that chooses an ink colour. It has no Cancel: the patch that shows the colour closes it.
class VxColorPicker : public DialogView
{
public:
    VxColorPicker(const QRectF &frame, const QColor &lineColor);

    std::function<void(const QColor &)> setColor;

    static VxColorPicker &open(plat::Controller &screen, const QColor &lineColor);

    // For a view with lineColor() and setColor(), which may go while the dialog is open.
    template <class Asker> static void openFor(plat::Controller &screen, Asker &asker)
    {
        open(screen, asker.lineColor()).setColor = [view = QPointer<Asker>(&asker)](const QColor &colour) {
            if (view && !plat::isRemoved(*view))
                view->setColor(colour);
        };
    }

private:
    void colorPickerDidChangeSelection();
    void colorChoose();

    // All belong to the dialog's box.
    ColourWheel *m_colorPicker;
    plat::Slider *m_brightnessSlider;
    plat::Button *m_colorPatch;
};
