/*
 * Holds the settings of two picture inputs, one for taking or choosing an image and one for a
 * picture found by its path. Both share PictureMode and store their bounds only with FitWidth.
 */
#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/picture/field/.
namespace sample {

// Stored as numbers from 0: Fitted is 3 and FitWidth 5, so a new mode belongs at the end.
enum PictureMode { NaturalSize, Stretched, Tiled, Fitted, Zoomable, FitWidth };

struct ScanAttrib : InputScndAttrib
{
    // Counted from 1, so Layer is 8.
    enum InputType { Menu = 1, Camera, File, SignatureScreen, SignaturePad, Gallery, PixelColour, Layer };

    ScanAttrib();

    int inputType = Menu;
    // From here to readOnly, nothing is stored before version 140 of "__CAttrib".
    bool createThumbnail = false;
    QString thumbnailFieldName;
    int trimmingType = 0;
    double thumbnailWidth = 0, thumbnailHeight = 0;
    int thumbFieldIndex = 0;
    bool readOnly = false;
    std::vector<std::shared_ptr<BoundsStatus>> boundsStatus; // with the display type FitWidth

protected:
    void fields(Archive &archive) const override;
};

struct PictureAttrib : InputScndAttrib
{
    PictureAttrib() { id = 348; }

    QString picturePath = "photos";
    int pictureType = Fitted;
    int pictureWidth = 0, pictureHeight = 0;
    bool readOnly = false;
    // Stored only from version 100 of "__Picture" on.
    int fileSize = 0;                                        // kilobytes
    std::vector<std::shared_ptr<BoundsStatus>> boundsStatus; // with the type FitWidth

protected:
    void fields(Archive &archive) const override;
};

using Scan = PlainWidget<ScanAttrib, 59>;
using ServerPicture = PlainWidget<PictureAttrib, 318>; // the widget `Picture`

} // namespace sample
