#pragma once

#include <QByteArray>
#include <QString>

class CArchiveX;

// One picture of a widget on a book page: where it comes from, how it stands in its cell, its title and its caption.
struct EBookImageInfo
{
    enum Fit { Usual, Stretched, Whole, Cut, Natural }; // Usual is Whole; any other number gives no picture
    enum Style { Plain, Shadow, HalfTransparent, Framed };

    void serialize(CArchiveX &archive);

    int nImageGDIKey = 0; // in the pictures of the form; -1: none
    QString imagePath;
    bool bShowImage = true;
    bool bShowTitle = false;
    bool bShowContent = false; // the caption
    int nImageStretch = Usual;
    int nImageFlip = 0;  // 1: mirrored left to right
    int nImageAngle = 0; // degrees, clockwise
    int nImageStyle = Plain;
    int nImageAlign = 0; // left, centre, right: 1, 2, 4 at the top; 16, 32, 64 in the middle; 256, 512, 1024 below
    int nTitleHeight = 0;
    int nContentHight = 0;
    int nTitleVerticalAlign = 0; // 1 centre, 2 bottom, else top
    int nContentVerticalAlign = 0;
    int nWidth = 0; // the size of the cell in a grid
    int nHeight = 0;
    QByteArray rtfTitleData = ""; // null: none
    QByteArray rtfContentData = "";
    bool bRolloverEnable = false;
    int nRolloverZoom = 0;
    int nImageDataSize = 0;
};
