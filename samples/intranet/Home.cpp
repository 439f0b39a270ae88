/*
 * Builds the start form with two menus, a flow of three covers and a sliding menu of two groups.
 * Both lead to other forms by file name, such as Canteen.QPM, so an entry depends on a form being
 * offered under that name. offerHome() puts the menus' files into the package, and home() sets how
 * the widgets look, with pictures painted in code and kept as PNG bytes.
 */
#include "samples/intranet/Home.h"

#include "samples/widgets/WebMedia.h"
#include "samples/writer/Layout.h"

#include <QBuffer>
#include <QPainter>

namespace sample {

namespace {

// The delimiter xml is needed because the text has a parenthesis followed by a quote, which would
// end a plain raw string. A group has children and an empty action; an entry has an action alone.
const char kMenu[] = R"xml(<MenuData><MenuGroup>
  <MenuItem Key="1" Label="At work" LV="1" HasChild="true" ClientSideOnClick=""><MenuGroup>
    <MenuItem Key="11" Label="Rules of the house" LV="2" ClientSideOnClick="OpenFrm('Handbook.QPM$')"/>
    <MenuItem Key="12" Label="Safety film" LV="2" ClientSideOnClick="OpenFrm('Training.QPM$')"/>
  </MenuGroup></MenuItem>
  <MenuItem Key="2" Label="Among us" LV="1" HasChild="true" ClientSideOnClick=""><MenuGroup>
    <MenuItem Key="21" Label="Meals of the week" LV="2" ClientSideOnClick="OpenFrm('Canteen.QPM$')"/>
    <MenuItem Key="22" Label="Read the news" LV="2" ClientSideOnClick="OpenFrm('News.QPM$')"/>
    <MenuItem Key="23" Label="Write a post" LV="2" ClientSideOnClick="OpenFrm('Post.QPM$')"/>
  </MenuGroup></MenuItem>
</MenuGroup></MenuData>)xml";

// White shapes, drawn on a sheet of 100 by 100.
QByteArray picture(int size, const QColor &ground, const std::function<void(QPainter &)> &draw)
{
    QImage image(size, size, QImage::Format_ARGB32_Premultiplied);
    image.fill(ground);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    // The divisor is 100.0 because an arrow of 12 pixels needs the factor 0.12, which whole
    // numbers would turn into 0.
    painter.scale(size / 100.0, size / 100.0);
    painter.setPen(Qt::NoPen);
    painter.setBrush(Qt::white);
    draw(painter);
    // The painter has to finish with the image before it is saved.
    painter.end();
    QBuffer buffer;
    image.save(&buffer, "PNG");
    return buffer.data();
}

QByteArray arrow(const QPolygon &corners)
{
    // picture() sets its white brush before it calls this, so the accent colour set here wins.
    return picture(12, Qt::transparent, [&](QPainter &painter) {
        painter.setBrush(QColor::fromRgba(AccentColor));
        painter.drawPolygon(corners);
    });
}

std::vector<ObjectPtr> covers()
{
    const auto film = [](QPainter &painter) { painter.drawPolygon(QPolygon({{36, 28}, {74, 50}, {36, 72}})); };
    const auto plate = [](QPainter &painter) {
        painter.drawEllipse(QPoint(50, 50), 22, 22);
        painter.drawRects(QList<QRect>{{17, 28, 4, 44}, {79, 28, 4, 44}});
    };
    const auto book = [](QPainter &painter) { painter.drawRects(QList<QRect>{{20, 30, 28, 40}, {52, 30, 28, 40}}); };
    // The order is that of the names in offerHome(): film for Training, plate for Canteen, book
    // for Handbook.
    return {std::make_shared<MenuCover>(picture(400, QColor(214, 69, 65), film)),
            std::make_shared<MenuCover>(picture(400, QColor(240, 160, 40), plate)),
            std::make_shared<MenuCover>(picture(400, QColor(46, 150, 110), book))};
}

Form home()
{
    Form form = titledForm("Home");
    form.versions["__WebMenu"] = 101;
    auto &flow = form.add<WebCoverFlowMenu>("COVERS", {0, 96, 480, 240}).attrib;
    flow.menuPath = "menus/Covers.QMX"; // the widget reads the archived file of that name
    flow.covers = covers();
    auto &menu = form.add<WebSlideMenu>("MENU", {0, 356, 480, 400}).attrib;
    menu.menuPath = "menus/Home.QMX";
    menu.itemHeight = 60;
    // The arrow points right on a closed group and down on an opened one.
    menu.closed = {
        .backColor = argb(240, 244, 250), .font = {.size = 20}, .head = arrow({{20, 0}, {90, 50}, {20, 100}})};
    menu.opened = {.backColor = argb(220, 232, 250), .head = arrow({{0, 20}, {100, 20}, {50, 90}})};
    menu.subClosed = {.fontColor = AccentColor, .font = {.size = 19}};
    addField(form, "Last chosen", "CHOSEN", {130, 780, 330, 50});
    form.script.text = "on MENU.53(file, label, key) { CHOSEN.value = label; }";
    return form;
}

} // namespace

void offerHome(App &app)
{
    Menu covered;
    // The title doubles as the form's name, so Training leads to Training.QPM.
    for (const QString name : {"Training", "Canteen", "Handbook"})
        covered.root.items.append({.title = name, .form = name + ".QPM"});
    app.package.files["menus/Covers.QMU"] = covered.file();
    app.package.files["menus/Home.QMX"] = kMenu;
    app.offer("Home", home());
}

} // namespace sample
