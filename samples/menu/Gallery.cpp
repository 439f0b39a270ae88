/*
 * Builds a package of two forms with one shape each, and a menu that opens them. The menu is
 * written as a file of its own beside the forms.
 */
#include "Gallery.h"

#include "samples/Menu.h"

namespace sample {

namespace {

// The title serves both the form and the text on its shape.
template <class Shape> Form shapeForm(const QString &title, int color)
{
    Form form(title);
    auto &shape = form.add<Shape>("SHAPE", {60, 80, 360, 360});
    shape.attrib.title = title;
    shape.attrib.alignment = 1;
    shape.attrib.brushFill = true;
    shape.attrib.brushKey = form.gdi.add(Brush{color});
    shape.attrib.fontKey = form.gdi.add(TextFont{{"굴림체", 28}});
    return form;
}

MenuItem item(const QString &title, const QString &form)
{
    MenuItem item;
    item.title = title;
    item.form = form;
    return item;
}

} // namespace

Package gallery()
{
    Package package;
    package.id = "gallery";
    package.name = "Gallery";
    package.add("Circle", shapeForm<Oval>("Circle", argb(255, 224, 130)));
    package.add("Square", shapeForm<Square>("Square", argb(165, 214, 167)));

    // An entry with items of its own opens no form, so only its title is set.
    MenuItem shapes;
    shapes.title = "Shapes";
    shapes.items = {item("Circle", "Circle.QPM"), item("Square", "Square.QPM")};
    Menu menu;
    // Entries refer to a form by its name in the package with .QPM added. The last entry has no
    // form.
    menu.root.items = {shapes, item("The circle alone", "Circle.QPM"), item("Soon to come", "")};
    package.files["Main.QMU"] = menu.file();
    return package;
}

} // namespace sample
