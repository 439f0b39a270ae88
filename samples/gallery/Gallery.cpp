/*
 * Puts the sample forms into one package and writes a menu that leads to them. Two of the forms
 * come from a template that shows a single shape. The package sets no start form; the menu is
 * stored as a file of its own.
 */
#include "samples/gallery/Gallery.h"

#include "samples/gallery/Buttons.h"
#include "samples/gallery/Formulas.h"
#include "samples/gallery/Life.h"
#include "samples/gallery/Motion.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Layout.h"
#include "samples/writer/Menu.h"

namespace sample {

namespace {

// Works for shapes whose attributes have a title, an alignment, a brush and a font. The keys come
// from this form's own gdi list, so they can't be carried over to another form.
template <class Shape> Form shapeForm(const QString &title, int color)
{
    Form form(title);
    form.fillScreen();
    auto &shape = form.add<Shape>("SHAPE", {60, 80, 360, 360});
    shape.attrib.title = title;
    shape.attrib.alignment = 1;
    shape.attrib.brushFill = true;
    shape.attrib.brushKey = form.gdi.add(Brush{color});
    shape.attrib.fontKey = form.gdi.add(TextFont{{"굴림체", 28}});
    addCloseButton(form);
    colourMargins(form);
    return form;
}

} // namespace

Package gallery()
{
    // The name NOTES is the one that buttonForm() and lifeForm() list as their data source, so it
    // must be the same in all three places.
    Package package;
    package.id = "gallery";
    package.name = "Gallery";
    package.common = {"notes.db", "NOTES"};
    package.project["localqorcomm"] = "1";
    package.project["vcolor"] = "1";
    package.project["folbry"] = "0"; // no book, but from a builder whose buttons start animations
    package.files["notes.db"] = "";  // an empty database: a form makes its table
    package.add("Circle", shapeForm<Oval>("Circle", argb(255, 224, 130)));
    package.add("Buttons", buttonForm());
    package.add("Reply", replyForm());
    package.add("Formulas", formulaForm());
    package.add("Life", lifeForm());
    package.add("Child", childForm());
    package.add("Motion", motionForm());
    package.add("Square", shapeForm<Square>("Square", argb(165, 214, 167)));

    // An entry names its form as in package.add(), with .QPM after it: "Circle" becomes
    // "Circle.QPM". A renamed form needs its entries changed too.
    const MenuItem shapes{
        .title = "Shapes",
        .items = {{.title = "Circle", .form = "Circle.QPM"}, {.title = "Square", .form = "Square.QPM"}}};
    Menu menu;
    // Reply and Child have no entry, because buttons on other forms open them. The menu has to be
    // filled before file() is called below.
    menu.root.items = {shapes,
                       {.title = "The circle alone", .form = "Circle.QPM"},
                       {.title = "Buttons", .form = "Buttons.QPM"},
                       {.title = "Formulas", .form = "Formulas.QPM"},
                       {.title = "Life of a form", .form = "Life.QPM"},
                       {.title = "Motion", .form = "Motion.QPM"}};
    package.files["Main.QMU"] = menu.file();
    return package;
}

} // namespace sample
