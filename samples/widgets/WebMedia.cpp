/*
 * Writes the records of the media player, the two menus and the office table. The table is nested:
 * rows hold cells, cells hold paragraphs and paragraphs hold runs, and writeList() turns each
 * level into counted objects by calling the writer of the level below. The menus write four
 * brushes, then their path and object lists. Several fields depend on versions that the archive
 * gives by name, so what is written differs from form to form.
 */
#include "samples/widgets/WebMedia.h"

namespace sample {

namespace {

// A list of objects of one class, each written by `fields`.
template <class Item>
void writeList(Archive &archive, int classId, const QList<Item> &items, void (*fields)(Archive &, const Item &))
{
    // Carries a copy of the item together with its class number and writer, so it doesn't depend
    // on the caller's list. Inside write(), `fields` is the member and not the parameter of
    // writeList().
    struct Element : Object
    {
        int classId() const override { return id; }
        void write(Archive &archive) const override { fields(archive, item); }
        int id;
        Item item;
        void (*fields)(Archive &, const Item &);
    };
    // An empty list is a 0 with no objects after it.
    archive.int32(int(items.size()));
    for (const Item &item : items) {
        const auto element = std::make_shared<Element>();
        element->id = classId;
        element->item = item;
        element->fields = fields;
        archive.object(element);
    }
}

void writeRun(Archive &archive, const OfficeRun &run)
{
    archive.int32(run.fontKey).text(run.text).int32(run.color);
}

void writeParagraph(Archive &archive, const OfficeParagraph &paragraph)
{
    archive.int32(0).int32(paragraph.align);
    for (int i = 0; i < 8; ++i) // vertical alignment, three spacings, four indents
        archive.int32(0);
    archive.boolean(true).text("content");
    // The runs close the paragraph, after ten numbers, a flag and a text.
    writeList(archive, 393, paragraph.runs, writeRun);
}

void writeCell(Archive &archive, const OfficeCell &cell)
{
    archive.int32(0).int32(cell.vertAlign).int32(1).int32(cell.rowSpan);
    archive.int32(cell.width).int32(cell.height).int32(cell.backColor);
    if (archive.version("__CTableCore") >= 101)
        archive.int32(cell.mergeHeight);
    if (archive.version("__CTableCore") >= 102)
        archive.boolean(cell.fill);
    archive.int32(100).int32(100).int32(0).int32(0); // margins
    // Each of the four borders takes three numbers, twelve in all.
    for (int border = 0; border < 4; ++border)
        archive.int32(1).int32(4).int32(argb(0, 0, 0));
    writeList(archive, 392, cell.paragraphs, writeParagraph);
}

void writeRow(Archive &archive, const QList<OfficeCell> &cells)
{
    archive.int32(450);
    writeList(archive, 386, cells, writeCell);
}

void writeColumn(Archive &archive, const OfficeCell &top)
{
    archive.int32(top.width);
}

} // namespace

void WebFlashAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    const int version = archive.version("__Flash");
    archive.text(filePath);
    if (version >= 100)
        archive.int32(1); // the kind of player
    if (version >= 101)
        archive.boolean(true); // with a control bar
    // Two flags in one number: autoPlay adds 1 and repeatPlay adds 2, so both together give 3.
    // Below 102 neither is written.
    if (version >= 102)
        archive.int32((autoPlay ? 1 : 0) | (repeatPlay ? 2 : 0));
    // This block hangs on another version than the lines above, so it can be present while the
    // flags are absent.
    if (archive.version("__CEBookAttrib") >= 104) {
        archive.int32(0).int32(0);                        // explanation
        archive.int32(0).text("").boolean(true).data({}); // link
        archive.int32(0).int32(emphasisType).int32(0).float64(0).int32(2000).int32(0);
    }
}

void MenuCover::write(Archive &archive) const
{
    archive.text("key").text("path").text("cover.png").text("").image(picture).image({});
    archive.int32(0).int32(0).int32(0).int32(0);
}

void WebMenuAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    // The order of the brushes is part of the format: both main states, then both states of the
    // sub-items.
    for (const MenuBrush &brush : {closed, opened, subClosed, subOpened}) {
        archive.int32(brush.backColor).int32(argb(0, 0, 0)).int32(0).int32(1).font(brush.font).int32(brush.fontColor);
        archive.text("bar.png").text("head.png").text("").image(brush.bar).image(brush.head).image({});
    }
    archive.text(menuPath).objects(parameters);
    // The covers need 101 and the bounds 100, so a menu with covers has the bounds list before
    // them, even if empty.
    if (archive.version("__WebMenu") >= 100)
        archive.objects(boundsStatus);
    if (archive.version("__WebMenu") >= 101)
        archive.objects(covers);
}

void WebSlideMenuAttrib::fields(Archive &archive) const
{
    WebMenuAttrib::fields(archive);
    archive.int32(itemHeight).int32(subItemHeight);
}

// These are the fields of the widget itself, not of its record; the extra number starts at 134.
void WebSlideMenu::fields(Archive &archive) const
{
    Widget::fields(archive);
    if (archive.version("__CAttrib") > 133)
        archive.int64(0);
}

void TableOfficeAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.int32(0).boolean(false).int32(int(fonts.size())); // its font key; no text box
    // Key and font alternate, in rising order of the keys, as a QMap is sorted; the count above
    // must match the pairs.
    for (auto font = fonts.begin(); font != fonts.end(); ++font)
        archive.value(font.key()).value(QVariant::fromValue(*font));
    // The first row alone gives the column widths. With no rows, value(0) returns an empty list,
    // so a count of 0 is written instead of reading past the end.
    writeList(archive, 387, rows.value(0), writeColumn);
    writeList(archive, 385, rows, writeRow);
}

} // namespace sample
