/*
 * Reads and writes the binary archive format, with one position, m_nPos, that counts the bytes in
 * both directions. Reads go through take(), which stops at the end of the data, and writes append
 * to m_writeBuffer. readObject() creates objects by class id and remembers them in m_schemaMap, so
 * that a later tag can refer to one already read. Fonts, cell looks and texts depend on entries of
 * the version map, which must therefore be loaded before them.
 */
#include "foundation/archive/CArchiveX.h"

#include "foundation/archive/EndianUtils.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/TextEncoding.h"

#include <QtEndian>

#include <algorithm>

// Only the buffer and the read position start anew; m_nPos, the versions and the remembered
// objects stay.
void CArchiveX::setLoadBuffer(const QByteArray &bytes)
{
    m_loadBuffer = bytes;
    m_nReadPos = 0;
}

int CArchiveX::serializeVersionMap()
{
    if (m_bStored) {
        // When storing, the body written so far is set aside so that the map lands in front of it.
        // Call this after the body is written, so that versions set on the way are included.
        const QByteArray body = std::exchange(m_writeBuffer, {});
        m_versionMap.serialize(*this);
        m_writeBuffer += body;
    } else {
        m_versionMap.serialize(*this);
    }
    return m_nPos;
}

void CArchiveX::setVersion(const QString &key, int wVersion)
{
    // The first version set for a key stays, so one that was loaded is not replaced;
    // updateVersion() is the way to change it.
    if (!m_versionMap.containsKey(key))
        m_versionMap.setAt(key, wVersion);
}

bool CArchiveX::updateVersion(const QString &key, int wVersion)
{
    return m_versionMap.update(key, wVersion);
}

void CArchiveX::increase(int count)
{
    // Unsigned arithmetic wraps, where a signed overflow would be undefined: 2147483647 plus 1
    // becomes -2147483648.
    m_nPos = int(unsigned(m_nPos) + unsigned(count));
}

bool CArchiveX::toBoolean()
{
    return toByte() != 0;
}

// The byte is signed, so 0xFF gives -1. At the end of the data the result is 0, which makes
// toBoolean() false.
qint8 CArchiveX::toByte()
{
    const char *bytes = take(1);
    return bytes ? qint8(*bytes) : 0;
}

// A read past the end gives -1, which cannot be told from a stored -1. As a length, it makes
// takeText() return an empty text.
int CArchiveX::toShort()
{
    const char *bytes = take(2);
    return bytes ? EndianUtils::readSwappedShort(bytes) : -1;
}

int CArchiveX::toInt()
{
    const char *bytes = take(4);
    return bytes ? EndianUtils::readSwappedInteger(bytes) : -1;
}

qint64 CArchiveX::toInt64()
{
    const char *bytes = take(8);
    return bytes ? EndianUtils::swapLong(bytes) : -1;
}

float CArchiveX::toFloat()
{
    const char *bytes = take(4);
    return bytes ? EndianUtils::readSwappedFloat(bytes) : -1;
}

double CArchiveX::toDouble()
{
    const char *bytes = take(8);
    return bytes ? EndianUtils::swapDouble(bytes) : -1;
}

// Limits a count to the bytes that follow it, so a damaged one cannot drive a huge loop or
// allocation. With 12 bytes left, a count of 1000 is reported and becomes 12; a negative one
// becomes 0.
int CArchiveX::toCount()
{
    const int count = toInt();
    if (count > bytesLeft())
        report(QStringLiteral("CArchiveX: a count of %1 at %2 is larger than the file").arg(count).arg(m_nPos));
    return int(std::clamp<qint64>(count, 0, bytesLeft()));
}

QString CArchiveX::toStringX()
{
    return takeText(toShort());
}

QString CArchiveX::toStringEX()
{
    return takeText(toInt());
}

QDateTime CArchiveX::toDateTime()
{
    // Read into variables one by one, because the order in which function arguments are evaluated
    // is not fixed. The record takes 4 + 1 + 1 bytes.
    const int year = toInt();
    const int month = toByte();
    const int day = toByte();
    const QDate date(year, month, day);
    return date.isValid() ? date.startOfDay() : QDateTime();
}

QByteArray CArchiveX::toImage()
{
    toByte(); // the picture's kind, which its bytes tell as well
    return takeBytes(toInt());
}

QByteArray CArchiveX::toRTF()
{
    return takeBytes(toInt());
}

Font CArchiveX::toFont()
{
    const QString name = toStringX();
    const float size = toFloat();
    const int style = toInt();
    // The size also depends on the "__TDoc" version.
    return Font(name, style, Font::sizeFromFile(size, getVersion("__TDoc")));
}

VxRectangle CArchiveX::toRectangle()
{
    return VxRectangle(toInt64());
}

BrowseCondInfo CArchiveX::toBrowseCond()
{
    // Below version 113 the record ends after the font colour. Reading on would take bytes of the
    // next item, so a white cell and a fixed font are filled in.
    const bool hasCellLook = getVersion("__CAttrib") >= 113;
    const QString condition = toStringX();
    const Color fontColor(toInt());
    if (!hasCellLook)
        return BrowseCondInfo(condition, fontColor, Color(255, 255, 255), Font("굴림체", 0, 13));
    const Color cellColor(toInt());
    return BrowseCondInfo(condition, fontColor, cellColor, toFont());
}

std::shared_ptr<CTabPageItem> CArchiveX::toTabPage()
{
    const auto page = std::make_shared<CTabPageItem>();
    page->serialize(*this);
    return page;
}

QVariant CArchiveX::toObject()
{
    const int type = toByte();
    switch (type) {
    case 0:
        return toBoolean();
    case 1:
        return int(toByte());
    case 2:
    case 3:
        return toShort();
    case 4:
    case 5:
        return toInt();
    case 6:
    case 7:
        return toInt64();
    case 8:
        return toFloat();
    case 9:
        return toDouble();
    case 10:
        return toStringX();
    case 11:
        return QVariant::fromValue(toFont());
    case 12:
        return toDateTime();
    case 13:
        return toImage();
    case 14:
        return QVariant::fromValue(toRectangle());
    case 15:
        return QVariant::fromValue(toBrowseCond());
    case 16:
        return AnyObject(toTabPage());
    default:
        // The length of an unknown type is not known either, so nothing is skipped and the next
        // read starts right after the type byte.
        report(QStringLiteral("deserialize error: %1").arg(type));
        return {};
    }
}

QVariant CArchiveX::readObject()
{
    // Uses take() and not toShort(), whose -1 at the end of the data would mean the first
    // remembered object.
    const char *bytes = take(2);
    if (!bytes)
        return {};
    int tag = EndianUtils::readSwappedShort(bytes);
    if (tag == 0)
        return toObject();
    // Negative tags count from -1, so -3 is the object at index 2.
    if (tag < 0)
        return knownObject(size_t(-tag) - 1);

    // Older files hold the report list and its record under these numbers.
    if (tag == 79)
        tag = 354;
    else if (tag == 41)
        tag = 324;

    const Level level(*this);
    const StoredClass *type = RuntimeClasses::getRuntimeClass(tag);
    if (!type || level.isTooDeep()) {
        report(QStringLiteral("CArchiveX: no object for class id %1 at %2").arg(tag).arg(m_nPos));
        return {};
    }
    const std::shared_ptr<ISerializeX> object = type->create();
    // An index stays right when objects inside this one make the map grow. The entry gets its
    // object only after serialize().
    const size_t index = m_schemaMap.size();
    m_schemaMap.emplace_back(); // the object's tag comes before the tags of the objects inside it
    // Starts the measurement afresh for this object alone. If it is at level 3 and something
    // inside reaches level 5, it is stored with 5 - 3 + 1 = 3 levels; afterwards the larger of the
    // inner and outer depth counts again.
    const int deepestOutside = std::exchange(m_nDeepestLevel, m_nLevel);
    object->serialize(*this);
    m_schemaMap[index] = {object, m_nDeepestLevel - m_nLevel + 1};
    m_nDeepestLevel = std::max(m_nDeepestLevel, deepestOutside);
    return AnyObject(object);
}

// Counts the object's own nesting as well: objects that each hold the one before are as deep as their chain is long.
QVariant CArchiveX::knownObject(size_t index)
{
    // An object of 3 levels that is referred to from level 4 would reach level 7, and that must
    // not exceed MaxLevel.
    if (index >= m_schemaMap.size() || m_nLevel + m_schemaMap[index].levels > MaxLevel)
        return {};
    m_nDeepestLevel = std::max(m_nDeepestLevel, m_nLevel + m_schemaMap[index].levels);
    return AnyObject(m_schemaMap[index].object);
}

void CArchiveX::addByte(int value)
{
    // Keeps only the low 8 bits: 200 is stored as -56 and toByte() reads it back so.
    write(qint8(value));
}

void CArchiveX::addShort(int value)
{
    write(qint16(value));
}

void CArchiveX::addInt(int value)
{
    write(qint32(value));
}

void CArchiveX::addString(const QString &text)
{
    // A text that the encoding cannot hold is stored as an empty one.
    const QByteArray bytes = TextEncoding::encode(text, TextEncoding::MacKorean).value_or(QByteArray());
    if (bytes.size() > 32767) { // a length takes 16 bits
        VxLog::error(QStringLiteral("CArchiveX: a text of %1 bytes is too long to store").arg(bytes.size()));
        // A zero length keeps the archive readable, since a reader finds an empty text and goes on
        // with the next item.
        addShort(0);
        return;
    }
    addShort(int(bytes.size()));
    m_writeBuffer += bytes;
    increase(int(bytes.size()));
}

// Writes the type byte and value that toObject() reads, without the tag 0 that readObject()
// expects before them. A value of another type writes nothing.
void CArchiveX::addObject(const QVariant &value)
{
    switch (value.typeId()) {
    case QMetaType::Int:
        addByte(4);
        addInt(value.toInt());
        break;
    case QMetaType::Short:
        addByte(2);
        addShort(value.toInt());
        break;
    case QMetaType::QString:
        addByte(10);
        addString(value.toString());
        break;
    default:
        break;
    }
}

// Null when fewer bytes are left, all of which it takes then.
const char *CArchiveX::take(int size)
{
    const char *bytes = m_loadBuffer.constData() + m_nReadPos;
    // With 3 bytes left, a request for 4 uses up all 3 and returns null. Later reads then fail too
    // and do not go on from the middle of a number.
    const int taken = int(qMin<qint64>(size, bytesLeft()));
    m_nReadPos += taken;
    increase(taken);
    return taken == size ? bytes : nullptr;
}

// Null for a negative size. At the end of the data, the bytes that are left.
QByteArray CArchiveX::takeBytes(int size)
{
    if (size < 0)
        return {};
    // Cut to what is left first, so that take() succeeds; the QByteArray then copies the bytes out
    // of the load buffer.
    const int taken = int(qMin<qint64>(size, bytesLeft()));
    return QByteArray(take(taken), taken);
}

QString CArchiveX::takeText(int size)
{
    if (size <= 0)
        return "";
    const bool isUtf8 = getVersion("__Encoding") == 1;
    QString text = TextEncoding::decode(takeBytes(size), isUtf8 ? TextEncoding::Utf8 : TextEncoding::MacKorean);
    // A null result marks bytes that could not be decoded. It is reported and passed on, while a
    // missing text gives "", which is not null.
    if (text.isNull())
        report(QStringLiteral("CArchiveX: the bytes before %1 are no text in the file's encoding").arg(m_nPos));
    return text;
}

template <class Number> void CArchiveX::write(Number value)
{
    char bytes[sizeof(Number)];
    // Fixes the byte order whatever the machine uses: the short 258 is stored as the bytes 2 and
    // 1.
    qToLittleEndian(value, bytes);
    m_writeBuffer.append(bytes, sizeof bytes);
    increase(sizeof bytes);
}

// Writes only the first messages, since a damaged file would give one for each of its bytes.
void CArchiveX::report(const QString &text)
{
    if (++m_nReports <= 20)
        VxLog::error(text);
}
