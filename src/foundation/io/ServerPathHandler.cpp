#include "foundation/io/ServerPathHandler.h"

#include "platform/core/Device.h"

#include <QRegularExpression>

namespace {

QString field(const QString &reference, int index)
{
    return reference.contains(u'$') ? reference.split(u'$').value(index) : QString();
}

} // namespace

QString ServerPathHandler::getServerFilePath(const QString &reference)
{
    return field(reference, 0);
}

QString ServerPathHandler::getServerFileName(const QString &reference)
{
    return field(reference, 1);
}

QString ServerPathHandler::getServerFileSize(const QString &reference)
{
    return field(reference, 2);
}

QString ServerPathHandler::newFileName()
{
    static qint64 s_last = 0;
    const QDateTime start(QDate(2001, 1, 1), QTime(0, 0), Qt::UTC);
    s_last = qMax(s_last + 1, start.msecsTo(plat::Device::now()) * 1'000'000);
    return QString::number(s_last);
}

QStringList ServerPathHandler::dumpImageSrcTag(const QString &html)
{
    // The possessive quantifiers keep the time linear.
    static const QRegularExpression s_source(R"(src\s*+=\s*+["']([^"']*+)["'].)",
                                             QRegularExpression::CaseInsensitiveOption |
                                                 QRegularExpression::DotMatchesEverythingOption);
    QStringList sources;
    for (const QRegularExpressionMatch &match : s_source.globalMatch(html))
        sources << match.captured(1);
    return sources;
}
