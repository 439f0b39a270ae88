#pragma once

#include <QByteArray>

// What a text widget changes in the RTF of its record. Bytes that are no UTF-8 stay as they are.
namespace RtfRewriting {

// Wherever the name of a listed font without a bold face stands, in the text itself too, it becomes "Helvetica".
QByteArray checkFontHasBold(const QByteArray &rtf);
// The numbers behind the keyword become 20 times the line height; with -1 a third more than they were.
QByteArray remakeRTFData(const QByteArray &rtf, const QString &keyword, int lineHeight);
float getLineHeightFromXAMLData(const QByteArray &xaml); // -1: the text names none

} // namespace RtfRewriting
