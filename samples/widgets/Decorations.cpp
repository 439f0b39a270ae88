/*
 * Writes the record of a picture: the base fields come first, then its own in a fixed order, and
 * the record versions 100, 101 and 102 each append one more field.
 */
#include "samples/widgets/Decorations.h"

namespace sample {

void DecorImgAttrib::fields(Archive &archive) const
{
    DecorAttrib::fields(archive);
    archive.int32(imageKey).boolean(checkWeb).text(imagePath).int32(rotateType).int32(flipType);
    archive.int32(imageAlign).int32(imageRotate).int32(displayType);
    if (archive.version("__DecoImage") >= 100)
        archive.int32(rolloverKey);
    if (archive.version("__DecoImage") >= 101)
        archive.text(altText);
    if (archive.version("__DecoImage") >= 102)
        archive.int32(borderRadius);
}

} // namespace sample
