#pragma once

#include <QString>

// Short texts of numbers, and what file extensions stand for.
class TypeX
{
public:
    static QString toString(double value);                             // at most six decimals: "1.5", "2"
    static QString getMimeTypeWithExtension(const QString &extension); // "": unknown
    static bool isDocumentType(const QString &extension);
};
