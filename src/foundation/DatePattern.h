#pragma once

#include <QDateTime>
#include <QLocale>

// Writes and reads dates by the patterns that forms and scripts carry, such as "yyyy-MM-dd a hh:mm".
// Known letters: y M d E a H h K k m s S A D e w W F G Q z Z; texts in single quotes stay.
class DatePattern
{
public:
    static QString write(const QDateTime &date, const QString &pattern, const QLocale &locale = QLocale::c());
    // Invalid when the text does not fit. What the pattern does not name is 1 January 2000, 00:00:00.
    static QDateTime read(const QString &text, const QString &pattern, const QLocale &locale = QLocale::c());
};
