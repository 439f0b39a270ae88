/*
 * Builds a dialog from a colour wheel, a brightness slider and an OK patch. A change of the wheel
 * or the slider recolours the patch, whose background is the one place where the choice is kept. A
 * tap on the patch hands that background to setColor and removes the dialog. setColor is assigned
 * after open() has returned, so it is read at the tap and not in the constructor.
 */
#include "widgets/picture/signature/VxColorPicker.h"

#include "platform/controls/Button.h"
#include "platform/controls/Slider.h"
#include "platform/drawing/Colours.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "widgets/picture/signature/ColourWheel.h"

VxColorPicker::VxColorPicker(const QRectF &frame, const QColor &lineColor)
    : DialogView(frame),
      m_colorPicker(m_dialogView->add<ColourWheel>(QRectF(45, 70, 200, 200))),
      m_brightnessSlider(m_dialogView->add<plat::Slider>(QRectF(45, 290, 200, 30))),
      m_colorPatch(m_dialogView->add<plat::Button>(QRectF(45, 330, 200, 30), plat::Bundle::text("OK")))
{
    m_colorPicker->onChange = [this] { colorPickerDidChangeSelection(); };

    m_brightnessSlider->setValue(1);
    m_brightnessSlider->setTints(Qt::darkGray, plat::Colours::track, Qt::white);
    m_brightnessSlider->onChange = [this](plat::Slider &slider) {
        m_colorPicker->setBrightness(slider.value());
        colorPickerDidChangeSelection();
    };

    m_colorPatch->setTitleColour(Qt::darkGray);
    // The patch starts with the asker's own colour, so an OK without any change hands the same
    // colour back.
    m_colorPatch->setBackground(lineColor);
    m_colorPatch->setBorder(1, plat::Colours::line);
    m_colorPatch->setCorner(6);
    m_colorPatch->onTap = [this](plat::Button &) { colorChoose(); };

    setIconImageName("zorel_pop_title_icon_search");
    setDialogTitle(plat::Bundle::text("Color Change"));
    DialogView::modifyLayout();
}

VxColorPicker &VxColorPicker::open(plat::Controller &screen, const QColor &lineColor)
{
    return *placeFor(screen)->add<VxColorPicker>(QRectF(0, 0, 300, 400), lineColor);
}

void VxColorPicker::colorPickerDidChangeSelection()
{
    m_colorPatch->setBackground(m_colorPicker->colourAtMark(m_brightnessSlider->value()));
}

void VxColorPicker::colorChoose()
{
    plat::notify(setColor, m_colorPatch->state().background);
    remove();
}
