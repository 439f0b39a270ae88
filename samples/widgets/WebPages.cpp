/*
 * Writes the records of the page, snippet, editor and document widgets, and lists the web family.
 * Each record starts with the fields of its base, and the snippet's base adds its own flags and
 * bounds before the snippet's texts. WebMedia.h is needed for the four kinds in the list that are
 * described there.
 */
#include "samples/widgets/WebPages.h"

#include "samples/widgets/WebMedia.h"

namespace sample {

void WebIFrameAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    archive.text(htmlPath);
}

void WebResizableAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    archive.boolean(scrollBars).boolean(autoSizable).boolean(showBorders).objects(boundsStatus);
}

void WebHtmlTagAttrib::fields(Archive &archive) const
{
    WebResizableAttrib::fields(archive);
    const int version = archive.version("__HtmlTag");
    // The body is written exactly once, as a long text from 101 on and as a plain one before.
    if (version >= 101)
        archive.longText(htmlBody);
    else
        archive.text(htmlBody);
    archive.text(textBody);
    // At version 100 the margins are written but the body is still a plain text and the two
    // closing texts are missing.
    if (version >= 100)
        archive.int32(leftMargin).int32(topMargin);
    if (version >= 102)
        archive.text("unused").text("unused");
}

void WebDHtmlEditAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.text(htmlBody).text(picturePath).boolean(autoSizable).boolean(editMode).boolean(scrollBars);
    if (archive.version("__DHtmlEdit") >= 100)
        archive.int32(leftMargin).int32(topMargin);
    if (archive.version("__DHtmlEdit") >= 101)
        archive.int32(fileSize).int32(fileCount).int32(totalSize);
    // The bounds close this record whatever the version, after the margins and limits; in the
    // resizable record they come before the subclass's fields.
    archive.objects(boundsStatus);
}

void ExternDocumentViewerAttrib::fields(Archive &archive) const
{
    Attrib::fields(archive);
    archive.text(filePath);
}

WidgetList webWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<ExternDocumentViewer>());
    all.push_back(std::make_shared<TableOffice>());
    all.push_back(std::make_shared<WebCoverFlowMenu>());
    all.push_back(std::make_shared<WebDHtmlEdit>());
    all.push_back(std::make_shared<WebFlash>());
    all.push_back(std::make_shared<WebHtmlTag>());
    all.push_back(std::make_shared<WebIFrame>());
    all.push_back(std::make_shared<WebSlideMenu>());
    return all;
}

} // namespace sample
