/*
 * Builds an RTF document from runs of letters. Each run becomes a group with its own size, style
 * and colour number, while the colour table grows beside the body and is put in front of it at the
 * end.
 */
#include "samples/writer/Rtf.h"

namespace sample {

namespace {

QString escaped(const QString &text)
{
    QString result;
    for (const QChar unit : text) {
        if (unit == u'\n')
            result += "\\par ";
        else if (unit.unicode() >= 0x80 || QStringView(u"\\{}").contains(unit))
            result += QStringLiteral("\\u%1?").arg(qint16(unit.unicode()));
        else
            result += unit;
    }
    return result;
}

} // namespace

QByteArray rtf(const QList<RtfRun> &runs, RtfAlign align)
{
    QList<int> colors;
    QString table;
    QString body;
    for (const RtfRun &run : runs) {
        if (!colors.contains(run.color)) {
            colors << run.color;
            table += QStringLiteral("\\red%1\\green%2\\blue%3;")
                         .arg(run.color >> 16 & 255)
                         .arg(run.color >> 8 & 255)
                         .arg(run.color & 255);
        }
        // RTF counts sizes in half points, so 16 becomes "\fs32". Colour numbers start at 1,
        // because the table opens with an empty entry for the default colour.
        body += QStringLiteral("{\\f0\\fs%1").arg(run.size * 2) + (run.bold ? "\\b" : "") + (run.italic ? "\\i" : "") +
                (run.underline ? "\\ul" : "") + QStringLiteral("\\cf%1 ").arg(colors.indexOf(run.color) + 1) +
                escaped(run.text) + '}';
    }
    const char *side = align == RtfAlign::Left ? "\\ql" : align == RtfAlign::Centre ? "\\qc" : "\\qr";
    return ("{\\rtf1\\ansi\\uc1\\deff0{\\fonttbl{\\f0\\fcharset0 Noto Sans CJK KR;}}{\\colortbl;" + table + "}" + side +
            body + '}')
        .toLatin1();
}

QByteArray rtf(const QString &text, int size, int color, RtfAlign align)
{
    return rtf({RtfRun{text, size, color}}, align);
}

} // namespace sample
