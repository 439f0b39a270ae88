#include "engine/data/structured/TransactionSocketService.h"

#include "foundation/io/VxLog.h"
#include "platform/io/Bundle.h"

#include <QDeadlineTimer>
#include <QTcpSocket>
#include <QtEndian>

namespace {

constexpr int kMostData = 65266; // bytes that the length of a packet can count beside its other fields

QByteArray setting(const char *name)
{
    return plat::Bundle::property(QLatin1String("data.") + name).toString().toLatin1();
}

} // namespace

void TransactionSocketService::sendToServer(const StructDataObject &object)
{
    const std::optional<QByteArray> data = getSendParameterByte(object);
    if (!data || data->size() > kMostData) {
        VxLog::error("A transaction is not sent: its data is too long, or no EUC-KR text");
        return;
    }
    VxLog::debug(QStringLiteral("strRequest = [%1 bytes]").arg(data->size()));

    // One limit for everything: nobody can use the form meanwhile.
    const QDeadlineTimer end(qint64(1000 * plat::Bundle::property("data.transactionTimeout").toDouble()));
    const Place place = getPlace(object);
    QTcpSocket socket;
    socket.connectToHost(place.host, place.port);
    if (!socket.waitForConnected(int(end.remainingTime())))
        return;
    socket.write(makePacket(object, *data));
    QByteArray received;
    while (readFrames(received) && !end.hasExpired() && socket.waitForReadyRead(int(end.remainingTime()))) {
        const QByteArray piece = socket.readAll();
        VxLog::debug(QStringLiteral("read byte = [%1]").arg(piece.size()));
        received += piece;
    }
    const bool isCut = !received.isEmpty() && !m_isResultExpected; // in the middle of its data
    if (!isCut && !m_resultData.isEmpty())
        bindingByteObject(object, m_resultData);
}

QByteArray TransactionSocketService::makePacket(const StructDataObject &object, const QByteArray &data) const
{
    const QByteArray head = QByteArray("\x03 E\x04") + getRequestData(object, "TRCODE", "t1005") + "HA" +
                            bigEndian(250) + "filler" + "0" + "013" + "VS" + fitted(setting("transactionKey"), 20) +
                            fitted(setting("transactionUser"), 32) + fitted(setting("publicAddress"), 12) +
                            fitted(setting("privateAddress"), 12) + "AND2 " + "0000" + "0010" + "0" + "00000" +
                            fitted(setting("transactionSession"), 44) + "0" + "0000" + 'V' + QByteArray(98, ' ') + 'V';
    return '\x02' + bigEndian(quint16(head.size() + data.size())) + head + data + '\x03';
}

// A frame: a byte, the length of what follows but its last byte, and the type. Long frames have a head of their own in
// front of their data.
bool TransactionSocketService::readFrames(QByteArray &received)
{
    constexpr int longHead = 288;
    while (received.size() >= 3) {
        const int size = qFromBigEndian<quint16>(received.constData() + 1) + 4;
        if (received.size() < size)
            return true;
        const QByteArray frame = received.left(size);
        received.remove(0, size);
        VxLog::debug(QStringLiteral("length = [%1]").arg(size - 4));
        if (m_isResultExpected) {
            logResult(frame);
            received.clear();
            return false;
        }
        const char type = frame[3];
        const bool isPage = frame.mid(277, 4) == "Page";
        const int begin = type == 2 && !isPage ? 6 : longHead;
        m_resultData += frame.mid(begin, qMax(0, size - 1 - begin));
        m_isResultExpected = !isPage && type != 1 && type != 2;
    }
    return true;
}

void TransactionSocketService::logResult(const QByteArray &frame) const
{
    VxLog::debug("result1 = [" + QString::fromLatin1(frame.mid(6, 4)) + ']');
    VxLog::debug(QStringLiteral("result2 = [%1 bytes]").arg(qMax(0, int(frame.size()) - 11)));
    VxLog::debug(QStringLiteral("result3 = [%1 bytes]").arg(m_resultData.size()));
}
