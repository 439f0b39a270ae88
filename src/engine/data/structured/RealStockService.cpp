#include "engine/data/structured/RealStockService.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Clock.h"

#include <QTcpSocket>
#include <QtEndian>

namespace {

constexpr int kMostData = 65529; // bytes that the length of a packet can count beside its other fields
constexpr int kLongestFrame = 8000;
constexpr int kHead = 8; // of a frame, in front of its fields

} // namespace

void RealStockService::sendToServer(const StructDataObject &object)
{
    keepRows();
    const std::optional<QByteArray> data = getSendParameterByte(object);
    if (!data || data->size() > kMostData) {
        VxLog::error("Quotes are not asked for: the request is too long, or no EUC-KR text");
        return;
    }
    VxLog::debug(QStringLiteral("strRequest = [%1 bytes]").arg(data->size()));

    m_currentStructData = &object;
    auto *socket = new QTcpSocket;
    m_socket.reset(socket);
    socket->setReadBufferSize(8 * kLongestFrame); // a server that is faster than the form must wait
    QObject::connect(socket, &QTcpSocket::readyRead, socket, [this] { receiveLater(); });
    const QByteArray body = "\x03 A" + getRequestData(object, "real_gubun", "H1_") + *data;
    const QByteArray packet = '\x02' + bigEndian(quint16(body.size())) + body + '\x03';
    QObject::connect(socket, &QTcpSocket::connected, socket, [=] { socket->write(packet); });
    const Place place = getPlace(object);
    socket->connectToHost(place.host, place.port);
}

// One frame at a time, since the form's script may drop the service when it hears of it.
void RealStockService::receiveLater()
{
    plat::Clock::post([weak = weak_from_this()] {
        if (const auto service = weak.lock())
            service->receiveData();
    });
}

void RealStockService::receiveData()
{
    m_nSkipped -= qMax(0, m_socket->skip(m_nSkipped));
    char head[3];
    if (m_nSkipped > 0 || m_socket->peek(head, sizeof head) < qint64(sizeof head))
        return;
    const int length = qFromBigEndian<quint16>(head + 1);
    if (length > kLongestFrame) {
        m_nSkipped = length + 4;
        receiveLater();
        return;
    }
    if (m_socket->bytesAvailable() < length + 4)
        return;
    const QByteArray frame = m_socket->read(length + 4);
    receiveLater();
    if (frame.size() < kHead || !getDocument())
        return;
    bindingByteObject(*m_currentStructData, frame.mid(kHead));
    if (getDocument()->modelStatus() == VudirERer::Open)
        getDocument()->onCallMsgHandler(FormEvent::InputEnded, CVarArrayX::arguments({QString("RealStock")}));
}
