/*
 * Builds a form on the table DELIVERY with a number, a supplier and a widget for the papers. Each
 * widget is tied to its column as it is added. The buttons for turning and saving come last.
 */
#include "samples/deliveries/Papers.h"

#include "samples/widgets/Attachments.h"
#include "samples/writer/Layout.h"

namespace sample {

Form papersForm()
{
    using Record = InputScndAttrib;
    Form form = titledForm("Papers", "DELIVERIES");
    constexpr unsigned key = Record::LoadField | Record::AutoLoad | Record::Required;
    form.data.tie(addField(form, "Number", "NO", {150, 100, 310, 60}), {"DELIVERY", "NO", Record::Char, 8, key});
    form.data.tie(addField(form, "Supplier", "SUPPLIER", {150, 176, 310, 60}),
                  {"DELIVERY", "SUPPLIER", Record::Char, 40});

    // Shared by the caption and the widget, so that they stay aligned.
    const QRect clipPlace(150, 252, 72, 72);
    addCaption(form, "DOCS", "Papers", clipPlace);
    auto &clip = form.add<Signal>("DOCS", clipPlace);
    // This is the name of the number field above, so the two must change together.
    clip.attrib.refName = "NO";
    form.data.tie(clip, {"DELIVERY", "DOCS", Record::Char, 8});

    addTurnButtons(form, 350, "delivery");
    addSaveButton(form, gridCell(2, 350, 60));
    return form;
}

} // namespace sample
