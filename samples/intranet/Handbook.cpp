/*
 * Shows four views with content from different sources: a page, a notice and a PDF in the package,
 * and a piece of HTML written in the form itself. offerHandbook() stores the files under the same
 * paths that handbook() gives the widgets, so a path has to change in both. The notice and the PDF
 * are put together here in code.
 */
#include "samples/intranet/Handbook.h"

#include "samples/widgets/WebPages.h"
#include "samples/writer/Files.h"
#include "samples/writer/Layout.h"
#include "samples/writer/Mht.h"

namespace sample {

namespace {

// One small page with a heading and a line.
QByteArray pdf(const QByteArray &heading, const QByteArray &line)
{
    // Both texts stand in parentheses as PDF strings, so a backslash or an unpaired parenthesis in
    // them would have to be escaped by the caller.
    const QByteArray text = "BT /F1 24 Tf 30 150 Td (" + heading + ") Tj /F1 14 Tf 0 -34 Td (" + line + ") Tj ET";
    const QByteArrayList objects{
        "<</Type/Catalog/Pages 2 0 R>>", "<</Type/Pages/Kids[3 0 R]/Count 1>>",
        "<</Type/Page/Parent 2 0 R/MediaBox[0 0 400 200]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>",
        "<</Length " + QByteArray::number(text.size()) + ">>\nstream\n" + text + "\nendstream",
        "<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>"};
    QByteArray file = "%PDF-1.4\n";
    QByteArray places = "xref\n0 6\n0000000000 65535 f \n";
    // Each offset is taken before its object is appended: the first is 9, the length of the header
    // line, and the second 54. An entry must have exactly 20 bytes, hence the ten digits and the
    // space before the line break.
    for (int i = 0; i < objects.size(); ++i) {
        places += QByteArray::number(file.size()).rightJustified(10, '0') + " 00000 n \n";
        file += QByteArray::number(i + 1) + " 0 obj\n" + objects[i] + "\nendobj\n";
    }
    // The table follows the objects, so the size of file is where it starts. The 6 here and in the
    // table's head counts the five objects and the free entry 0.
    return file + places + "trailer\n<</Size 6/Root 1 0 R>>\nstartxref\n" + QByteArray::number(file.size()) +
           "\n%%EOF\n";
}

QByteArray notice()
{
    // The image's src has to equal the location of the second part, or the page doesn't find its
    // picture in the archive.
    return mht({{"text/html", "file:///C:/notice.htm",
                 "<body style='font: 15px sans-serif; margin: 0; display: flex; gap: 12px; align-items: center'>"
                 "<img width=56 src='file:///C:/notice/face.png'><p>Welcome to <b>Mina</b>, who joins us in June."},
                {"image/png", "file:///C:/notice/face.png", readFile("hello/face.png")}});
}

Form handbook()
{
    Form form = titledForm("Handbook");
    form.add<WebIFrame>("RULES", {20, 95, 440, 160}).attrib.htmlPath = "pages/handbook.html";
    addField(form, "Asked for", "ASKED", {130, 260, 330, 50});
    form.add<WebHtmlTag>("HINT", {20, 325, 440, 70}).attrib.htmlBody =
        "<body style='font: 15px sans-serif; margin: 0; padding: 16px; background: #fff4d6'>"
        "The office is <b>closed</b> on 1 May.";
    form.add<WebIFrame>("NOTICE", {20, 410, 440, 100});
    form.add<ExternDocumentViewer>("PLAN", {20, 515, 440, 360}).attrib.filePath = "pages/fire.pdf";
    form.script.text = R"(
        on open() { NOTICE.value = "pages/notice.mht"; }
        on RULES.49(message) { ASKED.value = message; }
    )";
    return form;
}

} // namespace

void offerHandbook(App &app)
{
    app.package.files["pages/handbook.html"] = readFile("intranet/handbook.html");
    app.package.files["pages/notice.mht"] = notice();
    app.package.files["pages/fire.pdf"] = pdf("In case of fire", "Leave by the stairs and meet in the yard.");
    app.offer("Handbook", handbook());
}

} // namespace sample
