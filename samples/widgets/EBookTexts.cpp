/*
 * Writes the record of a book text and gives its words their times for being read aloud. The
 * record branches early: an old one ends after a short tree, a newer one goes on with RTF, XAML,
 * paragraph, voice, words and bound widgets as the version allows.
 */
#include "samples/widgets/EBookTexts.h"

namespace sample {

void writeParagraphInfo(Archive &archive, int boundStyle)
{
    archive.int32(0).int32(50).float64(0).float64(0).int32(0).int32(0); // letters, indents, lines
    if (bookVersion(archive) >= 109)
        archive.int32(boundStyle);
}

EBookTextAttrib::EBookTextAttrib()
{
    id = 602;
    penKey = -1; // any pen draws a border
}

double EBookTextAttrib::timeWords(const QString &text, double secondsEach)
{
    double time = 0;
    // Runs of white space count as one gap. "one two" with 0.5 seconds gives 0 to 0.5 and 0.5 to
    // 1, and the answer is 1. Words are added to those already there, while the times start at 0
    // again.
    for (const QString &word : text.simplified().split(u' ')) {
        words.append({word, time, time + secondsEach});
        time += secondsEach;
    }
    return time;
}

void EBookTextAttrib::fields(Archive &archive) const
{
    EBookAtomExAttrib::fields(archive);
    archive.boolean(!rtf.isNull()).text("").boolean(autoHeight);
    if (archive.version("__CAttrib") <= 136) {
        if (!rtf.isNull()) // no fonts, and a tree of one text
            archive.int32(0).int32(3).boolean(false).boolean(false).int32(0).text("old");
        return;
    }
    const int version = bookVersion(archive);
    archive.int32(verticalAlign);
    if (version >= 101)
        archive.boolean(!rtf.isNull());
    // A null text needs a mark of its own below version 101, where no second flag precedes it: -1
    // stands in place of the data.
    if (!rtf.isNull())
        archive.data(rtf);
    else if (version < 101)
        archive.int32(-1);
    if (version >= 103)
        archive.data(xaml);
    if (version <= 103)
        return;
    writeParagraphInfo(archive, boundStyle);
    voice.write(archive);
    archive.boolean(true).float64(0).int32(2000).int32(0).int32(palette).int32(int(words.size()));
    for (const Word &word : words)
        archive.text(word.text).float64(word.start).float64(word.end);
    archive.text("").int32(0).int32(0); // the dictionary
    if (version >= 109)
        archive.objects(boundsStatus);
}

void EBookText::fields(Archive &archive) const
{
    EBookWidget::fields(archive);
    // The rectangle starts at (0, 0) and not at the widget's place, as only the size is taken
    // over.
    if (archive.version("__CAtom") >= 105)
        archive.rectangle({{}, rect.size()});
}

} // namespace sample
