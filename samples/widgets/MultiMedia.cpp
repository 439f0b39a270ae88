/*
 * Writes the multimedia record after its input base in one fixed order, without asking for a
 * version, so the layout is the same for every form.
 */
#include "samples/widgets/MultiMedia.h"

namespace sample {

void CMultiMediaAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.boolean(thumbnailCreate).boolean(descriptionAdd);
    archive.text(savePath).text(thumbnailMaxSize).text(readOnly);
    archive.int32(imageStretch).int32(descriptionPosition);
    archive.boolean(autoSubFolder).boolean(autoUpload);
    archive.text(tempVar2).text(tempVar3);
}

} // namespace sample
