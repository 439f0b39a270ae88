/*
 * Builds a package with a single form that greets the user by name, and sets the project entries
 * for the login and its server.
 */
#include "samples/members/Members.h"

#include "samples/widgets/Shapes.h"
#include "samples/writer/Layout.h"

namespace sample {

Package members(const QString &server)
{
    Form form("Members");
    form.fillScreen();
    // Shows "Members only" until open() in the script replaces the text.
    auto &title = form.add<Square>("TITLE", {20, 40, 440, 80});
    title.attrib.title = "Members only";
    title.attrib.alignment = 1;
    title.attrib.fontKey = form.gdi.add(TextFont{{"굴림체", 32}});
    addCloseButton(form);
    colourMargins(form);

    form.script.text = R"( on open() { TITLE.value = "Welcome, " & LoginInfo(0, 1059); } )"; // the user's name

    // The start form has to bear the name under which the form is added. The server's address is
    // stored as the hex digits of its UTF-8 bytes, so "http" becomes "68747470".
    Package package;
    package.id = "members";
    package.name = "Members";
    package.startForm = "Members";
    package.project["serveruri"] = QString::fromLatin1(server.toUtf8().toHex());
    package.project["uselogin"] = "1";
    package.project["vcolor"] = "1";
    package.add("Members", form);
    return package;
}

} // namespace sample
