#pragma once

#include "engine/animation/effects/LetterLines.h"

// Breaks a text that is read aloud into lines, so that the words of its list stay whole where they fit. The list need
// not match the text. Lines are no lower than those before them, and their widths start at `startWidth`.
QList<LetterLine> breakIntoWordLines(const QList<Letter> &letters, const QStringList &words, double width,
                                     double startWidth);

// The words of a line, each with the spaces behind it; spaces in front belong to the first.
QList<QList<int>> wordSegments(const QList<Letter> &letters, const LetterLine &line);
bool endsInWord(const QList<Letter> &letters, const LetterLine &line); // not in a space or a punctuation mark
