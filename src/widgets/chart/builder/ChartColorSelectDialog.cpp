/*
 * Lists the series palettes or the colour templates, one button with swatches to a row, on a page
 * that grows by 35 for each row. A tap hands the row's number to onChosen before confirm has the
 * chart built anew.
 */
#include "widgets/chart/builder/ChartColorSelectDialog.h"

#include "widgets/chart/scene/ColorManager.h"

namespace {

constexpr double kRowStep = 35;

int rowsOf(SwatchButton::Kind kind)
{
    return kind == SwatchButton::Palette ? ColorManager::paletteCount : ColorManager::templateCount;
}

} // namespace

ChartColorSelectDialog::ChartColorSelectDialog(const Chart &chart, SwatchButton::Kind kind)
    : ChartBuilder(chart, {280, 130 + kRowStep * rowsOf(kind)}, {384, 292 + kRowStep * rowsOf(kind)},
                   kind == SwatchButton::Palette ? "Chart Figure Color" : "Chart Color")
{
    const int swatches = kind == SwatchButton::Palette ? std::tuple_size_v<ColorManager::Palette>
                                                       : std::tuple_size_v<ColorManager::Template>;
    // Centres the swatches, 25 for each: on a page 280 wide, six take 160, so the first starts at
    // 60 + 6 = 66, which is 51 within a button that begins at 15.
    const double left = 15, firstSwatch = (pageWidth() - (25 * swatches + 10)) / 2 + 6;
    for (int row = 0; row < rowsOf(kind); ++row) {
        const QRectF frame(left, firstRowTop() + kRowStep * row, pageWidth() - 2 * left, 30);
        auto *button = m_dialogView->add<SwatchButton>(frame, kind, row, firstSwatch - left, swatches);
        button->onTap = [this, row](plat::Button &) {
            if (onChosen)
                onChosen(row);
            confirm();
        };
    }
    addCancelButton();
}
