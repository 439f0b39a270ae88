/*
 * Writes a menu file: first the tree of items, by recursion from the root, then the look of the
 * menu as a whole.
 */
#include "samples/writer/Menu.h"

namespace sample {

void MenuItem::write(Archive &archive) const
{
    archive.text(title).text(caption).text(group).text(access).text(entry).text(form).text(help);
    if (archive.version("__CMenuItemX") >= 101)
        archive.text(imagePath).text(rolloverPath);
    archive.int32(jobLevel).boolean(priority).boolean(popup).boolean(separator);
    // The number of children comes last, right before the children themselves. Each child writes
    // its whole branch before the next one starts.
    archive.text(targetFrame).text(targetWidget).boolean(embedding).int32(int(items.size()));
    for (const MenuItem &item : items)
        item.write(archive);
    if (items.isEmpty())
        archive.int32(0); // an item without children has an empty list of objects in their place
}

QByteArray Menu::file() const
{
    Archive archive(versions);
    root.write(archive);
    archive.boolean(userSetting).int32(frameKind).int32(frameColor).font(font).int32(fontColor);
    archive.text(imageFile).int32(imageDisplay).int32(imageAlign).int32(security);
    return archive.file();
}

} // namespace sample
