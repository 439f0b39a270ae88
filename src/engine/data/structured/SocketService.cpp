#include "engine/data/structured/SocketService.h"

#include "engine/data/structured/StructDataObject.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/TextEncoding.h"
#include "foundation/values/Kiss.h"

#include <QtEndian>

SocketService::Place SocketService::getPlace(const StructDataObject &object)
{
    const QString address = object.service().address;
    const QStringList parts = address.split(u':');
    if (parts.size() != 2)
        return {address};
    const int port = Kiss::toInt32(parts[1]);
    return {parts[0], quint16(port == quint16(port) ? port : 0)};
}

std::optional<QByteArray> SocketService::getSendParameterByte(const StructDataObject &object) const
{
    QByteArray bytes;
    const auto append = [&](const IStructDataNode &node, int rowIndex) {
        const std::optional<QByteArray> field = getSendParameterValue(node, rowIndex);
        bytes += field.value_or("");
        return field.has_value();
    };
    for (const auto &node : object.sendStructDataList()) {
        if (node->getValueType() != IStructDataNode::Records) {
            if (!append(*node, -1))
                return std::nullopt;
            continue;
        }
        const int count = getRequestArrayCount(*node);
        for (int row = 0; row < count; ++row)
            for (const auto &child : node->getValue())
                if (!append(*child, row))
                    return std::nullopt;
    }
    return bytes;
}

std::optional<QByteArray> SocketService::getSendParameterValue(const IStructDataNode &node, int rowIndex) const
{
    const QString &variable = node.getVariable();
    const QString text = rowIndex < 0 || !isVariable(variable) ? resolved(variable)
                                                               : getRequestParameterValue(variable.mid(1), rowIndex);
    const std::optional<QByteArray> bytes = TextEncoding::encode(text, TextEncoding::EucKr);
    return bytes && node.getDataLength() > 0 ? fitted(*bytes, node.getDataLength()) : bytes;
}

QByteArray SocketService::getRequestData(const StructDataObject &object, const QString &name,
                                         const QByteArray &present) const
{
    QByteArray data = present;
    for (const auto &[parameter, value] : object.requestDataList())
        if (parameter.trimmed() == name)
            data = fitted(resolved(value.trimmed()).toLatin1(), int(present.size()));
    return data;
}

QByteArray SocketService::fitted(const QByteArray &text, int width)
{
    qsizetype end = 0;
    while (end < text.size()) {
        const qsizetype next = end + (uchar(text[end]) < 0x80 ? 1 : 2);
        if (next > width)
            break;
        end = next;
    }
    return text.left(end).leftJustified(width, ' ');
}

QByteArray SocketService::bigEndian(quint16 number)
{
    QByteArray bytes(2, '\0');
    qToBigEndian(number, bytes.data());
    return bytes;
}

// A field that the reply doesn't hold whole is passed over, and ends its list. What is left goes to those behind it.
void SocketService::bindingByteObject(const StructDataObject &object, const QByteArray &reply)
{
    qsizetype position = 0;
    const auto bind = [&](const IStructDataNode &node, int rowIndex) {
        const int length = qMax(0, node.getDataLength());
        if (length > reply.size() - position)
            return false;
        bindField(node, reply.mid(position, length), rowIndex);
        position += length;
        return true;
    };
    const auto bindRow = [&](const IStructDataNode &list, int rowIndex) {
        const qsizetype begin = position;
        bool isWhole = true;
        for (const auto &child : list.getValue())
            isWhole = bind(*child, rowIndex) && isWhole;
        return isWhole && position > begin; // a row without width would come again for ever
    };
    const auto &nodes = object.receiveStructDataList();
    for (auto each = nodes.begin(); each != nodes.end(); ++each) {
        const auto &node = *each;
        if (node->getValueType() != IStructDataNode::Records) {
            bind(*node, 0);
            continue;
        }
        qsizetype behind = 0; // what the fields behind the list fill is no row of it
        for (auto next = each + 1; next != nodes.end(); ++next)
            behind += qMax(0, (*next)->getDataLength());
        beginRows(*node);
        int row = 0;
        while (position < reply.size() && reply.size() - position != behind && bindRow(*node, row))
            ++row;
    }
    applyBrowseAtomValue();
}

void SocketService::bindField(const IStructDataNode &node, const QByteArray &bytes, int rowIndex)
{
    const qsizetype zero = bytes.indexOf('\0');
    const QString text = TextEncoding::decode(zero < 0 ? bytes : bytes.left(zero), TextEncoding::Korean949);
    if (isVariable(node.getVariable()) && !text.isNull())
        setValue(text, node.getVariable().mid(1), rowIndex);
}
