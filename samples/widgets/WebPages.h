#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/web/.
namespace sample {

struct WebIFrameAttrib : LandAttrib
{
    WebIFrameAttrib() { id = 337; }

    QString htmlPath;

protected:
    void fields(Archive &archive) const override;
};

struct WebResizableAttrib : LandAttrib
{
    bool scrollBars = false, autoSizable = false, showBorders = false;
    std::vector<ObjectPtr> boundsStatus;

protected:
    void fields(Archive &archive) const override;
};

// A snippet of a page. Its version is "__HtmlTag", up to 102.
struct WebHtmlTagAttrib : WebResizableAttrib
{
    WebHtmlTagAttrib() { id = 357; }

    QString htmlBody, textBody;
    int leftMargin = 0, topMargin = 0;

protected:
    void fields(Archive &archive) const override;
};

// The HTML editor. Its version is "__DHtmlEdit": from 100 with the margins, from 101 with the limits.
struct WebDHtmlEditAttrib : InputScndAttrib
{
    WebDHtmlEditAttrib() { id = 349; }

    QString htmlBody, picturePath;
    bool autoSizable = false, editMode = true, scrollBars = true;
    int leftMargin = 10, topMargin = 8;
    int fileSize = 20480; // KB
    int fileCount = 10;
    int totalSize = 50; // MB
    std::vector<ObjectPtr> boundsStatus;

protected:
    void fields(Archive &archive) const override;
};

struct ExternDocumentViewerAttrib : Attrib
{
    ExternDocumentViewerAttrib() { id = 503; }

    QString filePath;

protected:
    void fields(Archive &archive) const override;
};

using WebIFrame = PlainWidget<WebIFrameAttrib, 307>;
using WebDHtmlEdit = PlainWidget<WebDHtmlEditAttrib, 319>;
using WebHtmlTag = PlainWidget<WebHtmlTagAttrib, 327>;
using ExternDocumentViewer = PlainWidget<ExternDocumentViewerAttrib, 502>;

WidgetList webWidgets(); // one of each kind

} // namespace sample
