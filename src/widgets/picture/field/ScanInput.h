#pragma once

class QImage;
class Scan;

// How an image input gets a new picture: from the camera, the library or a signature.
namespace ScanInput {

void start(Scan &scan);                                   // the source of its input type, or a menu
void saveSignatureImage(Scan &scan, const QImage &image); // a null one changes nothing

} // namespace ScanInput
