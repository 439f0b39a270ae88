/*
 * Builds two forms about the shops: a map that shows them as markers or as one route, and a form
 * for a single shop. The script of the map reads the table SHOP and hands the map an array with
 * one entry for each row. A marker carries the number of its shop in NO, and the second form ties
 * its fields to the record of that shop.
 */
#include "samples/bakery/Branches.h"

#include "samples/widgets/Maps.h"
#include "samples/writer/Layout.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>

namespace sample {

namespace {

using Record = InputScndAttrib;

// Paints the marker in memory, so that the package needs no picture from disk. The ground stays
// transparent, and the map shows around the round loaf.
QByteArray loafPicture()
{
    QImage image(40, 40, QImage::Format_ARGB32);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(Qt::white, 2));
    painter.setBrush(QColor(150, 85, 35));
    // The pen is 2 wide and runs along the middle of the outline, so an ellipse from 1 to 39 just
    // fills the 40 pixels without being cut off.
    painter.drawEllipse(QRectF(1, 1, 38, 38));
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(250, 215, 150));
    painter.drawRoundedRect(QRectF(8, 14, 24, 13), 6, 6);
    painter.setPen(QPen(QColor(150, 85, 35), 1.5));
    for (const int x : {15, 21, 27})
        painter.drawLine(x, 15, x - 3, 21);
    painter.end();
    // The buffer is not opened here, since QImage::save opens a closed device for writing by
    // itself.
    QBuffer file;
    image.save(&file, "PNG");
    return file.data();
}

Form branches()
{
    Form form = titledForm("Branches");
    // Above the map, since a finger on the map moves the map and not the form.
    addButton(form, "Shops", "SHOPS", {20, TitleHeight + 10, 210, 56}, ActionAttrib::Plain);
    addButton(form, "Delivery round", "ROUND", {250, TitleHeight + 10, 210, 56}, ActionAttrib::Plain);
    // The buttons end at TitleHeight + 66 (10 + 56), which leaves a gap of 10 above the map.
    form.add<MapView>("MAP", {0, TitleHeight + 76, 480, 720}).attrib.zoomLevel = 13;
    form.add<Input>("NO", {20, 875, 100, 20}).attrib.flags = Attrib::Hidden; // goes along to the form of a shop
    // Both views come from the same query. Its order by number is also the order in which the
    // route passes the shops, so another ORDER BY would change the path. The form opens with the
    // markers.
    form.script.text = R"(
        function show(isRound) {
            var rows;
            var all;
            var i = 0;
            var bakery = GetDatabase(0);
            bakery.execute("SELECT LATITUDE, LONGITUDE, NAME, NO FROM SHOP ORDER BY NO", rows);
            while (i < rows.count) {
                if (isRound == 1) {
                    all.2(CreateRoute(rows.at(i, 0), rows.at(i, 1))); // adds it to the array
                } else {
                    all.2(CreateAnnotation(rows.at(i, 0), rows.at(i, 1), "loaf.png", rows.at(i, 2), "Branch",
                                           "NO$" & rows.at(i, 3)));
                }
                i = i + 1;
            }
            if (isRound == 1) { MAP.829 = all; } else { MAP.808 = all; } // the path, or the markers
            MAP.807 = MapGeoPoint(37.5665, 126.978);                     // the centre
        }
        on open() { show(0); }
        on SHOPS.click() { show(0); }
        on ROUND.click() { show(1); }
    )";
    return form;
}

Form branch()
{
    Form form = titledForm("Branch");
    // The name NO is also that of the hidden field on the map form, which brings the number here.
    // Rename both together, and the "NO$" in the script with them.
    form.data.tie(addField(form, "Number", "NO", {130, 100, 80, 50}),
                  {"SHOP", "NO", Record::Int, 4, Record::LoadField});
    form.data.tie(addField(form, "Name", "NAME", {130, 165, 330, 50}), {"SHOP", "NAME", Record::Char, 40});
    Input &address = addField(form, "Address", "ADDRESS", {130, 230, 330, 50});
    address.attrib.linkType = InputAttrib::Location;
    form.data.tie(address, {"SHOP", "ADDRESS", Record::Char, 80});
    form.data.tie(addField(form, "Open", "HOURS", {130, 295, 330, 50}), {"SHOP", "HOURS", Record::Char, 20});
    form.script.text = "on open() { form.346(); }";
    return form;
}

} // namespace

void offerBranches(App &app)
{
    // The script asks for its markers by this very file name.
    app.package.files["loaf.png"] = loafPicture();
    app.package.add("Branch", branch());
    app.offer("Branches", branches(), {"tap ROUND", "tap SHOPS", "close"});
}

} // namespace sample
