/*
 * Writes the attributes of a web board to an archive, after those of its base class, and makes a
 * list with one board. The values carry no names, so their order and types are the format: one
 * added or dropped shifts all that follow.
 */
#include "samples/widgets/Boards.h"

namespace sample {

void WebBoardAttrib::fields(Archive &archive) const
{
    BrowseAttrib::fields(archive);
    // Later versions only add blocks. At 102, for example, the columns of views are written, but
    // nothing of the search.
    const int version = archive.version("__WebBoard");
    // The fixed values are read and dropped.
    archive.int32(rowsOnPage).int32(pagesInGroup).boolean(header).boolean(pager).boolean(stripes);
    archive.boolean(true).int32(7).boolean(true);
    archive.boolean(oneClick).boolean(clearBack).boolean(growsWithRows).boolean(true);
    archive.text(primaryColumn).text(threadColumn).text(depthColumn).text(indentedColumn).text(pictureColumn);
    archive.int32(pictureSize.width())
        .int32(pictureSize.height())
        .int32(gallery)
        .text(captionColumn)
        .int32(headerHeight);
    archive.font({}).int32(7).int32(7);
    archive.font(numberFont).int32(numberColor);
    if (version >= 100)
        archive.int32(7).boolean(wraps).int32(7);
    if (version >= 102)
        archive.text(viewsColumn).text(viewsKey);
    if (version >= 103)
        archive.boolean(search).font(searchFont).int32(searchColor);

    archive.int32(0); // no conditions
    archive.text("first.png").text("prev.png").text("next.png").text("last.png");
    // Four images go out even if some are unset, in the order of the names above.
    for (const QByteArray &image : pagerImages)
        archive.image(image);
    archive.int32(0); // no widgets follow its size
    if (version >= 100)
        archive.int32(0); // no parameters of columns
    if (version >= 101)
        archive.values({1, 0}); // an order of columns
    // The second half of the search settings; it has to depend on the same version as the first
    // half above.
    if (version >= 103)
        archive.text("find.png").text("found.png").image(searchImage).image(pressedSearchImage).values(searchColumns);
}

WidgetList boardWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<WebBoard>());
    return all;
}

} // namespace sample
