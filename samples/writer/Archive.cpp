/*
 * Builds the byte stream of a model file in one growing buffer. The number writers end in
 * number(), and texts, fonts, dates, tagged values and objects are put together from them. The
 * order of calls is the layout of the file, as nothing is moved afterwards. Two pieces of state
 * steer the output: the versions, which pick the text encoding and the optional fields, and the
 * list of objects already written, which turns a repeated object into a back reference.
 */
#include "samples/writer/Archive.h"

#include <QStringEncoder>
#include <QtEndian>

#include <algorithm>

namespace sample {

namespace {

// Back references run down from -1, so the object with index 32,767 would get this same tag.
// Indexes up to 32,766 can be told apart from an absent object.
constexpr int absentTag = -32768;

// Goes through an unsigned 16-bit type so that a negative coordinate stays in its own quarter: -1
// becomes 0xFFFF, without sign bits that would spill over the other edges.
quint64 packed(int coordinate)
{
    return quint16(coordinate);
}

} // namespace

Versions newestVersions()
{
    return {
        {"__TDoc", 501},     {"__LJDoc", 111},        {"__Encoding", 1},
        {"__NB", 103},       {"__FA", 106},           {"__FA80", 103},
        {"__VA", 101},       {"__CMenuItemX", 101},   {"__CAtom", 105},
        {"__CAttrib", 142},  {"__CEBookAttrib", 108}, {"__CActionAttrib", 100},
        {"__DM", 107},       {"__DQM", 102},          {"__PEInfo", 101},
        {"__PMInfo", 100},   {"_SoundResource", 100}, {"_StructDataObject", 2},
        {"VK_SQLNode", 103}, {"JsonDataNode", 2},     {"XmlDataNode", 3},
        {"TextDataNode", 2}, {"__ReportBrowse", 102}, {"__CScanAttrib", 100},
        {"__Picture", 100},  {"__WebBoard", 103},     {"__SNSLoginAttrib", 100},
    };
}

Archive::Archive(const Versions &versions) : m_versions(versions) {}

// The -1 makes a check such as "at least 101" fail, so a component that the map doesn't name gets
// the oldest layout.
int Archive::version(const QString &component) const
{
    return m_versions.value(component, -1);
}

template <class Number> Archive &Archive::number(Number value)
{
    const Number little = qToLittleEndian(value);
    m_bytes.append(reinterpret_cast<const char *>(&little), sizeof little);
    return *this;
}

Archive &Archive::boolean(bool value)
{
    return int8(value ? 1 : 0);
}

Archive &Archive::int8(int value)
{
    return number(qint8(value));
}

Archive &Archive::int16(int value)
{
    return number(qint16(value));
}

Archive &Archive::int32(int value)
{
    return number(qint32(value));
}

Archive &Archive::int64(qint64 value)
{
    return number(value);
}

Archive &Archive::float32(float value)
{
    return number(value);
}

Archive &Archive::float64(double value)
{
    return number(value);
}

QByteArray Archive::encoded(const QString &text) const
{
    // Any other version, a missing entry included, falls through to EUC-KR.
    if (version("__Encoding") == 1)
        return text.toUtf8();
    QStringEncoder korean("EUC-KR");
    Q_ASSERT(korean.isValid());
    return korean.encode(text);
}

Archive &Archive::text(const QString &value)
{
    const QByteArray bytes = encoded(value);
    // The limit counts encoded bytes, not characters: a Hangul syllable takes three in UTF-8, so
    // 10,922 of them still fit.
    Q_ASSERT(bytes.size() <= 32767);
    return int16(int(bytes.size())).raw(bytes);
}

Archive &Archive::longText(const QString &value)
{
    return data(encoded(value));
}

Archive &Archive::data(const QByteArray &value)
{
    return int32(int(value.size())).raw(value);
}

Archive &Archive::image(const QByteArray &value)
{
    int8(0);
    // An empty array that isn't null goes out as length 0, which differs from the -1 of no image.
    return value.isNull() ? int32(-1) : data(value);
}

Archive &Archive::font(const Font &value)
{
    return text(value.name).float32(value.size).int32(value.style);
}

Archive &Archive::date(QDate value)
{
    return int32(value.year()).int8(value.month()).int8(value.day());
}

Archive &Archive::rectangle(const QRect &value)
{
    // Edges lie outside the last pixel: right is left + width.
    const int right = value.x() + value.width(), bottom = value.y() + value.height();
    // The left edge takes the highest bits, so in the file the bottom comes first. For x 10, y 20,
    // width 100 and height 50 the number is 0x000A0014006E0046, stored as 46 00 6E 00 14 00 0A 00.
    return int64(qint64(packed(value.x()) << 48 | packed(value.y()) << 32 | packed(right) << 16 | packed(bottom)));
}

Archive &Archive::raw(const QByteArray &bytes)
{
    m_bytes += bytes;
    return *this;
}

Archive &Archive::value(const QVariant &value)
{
    const int type = value.typeId();
    switch (type) {
    case QMetaType::Bool:
        return int8(0).boolean(value.toBool());
    case QMetaType::Int:
        return int8(4).int32(value.toInt());
    case QMetaType::LongLong:
        return int8(6).int64(value.toLongLong());
    case QMetaType::Float:
        return int8(8).float32(value.toFloat());
    case QMetaType::Double:
        return int8(9).float64(value.toDouble());
    case QMetaType::QString:
        return int8(10).text(value.toString());
    case QMetaType::QDate:
        return int8(12).date(value.toDate());
    case QMetaType::QByteArray:
        return int8(13).image(value.toByteArray());
    case QMetaType::QRect:
        return int8(14).rectangle(value.toRect());
    }
    // The ids of these types are only given out at run time, so they can't be case labels above.
    if (type == qMetaTypeId<Font>())
        return int8(11).font(value.value<Font>());
    if (type == qMetaTypeId<BrowseCondition>()) {
        const auto rule = value.value<BrowseCondition>();
        int8(15).text(rule.condition).int32(rule.color);
        return version("__CAttrib") >= 113 ? int32(rule.cellColor).font(rule.font) : *this;
    }
    if (type == qMetaTypeId<TabPage>()) {
        const auto page = value.value<TabPage>();
        return int8(16)
            .text(page.name)
            .text(page.fieldInfo)
            .int32(page.foreColor)
            .int32(page.backColor)
            .font(page.font);
    }
    qFatal("A file cannot hold a value of type %s", value.typeName());
}

Archive &Archive::values(const QVariantList &list)
{
    int32(int(list.size()));
    for (const QVariant &element : list)
        value(element);
    return *this;
}

Archive &Archive::texts(const QStringList &list)
{
    int32(int(list.size()));
    // Each element carries the type byte 10 in front of its length, unlike a bare text().
    for (const QString &element : list)
        value(element);
    return *this;
}

// Objects are compared by address, so two equal but separate ones are both written in full. If A
// holds B and A comes first, A gets index 0 and B index 1; later mentions write just -1 and -2.
// The list shares ownership, so an address can't be reused while the archive lives.
Archive &Archive::object(const ObjectPtr &object)
{
    if (!object)
        return int16(absentTag);
    const auto known = std::find(m_written.begin(), m_written.end(), object);
    if (known != m_written.end())
        return int16(-1 - int(known - m_written.begin()));
    // An object gets its number before those that it holds. Class 0 is a plain value, which gets none.
    if (object->classId() != 0)
        m_written.push_back(object);
    int16(object->classId());
    object->write(*this);
    return *this;
}

Archive &Archive::objectValue(const QVariant &value)
{
    return int16(0).value(value);
}

QByteArray Archive::file() const
{
    // A second archive with the same versions encodes the names like the body, and leaves this one
    // unchanged, so more can be written after a call.
    Archive map(m_versions);
    map.int32(int(m_versions.size()));
    for (auto entry = m_versions.begin(); entry != m_versions.end(); ++entry)
        map.value(entry.key()).value(entry.value());
    return map.body() + m_bytes;
}

void ObjectMap::write(Archive &archive) const
{
    archive.int32(int(elements.size()));
    for (auto entry = elements.begin(); entry != elements.end(); ++entry)
        archive.value(entry.key()).object(entry.value());
}

} // namespace sample
