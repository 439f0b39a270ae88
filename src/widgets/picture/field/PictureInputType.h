#pragma once

// How a touch fills an empty picture widget, by the numbers of form files.
namespace PictureInputType {

enum Type { Menu = 1, Camera, File, SignatureScreen, SignaturePad, Gallery, PixelColour, Layer };

constexpr int MemberId = 851; // the id by which scripts reach the type

// What scripts write for the types that both widgets have.
constexpr Type fromScript(int constant)
{
    return constant == 1009 ? File : constant == 1360 ? Camera : constant == 1361 ? Gallery : Menu;
}

// The name of the bundle's picture that stands in an empty widget.
constexpr const char *placeholder(int type)
{
    return type == File ? "fileimage" : type == Gallery ? "gallery" : type == SignatureScreen ? "sign" : "camera";
}

} // namespace PictureInputType
