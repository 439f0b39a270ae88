/*
 * Compares how long RtfToAttributedString takes to turn RTF into a document with how long
 * QTextDocument takes to read HTML. One loop builds both inputs, so their words, sizes and colours
 * agree, and the timed part holds only the reading.
 */
#include "Row.h"

#include "samples/writer/Rtf.h"
#include "support/Bench.h"
#include "widgets/ebook/rich/RtfToAttributedString.h"

#include <QTextDocument>

// Reading RTF into a document beside reading the same text as HTML.
namespace {

double readRatio()
{
    const plat::Bench bench;
    const QString sentence = "the bee wakes up in her warm hive. 꿀벌이 날아가요.";
    QList<sample::RtfRun> runs;
    QString html;
    for (int paragraph = 0; paragraph < 640; ++paragraph) { // 100 KB
        // The newline ends a paragraph here, as the closing p tag does in the HTML.
        runs += {{"Mina ", 24, 0xC47408, true}, {sentence + '\n', 18}};
        html += "<p><b style='font-size:24px;color:#c47408'>Mina </b><span style='font-size:18px'>" + sentence +
                "</span></p>";
    }
    const QByteArray rtf = sample::rtf(runs);
    return compare([&] { RtfToAttributedString::changeRtfToAttributedString(rtf, 400)->toDocument(400); },
                   [&] { QTextDocument().setHtml(html); });
}

const Row s_row("100 KB of RTF are read, against QTextDocument::setHtml()", 2, readRatio, "x");

} // namespace
