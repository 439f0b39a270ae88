#pragma once

#include "widgets/picture/layer/DrawObject.h"

class CVarArrayX;

// Reads what scripts ask of a layer.
namespace LayerScript {

// Arguments: group, selectable, saved, name of the kind, x, y, then those of the kind. Null for an unknown kind.
// A picture is an image object or the path of a file, which the caller has checked.
std::unique_ptr<DrawObject> makeObject(const CVarArrayX &args);

DrawObject::Rgb colourOf(const QStringList &parts); // red, green and blue from 0 to 255; black unless there are three

} // namespace LayerScript
