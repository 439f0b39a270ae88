/*
 * Builds a form on which a parcel can be dragged onto one of two shelves. The pictures are drawn
 * in code, turned into PNG or GIF bytes and stored with the form, so no image files are read.
 * shelvesForm() adds the heading with its animations, then the store, then a script that answers a
 * drop by the name of the widget it landed on.
 */
#include "samples/deliveries/Shelves.h"

#include "samples/widgets/Decorations.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Gif.h"
#include "samples/writer/Layout.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>

namespace sample {

namespace {

constexpr int grey = argb(150, 156, 170);

// The drawing has 100 x 100 units.
QByteArray png(const QColor &background, const std::function<void(QPainter &)> &draw)
{
    // 400 pixels at a scale of 4 give the 100 units: a point at 50 lands on pixel 200.
    QImage image(400, 400, QImage::Format_ARGB32);
    image.fill(background);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(4, 4);
    draw(painter);
    // The painter has to finish before the image is saved, so that all drawing has reached it.
    painter.end();
    QBuffer file;
    image.save(&file, "PNG");
    return file.data();
}

void drawParcel(QPainter &painter, const QRectF &rect)
{
    const auto part = [&](double x, double y, double width, double height) {
        return QRectF(rect.x() + x * rect.width(), rect.y() + y * rect.height(), width * rect.width(),
                      height * rect.height());
    };
    painter.fillRect(rect, QColor(214, 163, 104));
    painter.fillRect(part(0, 0, 1, 0.2), QColor(192, 140, 82));
    painter.fillRect(part(0.4, 0, 0.2, 0.45), QColor(246, 226, 184));
    painter.fillRect(part(0.6, 0.68, 0.3, 0.2), Qt::white);
}

void drawShelf(QPainter &painter)
{
    for (const QRectF &bar : {QRectF(10, 8, 4, 84), {86, 8, 4, 84}, {10, 44, 80, 4}, {10, 84, 80, 4}})
        painter.fillRect(bar, QColor(84, 98, 128));
    // Both parcels stand on a board: 20 + 24 = 44 and 64 + 20 = 84 are the tops of the two boards.
    drawParcel(painter, {20, 20, 26, 24});
    drawParcel(painter, {56, 64, 24, 20});
}

void drawLorry(QPainter &painter)
{
    painter.fillRect(QRectF(0, 74, 100, 26), QColor(110, 118, 132));
    painter.fillRect(QRectF(10, 32, 54, 38), Qt::white);
    painter.fillRect(QRectF(66, 44, 24, 26), QColor(230, 84, 66));
    painter.fillRect(QRectF(74, 48, 16, 10), QColor(224, 242, 255));
    // Drawn after the white box, which spans 10 to 64 across and 32 to 70 down, so that it shows
    // on its side.
    drawParcel(painter, {27, 42, 20, 18});
    painter.setPen(QPen(QColor(40, 44, 54), 5));
    painter.setBrush(Qt::lightGray);
    for (const double x : {26, 76})
        painter.drawEllipse(QPointF(x, 72), 5, 5);
}

// Stripes that run along like a conveyor belt.
QByteArray belt()
{
    // The stripes repeat every 16 pixels and move right by 4 per frame, so four frames make one
    // full period and the loop has no jump. Adding 16 keeps the left side of % from going
    // negative: in frame 3 the smallest sum is 0 + 0 + 16 - 12 = 4. The distance from row 12 bends
    // the stripes into arrowheads.
    return gif({12, 12, 12, 12}, {96, 24}, [](int frame, int x, int y) {
        return (x + std::abs(y - 12) + 16 - 4 * frame) % 16 < 8 ? 0xffffcd54 : 0xff3c4458;
    });
}

DecorImgAttrib &addPicture(Form &form, const QString &name, const QRect &rect, const QString &file,
                           const QByteArray &bytes)
{
    DecorImgAttrib &picture = form.add<DecorImage>(name, rect).attrib;
    // The file name is given twice, with the bytes and as the path, and both must agree.
    picture.imageKey = form.gdi.add(Picture{bytes, file});
    picture.imagePath = file;
    return picture;
}

// A heading that types itself at a tap, and then has a wave run through it.
void addHeading(Form &form)
{
    addText(form, "QUESTION", "Where does it go?", {20, 90, 440, 80}, 26);
    Animation typing = textTyping();
    typing.speed = 500;
    Animation wave = textWave(2);
    wave.number = 1;
    // The wave waits for the typing, which is why it stands second in the list below.
    wave.trigger = Animation::After;
    typing.triggerWidget = wave.triggerWidget = typing.target = wave.target = "QUESTION";
    // This replaces the whole list, so animations added to the form earlier would be lost.
    form.animations = {typing, wave};
    form.add<VHLine>("RULE", {20, 176, 440, 0}).attrib.penKey = form.gdi.add(Pen{AccentColor, 0, 2});
}

void addStore(Form &form)
{
    const int frame = form.gdi.add(Pen{grey, 0, 1});
    // The name serves the picture, its label and its file. The script compares the drop target
    // with the same names, COLD and DRY.
    const auto addShelf = [&](const QString &name, const QString &caption, int left, const QColor &colour) {
        addPicture(form, name, {left, 200, 180, 180}, name + ".png", png(colour, drawShelf)).borderRadius = 16;
        addText(form, name + "_LABEL", caption, {left, 384, 180, 36});
    };
    addShelf("COLD", "Cold store", 30, {220, 238, 255});
    addShelf("DRY", "Dry store", 270, {255, 243, 214});
    form.add<VHLine>("AISLE", {239, 200, 0, 220}).attrib.penKey = form.gdi.add(Pen{grey, 1, 2});

    addPicture(form, "BELT", {30, 560, 260, 36}, "belt.gif", belt());
    // The ramp begins at the belt's right end, 30 + 260 = 290, on its lower edge, 560 + 36 = 596.
    // The negative height makes it rise to 536.
    form.add<FreeLine>("RAMP", {290, 596, 160, -60}).attrib.penKey = form.gdi.add(Pen{grey, 0, 3});
    addText(form, "RESULT", "Drag the parcel onto a shelf", {20, 610, 440, 50});

    DecorImgAttrib &photo =
        addPicture(form, "PHOTO", {30, 680, 130, 130}, "lorry.png", png({176, 216, 250}, drawLorry));
    photo.displayType = DecorImgAttrib::Enlarges;
    photo.penKey = frame;
    photo.penFill = true;
    addText(form, "PHOTO_LABEL", "Tap the photo to enlarge it", {170, 680, 290, 130});

    addPicture(form, "PARCEL", {110, 460, 100, 100}, "parcel.png", // last, so that it passes in front of the others
               png(Qt::transparent, [](QPainter &painter) {
                   drawParcel(painter, {4, 14, 92, 86});
               }));
}

} // namespace

Form shelvesForm()
{
    Form form = titledForm("Shelves");
    form.versions["_Animation"] = 113;
    form.versions["__DecoImage"] = 102;
    addHeading(form);
    addStore(form);
    // A drop on any other widget matches neither branch and leaves RESULT as it was.
    form.script.text = R"(
        on open() { PARCEL.841 = 1; } // the parcel can be dragged
        on 46(dragged, target) {
            if (target == "COLD") { RESULT.value = "It goes to the cold store"; }
            else if (target == "DRY") { RESULT.value = "It goes to the dry store"; }
        }
    )";
    return form;
}

} // namespace sample
