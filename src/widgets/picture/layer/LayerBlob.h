#pragma once

#include "widgets/picture/layer/DrawObject.h"

#include <QByteArray>
#include <QtEndian>

#include <optional>

// The stored form of a layer: a count, then the type and the record of each object. Numbers are little-endian and as
// wide as their C++ type.
class LayerBlob
{
public:
    static QByteArray write(const DrawObjects &objects);             // only objects that are to be saved
    static std::optional<DrawObjects> read(const QByteArray &bytes); // nothing: the bytes are damaged

    // For the records of the objects
    template <class... Fields> void put(const Fields &...fields) { (putOne(fields), ...); }
    template <class... Fields> void take(Fields &...fields) { (takeOne(fields), ...); }
    [[nodiscard]] bool expect(qint64 count, qint64 size); // false, and damaged, unless that many items are left

private:
    template <class Number> void putOne(Number number)
    {
        m_bytes.resize(m_bytes.size() + qsizetype(sizeof number));
        qToLittleEndian(number, m_bytes.end() - sizeof number);
    }
    template <class Number> void takeOne(Number &number)
    {
        if (!expect(1, sizeof number))
            return;
        number = qFromLittleEndian<Number>(m_bytes.constData() + m_nPosition);
        m_nPosition += sizeof number;
    }
    void putOne(bool flag) { put(quint8(flag)); }
    void putOne(QPointF point) { put(point.x(), point.y()); }
    void putOne(const QString &text) { put(text.toUtf8()); }
    void putOne(const QByteArray &bytes);
    void takeOne(bool &flag);
    void takeOne(QPointF &point) { take(point.rx(), point.ry()); }
    void takeOne(QString &text);
    void takeOne(QByteArray &bytes);

    QByteArray m_bytes;
    qsizetype m_nPosition = 0;
    bool m_bDamaged = false;
};
