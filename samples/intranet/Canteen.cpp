/*
 * Builds the meals of a week as an office table of five rows, each with a cell for the day and one
 * for the meal. day() and meal() give the cells their size, text and colours; canteen() puts them
 * in order and joins two of them into one dish for two days.
 */
#include "samples/intranet/Canteen.h"

#include "samples/widgets/WebMedia.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

enum FontKey { Plain, Bold, Small };
constexpr int kTwips = 15;
// Cells are measured in twips, the form in pixels: a row is 70 * 15 = 1050 twips high, and five
// rows take 350 of the table's 352 pixels.
constexpr int kRowHeight = 70 * kTwips;

OfficeCell day(const QString &name)
{
    return {.paragraphs = {{{{name, Bold}}}},
            .width = 130 * kTwips,
            .height = kRowHeight,
            .backColor = argb(220, 232, 250),
            .fill = true};
}

OfficeCell meal(const QString &dish, const QString &price)
{
    const OfficeParagraph below{{{"with salad, ", Small, argb(110, 110, 110)}, {price, Bold, AccentColor}}};
    return {.paragraphs = {{{{dish}}}, below}, .width = 310 * kTwips, .height = kRowHeight};
}

Form canteen()
{
    Form form = titledForm("Canteen");
    form.versions["__CTableCore"] = 102;
    OfficeCell twoDays = meal("Mushroom risotto", "5.20"), covered = meal("", "");
    // The covered cell stays in Thursday's row as a placeholder, so that each row keeps two cells,
    // and it must come directly below the cell that spans it. The merged height is that of both
    // rows, 2100 twips.
    twoDays.rowSpan = 2;
    twoDays.mergeHeight = 2 * kRowHeight;
    covered.rowSpan = -1;
    auto &table = form.add<TableOffice>("MEALS", {20, 100, 442, 352}).attrib;
    table.fonts = {{Plain, {.size = 19}}, {Bold, {.size = 16, .style = 1}}, {Small, {.size = 16}}};
    table.rows = {{day("Monday"), meal("Lentil soup", "3.80")},
                  {day("Tuesday"), meal("Roast chicken", "6.50")},
                  {day("Wednesday"), twoDays},
                  {day("Thursday"), covered},
                  {day("Friday"), meal("Fish and potatoes", "6.90")}};
    return form;
}

} // namespace

void offerCanteen(App &app)
{
    app.offer("Canteen", canteen());
}

} // namespace sample
