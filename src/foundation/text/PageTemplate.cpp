#include "foundation/text/PageTemplate.h"

#include "foundation/io/VxLog.h"
#include "platform/io/Bundle.h"

#include <QFile>

QString PageTemplate::fill(QStringView page, const Values &values)
{
    QString filled;
    while (!page.isEmpty()) {
        auto found = values.end();
        // The markers are sorted: those that begin with this letter stand together, and the longest comes last.
        const QString letter = QString::fromRawData(page.data(), 1);
        for (auto value = values.lowerBound(letter); value != values.end() && value.key()[0] == page[0]; ++value) {
            if (page.startsWith(value.key()))
                found = value;
        }
        const bool isMarker = found != values.end();
        filled += isMarker ? QStringView(found.value()) : page.first(1);
        page = page.sliced(isMarker ? found.key().size() : 1);
    }
    return filled;
}

QString PageTemplate::load(const QString &name, const Values &values)
{
    QFile page(plat::Bundle::path(name, "html"));
    if (!page.open(QIODevice::ReadOnly)) {
        VxLog::error(QStringLiteral("The page %1 is missing").arg(name));
        return "";
    }
    return fill(QString::fromUtf8(page.readAll()), values);
}

QString PageTemplate::scriptText(QStringView text)
{
    QString escaped;
    for (const QChar letter : text) {
        if (letter < u' ' || QStringView(u"\\'\"<>&\u2028\u2029").contains(letter))
            escaped += QStringLiteral("\\u%1").arg(int(letter.unicode()), 4, 16, QChar(u'0'));
        else
            escaped += letter;
    }
    return escaped;
}
