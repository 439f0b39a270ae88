/*
 * After notBuilt, writing gives a null text and reading an invalid date, whatever the pattern and
 * locale.
 */
#include "foundation/DatePattern.h"

#include "platform/NotBuilt.h"

QString DatePattern::write(const QDateTime &, const QString &, const QLocale &)
{
    notBuilt("DatePattern::write");
    return {};
}

QDateTime DatePattern::read(const QString &, const QString &, const QLocale &)
{
    notBuilt("DatePattern::read");
    return {};
}
