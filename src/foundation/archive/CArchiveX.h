#pragma once

#include "foundation/archive/BrowseCondInfo.h"
#include "foundation/archive/CTabPageItem.h"
#include "foundation/containers/AnyObject.h"
#include "foundation/containers/CMapStringToWordX.h"
#include "foundation/graphics/VxRectangle.h"

#include <QByteArray>
#include <QDateTime>

// Reads the model files of an app: forms, menus, scripts and book pages. It never fails: at the end of the data each read
// answers its fixed value, and what is unknown reads as nothing.
//
//     CArchiveX archive(bytes);
//     archive.serializeVersionMap();
//     document.serialize(archive);
class CArchiveX
{
public:
    CArchiveX() = default; // empty; for writing call setStored(true) next
    explicit CArchiveX(const QByteArray &bytes) : m_loadBuffer(bytes) {}
    CArchiveX(const CArchiveX &) = delete;
    CArchiveX &operator=(const CArchiveX &) = delete;

    void setLoadBuffer(const QByteArray &bytes);
    QByteArray getLoadBuffer() const { return m_loadBuffer.mid(m_nReadPos); } // what has not been read yet
    bool isStored() const { return m_bStored; }
    void setStored(bool stored) { m_bStored = stored; }

    // The versions of the components that wrote the file. They stand first in every file but the global script.
    int serializeVersionMap(); // writing: puts them in front of what was written so far; answers the position
    int getVersion(const QString &key) const { return m_versionMap.lookup(key); } // -1 when absent
    void setVersion(const QString &key, int wVersion);                            // the first value set stays
    bool updateVersion(const QString &key, int wVersion);                         // false when absent
    int getScriptVersion() const { return m_nScriptVersion; }
    void setScriptVersion(int version) { m_nScriptVersion = version; }

    int getPosition() const { return m_nPos; } // bytes read or written so far
    void increase(int count);
    bool atEnd() const { return bytesLeft() <= 0; }

    bool toBoolean();
    qint8 toByte();
    int toShort();
    int toWord() { return toShort(); }
    int toUInt16() { return toShort(); } // signed, despite the name
    int toInt();
    int toUInt() { return toInt(); } // signed, despite the name
    qint64 toInt64();
    qint64 toUInt64() { return toInt64(); } // signed, despite the name
    float toFloat();
    double toDouble();
    // The number of records that follow: never negative and never more than bytes are left. Use it for every loop.
    int toCount();

    QString toStringX();  // null when the bytes are no text
    QString toStringEX(); // a text behind a 32-bit length
    QDateTime toDateTime();
    QByteArray toImage(); // null: no picture
    QByteArray toRTF();   // null: no data
    QByteArray toDataInputStream() { return toRTF(); }
    Font toFont();
    VxRectangle toRectangle();
    BrowseCondInfo toBrowseCond();
    std::shared_ptr<CTabPageItem> toTabPage();

    QVariant toObject(); // a typed value
    // An object with its class id, one that was read before, or a typed value. An object still being read is nothing,
    // so that no object owns itself: a stored child learns of its parent from the parent, never from the file.
    QVariant readObject();
    // The next object when it is a T, else null: `m_pAttrib = archive.readObject<InputAttrib>();`
    template <Storable T> std::shared_ptr<T> readObject()
    {
        const QVariant object = readObject();
        return shared(objectCast<T>(object));
    }

    void addByte(int value);
    void addShort(int value);
    void addInt(int value);
    void addString(const QString &text);
    void addObject(const QVariant &value); // numbers and texts; others write nothing
    const QByteArray &getWriteBuffer() const { return m_writeBuffer; }

    // Guards a record that reads records of its own kind in place, so that a damaged file cannot nest without end:
    // `const CArchiveX::Level level(archive); if (level.isTooDeep()) return;`. readObject() guards itself.
    class Level
    {
    public:
        explicit Level(CArchiveX &archive) : m_archive(archive) { ++m_archive.m_nLevel; }
        ~Level() { --m_archive.m_nLevel; }
        Level(const Level &) = delete;
        Level &operator=(const Level &) = delete;
        bool isTooDeep() const { return m_archive.m_nLevel > MaxLevel; }

    private:
        CArchiveX &m_archive;
    };

private:
    static constexpr int MaxLevel = 200;

    struct KnownObject
    {
        std::shared_ptr<ISerializeX> object; // null while it is being read
        int levels = 0;                      // how deep the object nests, itself included
    };

    QVariant knownObject(size_t index);
    qint64 bytesLeft() const { return m_loadBuffer.size() - m_nReadPos; }
    const char *take(int size);
    QByteArray takeBytes(int size);
    QString takeText(int size);
    template <class Number> void write(Number value);
    void report(const QString &text);

    QByteArray m_loadBuffer;
    qsizetype m_nReadPos = 0;
    QByteArray m_writeBuffer;
    int m_nPos = 0;
    bool m_bStored = false;
    CMapStringToWordX m_versionMap;
    std::vector<KnownObject> m_schemaMap; // tag -1 is the first object, -2 the second ...
    int m_nScriptVersion = 0;
    int m_nLevel = 0;
    int m_nDeepestLevel = 0; // inside the object that is being read
    int m_nReports = 0;
};
