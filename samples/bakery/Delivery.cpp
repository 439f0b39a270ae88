/*
 * Builds one form on which three widgets fill in the fields for a delivery. The search for a
 * postal code gets the names of its fields and needs no script. The place of the device and the
 * tap on the map go through the script, which writes the distance and the meeting point.
 */
#include "samples/bakery/Delivery.h"

#include "samples/widgets/Maps.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

Form delivery()
{
    Form form = titledForm("Delivery");
    const QRect hereRect(130, 98, 330, 40);
    auto &here = form.add<LocAddr>("HERE", hereRect);
    here.attrib.followsDevice = true;
    here.attrib.display = LocAddrAttrib::Address;
    // Derived from hereRect, so that the caption moves along with the widget; it sits 5 higher, at
    // 93.
    addCaption(form, "HERE", "You are in", hereRect.translated(0, -5));
    addField(form, "To the shop", "DISTANCE", {130, 140, 330, 46});

    auto &search = form.add<PostalAtom>("SEARCH", {20, 200, 440, 220});
    search.attrib.borderStyle = 1;
    search.attrib.borderColor = argb(200, 200, 200);
    // These three must match the names of the fields added below.
    search.attrib.postalCode = "ZIP";
    search.attrib.address = "STREET";
    search.attrib.extraAddress = "BUILDING";
    addField(form, "Postal code", "ZIP", {130, 435, 140, 46});
    addField(form, "Street", "STREET", {130, 490, 330, 46});
    addField(form, "Building", "BUILDING", {130, 545, 330, 46});

    form.add<KakaoMapView>("MAP", {20, 605, 440, 220}).attrib.zoomLevel = 4;
    addField(form, "Meet at", "SPOT", {130, 840, 330, 46});
    // The point is also the centre of the map in Branches.cpp, so a move of the shop touches both.
    // DISTANCE has no value from the script until HERE has found an address.
    form.script.text = R"(
        on HERE.95() { DISTANCE.value = HERE.556(37.5665, 126.978) & " m"; } // a new address was found
        on MAP.click(latitude, longitude) { SPOT.value = latitude & ", " & longitude; }
    )";
    return form;
}

} // namespace

void offerDelivery(App &app)
{
    app.offer("Delivery", delivery());
}

} // namespace sample
