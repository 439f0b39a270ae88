#pragma once

#include "samples/writer/Widgets.h"

// Describes the media player, the menus and the office table of src/widgets/web/.
namespace sample {

// The media player. Its version in a form is "__Flash": from 102 with the two flags.
struct WebFlashAttrib : LandAttrib
{
    WebFlashAttrib() { id = 338; }

    QString filePath;
    bool autoPlay = false, repeatPlay = false;
    int emphasisType = 0;

protected:
    void fields(Archive &archive) const override;
};

struct MenuBrush
{
    int backColor = argb(255, 255, 255), fontColor = argb(0, 0, 0);
    Font font;
    QByteArray bar, head; // pictures behind the row and before its text
};

struct MenuCover : Object
{
    explicit MenuCover(const QByteArray &bytes) : picture(bytes) {}
    int classId() const override { return 371; }
    void write(Archive &archive) const override;

    QByteArray picture;
};

struct MenuParameter : Object
{
    int classId() const override { return 364; }
    void write(Archive &archive) const override { archive.text("key").text("path").text("parameter").int32(1); }
};

// A menu file inside a form. Its version is "__WebMenu": from 101 with the covers.
struct WebMenuAttrib : LandAttrib
{
    WebMenuAttrib() { id = 400; }

    MenuBrush closed, opened, subClosed, subOpened;
    QString menuPath;
    std::vector<ObjectPtr> parameters, boundsStatus, covers;

protected:
    void fields(Archive &archive) const override;
};

struct WebSlideMenuAttrib : WebMenuAttrib
{
    WebSlideMenuAttrib() { id = 331; }

    int itemHeight = 50, subItemHeight = 30;

protected:
    void fields(Archive &archive) const override;
};

class WebSlideMenu : public PlainWidget<WebSlideMenuAttrib, 301>
{
protected:
    void fields(Archive &archive) const override;
};

struct OfficeRun
{
    QString text;
    int fontKey = 0;
    int color = argb(0, 0, 0);
};

struct OfficeParagraph
{
    QList<OfficeRun> runs;
    int align = 1; // 0 near, 1 centre, 2 far
};

struct OfficeCell
{
    QList<OfficeParagraph> paragraphs;
    int width = 1500, height = 450, mergeHeight = 0; // twips, 15 to a point
    int rowSpan = 1;                                 // -1: covered by the cell above
    int vertAlign = 1;
    int backColor = argb(255, 255, 255);
    bool fill = false;
};

// The office table. Its version is "__CTableCore": from 101 with merged heights, from 102 with the fill flag.
struct TableOfficeAttrib : LookAttrib
{
    TableOfficeAttrib() { id = 383; }

    QMap<int, Font> fonts{{0, {}}};
    QList<QList<OfficeCell>> rows;

protected:
    void fields(Archive &archive) const override;
};

using WebFlash = PlainWidget<WebFlashAttrib, 308>;
using WebCoverFlowMenu = PlainWidget<WebMenuAttrib, 399>;

class TableOffice : public DrawnWidget<TableOfficeAttrib>
{
public:
    TableOffice() : DrawnWidget(382) {}
};

} // namespace sample
