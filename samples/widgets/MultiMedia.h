#pragma once

#include "samples/writer/Widgets.h"

// Describes the widget of src/widgets/picture/multimedia/.
namespace sample {

struct CMultiMediaAttrib : InputScndAttrib
{
    CMultiMediaAttrib() { id = 653; }

    bool thumbnailCreate = false;
    bool descriptionAdd = false; // the value is JSON
    QString savePath = "media";
    QString thumbnailMaxSize = "200";
    QString readOnly = "0"; // any other text: it cannot be changed
    int imageStretch = 0;
    int descriptionPosition = 0;
    bool autoSubFolder = false; // "image", "video" and "audio"
    bool autoUpload = false;
    QString tempVar2, tempVar3;

protected:
    void fields(Archive &archive) const override;
};

using CMultiMedia = PlainWidget<CMultiMediaAttrib, 652>;

} // namespace sample
