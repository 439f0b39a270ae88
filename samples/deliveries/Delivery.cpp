/*
 * Builds the form for one delivery, where sliders, stars and a switch stand in for typed values.
 * The values are tied to the table DELIVERY, while the two results beside the sliders are worked
 * out by formulas from the sliders' names and are not stored.
 */
#include "samples/deliveries/Delivery.h"

#include "samples/widgets/Values.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

// The name serves as widget and as column alike. The settings are returned by reference, so the
// caller changes the widget itself.
template <class Kind>
auto &addValue(Form &form, const QString &caption, const QString &name, const QRect &rect, int type = Record::Int)
{
    addCaption(form, name, caption, rect);
    auto &widget = form.add<Kind>(name, rect);
    form.data.tie(widget, {"DELIVERY", name, Record::Type(type), 8});
    return widget.attrib;
}

void addResult(Form &form, const QString &caption, const QString &name, const QRect &rect, const QString &formula,
               const QString &steps)
{
    // The unit stands to the right of the result. QRect::right() is left plus width less one, so a
    // field at 230 with a width of 60 puts it at 301.
    form.add<Square>(name + "_UNIT", {rect.right() + 12, rect.top(), 150, rect.height()}).attrib.title = caption;
    auto &result = form.add<Input>(name, rect).attrib;
    result.type = Record::Double;
    result.period = 0;
    result.readOnly = true;
    // Both notations of the formula are needed and have to say the same.
    setFormula(result, formula, steps);
}

} // namespace

Form deliveryForm()
{
    Form form = titledForm("Delivery", "DELIVERIES");
    constexpr unsigned key = Record::LoadField | Record::AutoLoad | Record::Required;
    form.data.tie(addField(form, "Number", "NO", {150, 100, 310, 60}), {"DELIVERY", "NO", Record::Char, 8, key});
    form.data.tie(addField(form, "Supplier", "SUPPLIER", {150, 176, 310, 60}),
                  {"DELIVERY", "SUPPLIER", Record::Char, 40});

    auto &damaged = addValue<Slider>(form, "Damaged", "DAMAGED", {150, 280, 310, 26});
    // The 20 is also in the formula and the caption below, so all three change together. With 3
    // damaged, 17 are intact.
    damaged.maxValue = 20;
    damaged.barColor = argb(230, 84, 66);
    damaged.foreColor = argb(255, 255, 255);
    addResult(form, "of 20 intact", "INTACT", {230, 326, 60, 50}, "20-DAMAGED", "20 DAMAGED -");

    auto &temperature = addValue<VerticalSlider>(form, "Warmth", "TEMPERATURE", {154, 400, 26, 230});
    temperature.minValue = -20;
    temperature.maxValue = 30;
    temperature.barColor = temperature.foreColor = AccentColor;
    // The formula is just the slider's name, so the field shows its value. It stands at half the
    // slider's height: both have their middle at 515.
    addResult(form, "°C", "DEGREES", {230, 490, 60, 50}, "TEMPERATURE", "TEMPERATURE");

    auto &stars = addValue<RatingBar>(form, "Packing", "STARS", {150, 660, 280, 50});
    stars.foreColor = stars.borderColor = argb(250, 176, 20);
    // Stored as text, unlike the three values above, which are whole numbers.
    addValue<ToggleSwitch>(form, "Accepted", "ACCEPTED", {150, 734, 64, 39}, Record::Char).backColor =
        argb(52, 199, 89);

    addTurnButtons(form, 800, "delivery");
    addSaveButton(form, gridCell(2, 800, 60));
    return form;
}

} // namespace sample
