/*
 * Writes the frame of a form, the look of a page and the texts that describe the form, field by
 * field. Where the layout depends on a version, write() asks the archive for the number and adds
 * or changes fields by it, so a new field needs both its place and its test.
 */
#include "samples/writer/Frame.h"

namespace sample {

namespace {

// Puts two 16-bit numbers into one int: 480 and 800 give 480 * 65536 + 800 = 31458080. The mask
// keeps a negative low number from spoiling the high half.
int packed(int high, int low)
{
    return int(unsigned(high) << 16 | (unsigned(low) & 0xFFFF));
}

} // namespace

void Frame::write(Archive &archive) const
{
    const int frameVersion = archive.version("__FA"), barVersion = archive.version("__FA80");
    if (frameVersion > 101)
        archive.int32(size.width()).int32(size.height());
    else
        archive.int32(packed(size.width(), size.height()));
    archive.text(title).text(name).text("").text(fieldName).int32(int(flags));
    if (frameVersion >= 101) {
        const bool hasEdges = barVersion >= 102;
        archive.int32(topBarHeight);
        // Older bars get only the height: edges of 700 and 760 are written as 60.
        archive.int32(hasEdges ? packed(bottomBarStart, bottomBarEnd) : bottomBarEnd - bottomBarStart);
        archive.int32(0).text("").int32(0);
    }
    if (frameVersion > 102)
        archive.font(titleFont).int32(titleColor);
    if (frameVersion > 103) {
        archive.int32(int(metaData.size()));
        // A QMap runs in the order of its keys, so equal data gives equal bytes.
        for (auto entry = metaData.begin(); entry != metaData.end(); ++entry)
            archive.value(entry.key()).value(entry.value());
    }
    if (frameVersion > 104)
        archive.int32(logTime);
    if (frameVersion > 105)
        archive.int64(animation);
    if (barVersion >= 100)
        archive.int32(device);
    if (barVersion >= 103)
        archive.int32(statusBarHeight).int32(navigationHeight);
}

void PageLook::write(Archive &archive) const
{
    archive.int32(0).int32(packed(size.width(), size.height()));
    archive.int32(color).text(imagePath).int32(imageDisplay).int32(int(flags)).int32(imageKey);
    if (archive.version("__VA") >= 101)
        archive.int32(topMenuHeight).int32(bottomMenuHeight);
    archive.values(menu);
}

void Identity::write(Archive &archive) const
{
    archive.text(code).int32(type).text(title).text(information);
}

void Registry::write(Archive &archive) const
{
    // The loops below write no counts, so a list of another length would shift all that follows.
    Q_ASSERT(texts.size() == 10 && backup.size() == 3);
    for (const QString &text : texts)
        archive.text(text);
    archive.boolean(backedUp);
    for (const QString &text : backup)
        archive.text(text);
    if (archive.version("__NB") >= 102)
        archive.boolean(false).text("");
    if (archive.version("__NB") > 102)
        archive.boolean(false);
}

} // namespace sample
