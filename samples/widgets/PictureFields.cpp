/*
 * Writes the scan and picture records after their input base. Versions of three names decide which
 * parts appear, and the bounds are stored only for a picture fitted to the width.
 */
#include "samples/widgets/PictureFields.h"

namespace sample {

ScanAttrib::ScanAttrib()
{
    // These members belong to the bases, so they can't stand in an initialiser list.
    id = 94;
    type = Image;
    displayType = Fitted;
    imageAlign = 32;
    imageCompress = 3; // as taken
}

void ScanAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(imageAlign).int32(rotateType).int32(flipType).int32(imageCompress).int32(inputType);
    if (archive.version("__CAttrib") >= 140) {
        archive.boolean(createThumbnail).text(thumbnailFieldName).int32(trimmingType);
        archive.float64(thumbnailWidth).float64(thumbnailHeight).int32(thumbFieldIndex).boolean(readOnly);
    }
    // Both tests must hold; otherwise not even an empty list is written.
    if (archive.version("__CScanAttrib") >= 100 && displayType == FitWidth)
        archive.objects(boundsStatus);
}

void PictureAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.text(picturePath).int32(pictureType).int32(pictureWidth).int32(pictureHeight).boolean(readOnly);
    if (archive.version("__Picture") >= 100)
        archive.int32(fileSize);
    // Here the type alone decides, at every version.
    if (pictureType == FitWidth)
        archive.objects(boundsStatus);
}

} // namespace sample
