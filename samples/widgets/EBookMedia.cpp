/*
 * Writes the records of the player, the chart and the multimedia field of books. The player and
 * the chart end with the same block of empty infos, which depends on the book version. The
 * multimedia field nests whole records of a text, a picture and a player behind flags.
 */
#include "samples/widgets/EBookMedia.h"

namespace sample {

namespace {

void writeEmptyInfos(Archive &archive)
{
    // Records below version 104 do not have these infos, so nothing at all is written for them.
    if (bookVersion(archive) < 104)
        return;
    archive.int32(0).int32(0);                                       // the explanation
    archive.int32(0).text("").boolean(true).data("");                // the link
    archive.int32(0).int32(0).int32(0).float64(0).int32(0).int32(0); // the emphasis
}

// Wraps one row of a chart as an object with a class number, because the archive takes objects
// here and not bare lists.
struct Series : Object
{
    explicit Series(const QVariantList &list) : items(list) {}
    int classId() const override { return 121; }
    void write(Archive &archive) const override { archive.values(items); }

    QVariantList items;
};

} // namespace

void EBookMediaAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    const int version = archive.version("__Flash");
    archive.text(filePath);
    if (version >= 100)
        archive.int32(0); // the kind of player
    if (version >= 101)
        archive.boolean(true); // its control bar
    // Two bits in one number: 1 for playing at once and 2 for repeating, so both together give 3.
    if (version >= 102)
        archive.int32(int(autoPlay) | int(repeatPlay) << 1);
    writeEmptyInfos(archive);
}

void EBookChartAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    archive.int32(type).int32(int(series.size()));
    for (const QVariantList &items : series)
        archive.object(std::make_shared<Series>(items));
    writeEmptyInfos(archive);
}

void EBookMultiMediaAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.boolean(autoUpLoad).boolean(autoFolder).text(thumbnailField).boolean(createThumbnail);
    archive.float64(thumbnailSize.width()).float64(thumbnailSize.height()).int32(trimmingType);
    archive.boolean(isSubText).int32(subTextPos).boolean(isReadOnly);
    if (archive.version("__EbookMultiMediaAttrib") < 100)
        return;
    // The three flags come before the first record, so they must agree with the checks below,
    // which skip a missing part.
    archive.boolean(bool(text)).boolean(bool(image)).boolean(bool(media));
    if (text)
        text->write(archive);
    // The argument is evaluated before the call, so the number lands ahead of the record: the id
    // 608 gives (608 - 606) / 2 = 1.
    if (image)
        image->write(archive.int32((image->id - 606) / 2)); // 0 single, 1 grid, 2 slides
    if (media)
        media->write(archive);
}

} // namespace sample
