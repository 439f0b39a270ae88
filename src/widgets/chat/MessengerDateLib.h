#pragma once

#include <QDateTime>

// The chat's stamps, "2024-05-15 10:00:00.000": the wall clock of the device that wrote them, without a zone.
class MessengerDateLib
{
public:
    static QString getCurrentDateTime();
    static QDateTime dateTimeWithString(const QString &stamp);      // as UTC; invalid when it is no stamp
    static QString getTimeStampFormatter(const QString &stamp);     // "AM 10:00"
    static QString getDateTimeStampFormatter(const QString &stamp); // without the milliseconds
    static qint64 getTimeStampMiliis(const QString &stamp);         // since 1970; 0 when it is no stamp
};
