#include "widgets/chat/MessengerDateLib.h"

#include "foundation/text/DatePattern.h"
#include "platform/core/Device.h"

namespace {

constexpr char StampPattern[] = "yyyy-MM-dd HH:mm:ss.SSS";

} // namespace

QString MessengerDateLib::getCurrentDateTime()
{
    return DatePattern::write(plat::Device::now(), StampPattern);
}

QDateTime MessengerDateLib::dateTimeWithString(const QString &stamp)
{
    return stamp.isEmpty() ? QDateTime() : DatePattern::read(stamp, StampPattern);
}

QString MessengerDateLib::getTimeStampFormatter(const QString &stamp)
{
    return DatePattern::write(dateTimeWithString(stamp), "a hh:mm");
}

QString MessengerDateLib::getDateTimeStampFormatter(const QString &stamp)
{
    return DatePattern::write(dateTimeWithString(stamp), "yyyy-MM-dd HH:mm:ss");
}

qint64 MessengerDateLib::getTimeStampMiliis(const QString &stamp)
{
    const QDateTime digits = dateTimeWithString(stamp);
    return digits.isValid() ? QDateTime(digits.date(), digits.time()).toMSecsSinceEpoch() : 0;
}
