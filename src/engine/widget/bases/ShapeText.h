#pragma once

#include <QString>

// The text inside a shape, and how it shows a number.
struct ShapeText
{
    QString title = "";
    QString prime = "";       // decimal places
    int alignment = 0;        // 0 left, 1 centre, 2 right
    int lineAlignment = 0;    // 0 top, 1 centre, 2 bottom
    bool insertComma = false; // between thousands
    bool notZero = false;     // a zero shows nothing
};
