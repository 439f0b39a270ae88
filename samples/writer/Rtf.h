#pragma once

#include <QByteArray>
#include <QList>
#include <QString>

namespace sample {

// Letters of one look. A "\n" in the text ends a paragraph.
struct RtfRun
{
    QString text;
    int size = 16; // points in a text widget; titles, captions and figures show a third more
    int color = 0; // its alpha does not count
    bool bold = false, italic = false, underline = false;
};

enum class RtfAlign { Left, Centre, Right };

QByteArray rtf(const QList<RtfRun> &runs, RtfAlign align = RtfAlign::Left);
QByteArray rtf(const QString &text, int size = 16, int color = 0, RtfAlign align = RtfAlign::Left);

} // namespace sample
