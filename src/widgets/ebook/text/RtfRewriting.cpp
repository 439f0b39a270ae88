#include "widgets/ebook/text/RtfRewriting.h"

#include "foundation/values/LeadingNumber.h"
#include "platform/drawing/Drawing.h"

namespace RtfRewriting {

namespace {

bool checkFontHasBoldWithFontName(const QString &family)
{
    return !plat::facesOf(family).filter("BOLD", Qt::CaseInsensitive).isEmpty();
}

QString fontName(QStringView entry)
{
    const qsizetype space = entry.left(40).indexOf(u' ');
    const qsizetype end = entry.left(80).indexOf(u";}");
    return space < 0 || end < space ? QString() : entry.first(end).sliced(space + 1).toString();
}

} // namespace

QByteArray checkFontHasBold(const QByteArray &rtf)
{
    constexpr int mostFonts = 1000;
    if (rtf.isEmpty() || !rtf.isValidUtf8())
        return rtf;
    const QString substitute = "Helvetica";
    QString text = QString::fromUtf8(rtf);
    const qsizetype longest = text.size() * substitute.size(); // font names inside the substitute would multiply
    for (int number = 0, missing = 0; missing < 2 && number < mostFonts && text.size() <= longest; ++number) {
        const qsizetype entry = text.indexOf("{\\f" + QString::number(number));
        missing = entry < 0 ? missing + 1 : 0;
        const QString name = entry < 0 ? QString() : fontName(QStringView(text).sliced(entry));
        if (!name.isEmpty() && !checkFontHasBoldWithFontName(name))
            text.replace(name, substitute);
    }
    return text.toUtf8();
}

QByteArray remakeRTFData(const QByteArray &rtf, const QString &keyword, int lineHeight)
{
    if (!rtf.isValidUtf8())
        return rtf;
    const QString source = QString::fromUtf8(rtf);
    QStringView rest = source;
    QString result;
    for (qsizetype found; (found = rest.indexOf(keyword)) >= 0;) {
        result += rest.first(found + keyword.size());
        rest = rest.sliced(found + keyword.size());
        const qsizetype length = rest.left(10 - keyword.size()).indexOf(u'\\');
        const double value = length < 0 ? 0 : LeadingNumber(rest.first(length)).toDouble();
        if (value == 0)
            continue;
        const double remade = lineHeight == -1 ? value * 96 / 72 : lineHeight * 20.0;
        result += QString::number(int(std::max(remade >= 1000 ? 999 : remade, -1e9) + 0.5));
        rest = rest.sliced(length);
    }
    return result.append(rest).toUtf8();
}

float getLineHeightFromXAMLData(const QByteArray &xaml)
{
    const QString text = QString::fromUtf8(xaml);
    const QString marker = "LineHeight=\"";
    const qsizetype paragraph = text.indexOf("<Paragraph");
    const qsizetype found = paragraph < 0 ? -1 : text.indexOf(marker, paragraph);
    if (found < 0)
        return -1;
    return float(std::clamp(LeadingNumber(QStringView(text).sliced(found + marker.size())).toDouble(), -1e6, 1e6));
}

} // namespace RtfRewriting
