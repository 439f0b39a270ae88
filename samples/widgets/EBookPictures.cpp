/*
 * Writes the picture records of books: single pictures, grids, slides and the avatar. They share
 * ImageInfo, which writes one picture with its title and caption; the first three also share the
 * list of entries, voices and linked forms in EBookImageAttrib. Two version numbers steer the
 * layout: that of "__CAttrib" decides how texts are stored, and the book version decides which
 * later fields exist.
 */
#include "samples/widgets/EBookPictures.h"

namespace sample {

namespace {

constexpr int Middle = 1; // of the height, for all texts

// Version 136 itself still counts as old; the new way of storing texts begins with 137.
bool isOld(const Archive &archive)
{
    return archive.version("__CAttrib") <= 136;
}

void writeOldFonts(Archive &archive)
{
    archive.int32(1).int32(0).text("Gulim").int32(12).int32(0).raw({4, 0});
}

void writeText(Archive &archive, const QByteArray &rtf)
{
    // A null text leaves no trace here, so the caller has to write its flag beforehand. An empty
    // text that is not null is still written.
    if (rtf.isNull())
        return;
    if (bookVersion(archive) >= 101)
        archive.boolean(true);
    archive.data(rtf);
}

} // namespace

void ImageInfo::write(Archive &archive) const
{
    archive.int32(key).text(path).boolean(true).boolean(!title.isNull()).boolean(!caption.isNull());
    archive.int32(fit).int32(flip).int32(angle).int32(style).int32(align);
    archive.int32(titleHeight).int32(captionHeight).int32(Middle).int32(Middle);
    archive.int32(cell.width()).int32(cell.height()).boolean(!title.isNull()).boolean(!caption.isNull());
    // Title first, then caption, in the order of their flags above. An old record gets fonts and a
    // fixed tree in place of the RTF, whose content is not used.
    for (const QByteArray &text : {title, caption}) {
        if (!isOld(archive)) {
            writeText(archive, text);
        } else if (!text.isNull()) {
            writeOldFonts(archive);
            archive.int32(3).boolean(false).boolean(false).int32(0).text("A tree of one node");
        }
    }
    if (bookVersion(archive) >= 104)
        archive.boolean(false).int32(0); // rollover
    if (bookVersion(archive) >= 112)
        archive.int32(0); // size of the picture
}

void EBookImageAttrib::fields(Archive &archive) const
{
    EBookAtomExAttrib::fields(archive);
    // The kind comes from the id that the derived constructor sets: 606, 608 and 610 give 0, 1 and
    // 2. Another picture record would need an id that fits this formula.
    archive.int32((id - 606) / 2).int32(int(entries.size())); // 0 single, 1 grid, 2 slides
    if (isOld(archive))
        writeOldFonts(archive);
    // Entries, voices and linked forms are numbered from 1, with the number ahead of the content.
    for (int i = 0; i < entries.size(); ++i)
        entries[i].write(archive.int32(i + 1));
    // The early returns rely on later versions adding fields at the end: 102 brings the GIF value,
    // 104 the voices and 115 the linked forms.
    if (bookVersion(archive) <= 101)
        return;
    // The type fills the upper 16 bits and the count the lower: type 2 with count 3 is 2 * 65536 +
    // 3 = 131075. The count must stay within 0 to 65535, or it runs into the type.
    archive.int32(gifPlayType << 16 | gifPlayCount);
    if (bookVersion(archive) < 104)
        return;
    archive.int32(int(voices.size()));
    for (int i = 0; i < voices.size(); ++i)
        voices[i].write(archive.int32(i + 1));
    if (bookVersion(archive) < 115)
        return;
    archive.int32(int(linkedForms.size()));
    for (int i = 0; i < linkedForms.size(); ++i)
        archive.int32(i + 1).text(linkedForms[i]).text("").int32(0);
}

void EBookMultiImageAttrib::fields(Archive &archive) const
{
    EBookImageAttrib::fields(archive);
    archive.int32(rows).int32(columns).int32(isQuiz).int32(rightAnswer).text(rightComment).text(wrongComment);
    archive.int32(titleHeight).int32(captionHeight).int32(Middle).int32(Middle);
    // Both flags come before both texts, whereas the slides below write a flag directly followed
    // by its text.
    archive.boolean(!title.isNull()).boolean(!caption.isNull());
    writeText(archive, title);
    writeText(archive, caption);
}

void EBookSlideImageAttrib::fields(Archive &archive) const
{
    EBookImageAttrib::fields(archive);
    archive.int32(int(entries.size())).int32(buttons).int32(side).int32(align);
    archive.int32(buttonSize.width()).int32(buttonSize.height()).int32(titleHeight).int32(Middle);
    writeText(archive.boolean(!title.isNull()), title);
    // A cycle of 0 turns the flag off, yet the number is written all the same to keep the layout
    // fixed.
    if (bookVersion(archive) >= 104)
        archive.int32(0).boolean(cycle > 0).float64(cycle);
    if (bookVersion(archive) >= 113)
        archive.int32(transition);
}

void EBookAvatarAttrib::fields(Archive &archive) const
{
    EBookAtomExAttrib::fields(archive);
    // A lone entry, so it has neither the count nor the running number that the lists have.
    entry.write(archive);
    archive.int32(gifPlayCount).text("");
}

} // namespace sample
