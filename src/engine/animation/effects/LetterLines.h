#pragma once

#include <QList>
#include <QSizeF>
#include <QStringList>

// A letter of a text that is shown letter by letter, as its widget has measured it.
struct Letter
{
    QString text;
    QSizeF size;
    bool endsLine = false; // a line break, which stands on no line
};

struct LetterLine
{
    QList<int> letters; // their places in the whole text
    double width = 0;   // with the width at which the line starts
    double height = 0;
};

QStringList lettersOf(const QString &text); // what a reader takes for one letter each; "\r\n" is one letter

// Breaks before the letter that has no room; a space in front of a break is left out. A letter that is wider than a line
// stands alone on one. There is always a last line, which without letters is as high as the one before.
QList<LetterLine> breakIntoLines(const QList<Letter> &letters, double width, double startWidth = 0);
