/*
 * Builds a package with one form: a title, a field for a name and a button. The script links them
 * in a chain, in which opening the form or tapping the button sets the name, and the name's change
 * handler writes the title.
 */
#include "samples/hello/Hello.h"

#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Files.h"
#include "samples/writer/Layout.h"

namespace sample {

Form helloForm()
{
    Form form("Hello");
    form.fillScreen();

    auto &title = form.add<Square>("TITLE", {20, 40, 440, 80});
    title.attrib.title = "Hello";
    title.attrib.alignment = 1;
    title.attrib.fontKey = form.gdi.add(TextFont{{"굴림체", 32}});

    auto &name = form.add<Input>("NAME", {20, 150, 440, 60});
    name.attrib.borderStyle = 1;
    name.attrib.borderColor = argb(160, 160, 160);
    name.attrib.contentAlign = 16; // left

    auto &greet = form.add<Action>("GREET", {20, 240, 440, 70});
    greet.attrib.title = "Greet everybody";
    greet.attrib.options = ActionAttrib::IconButton;
    // The picture is read while the form is being built, and its bytes go into the form under the
    // name face.png.
    greet.attrib.iconKey = form.gdi.add(Picture{readFile("hello/face.png"), "face.png"});
    greet.attrib.iconMargin = 8;

    addCloseButton(form);
    colourMargins(form);

    // TITLE is written only in the change handler, so the greeting is worded in one place.
    form.script.text = R"(
        on open() { NAME.value = "World"; }
        on GREET.click() { NAME.value = "everybody"; }
        on NAME.change() { TITLE.value = "Hello, " & NAME.value; }
    )";
    return form;
}

// The start form must carry the same name as the one given to package.add().
Package hello()
{
    Package package;
    package.id = "hello";
    package.name = "Hello";
    package.startForm = "Hello";
    package.project["vcolor"] = "1";
    package.add("Hello", helloForm());
    return package;
}

} // namespace sample
