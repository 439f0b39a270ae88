/*
 * Implements a map that remembers the order of insertion: a linked list holds the pairs, and a
 * hash index leads from a key to its place in the list. The two change together in setAt(),
 * remove() and removeAll(), so the index does not keep a place that is gone. Copying and reading
 * from an archive go through setAt() as well, which builds the index along the way.
 */
#include "foundation/containers/CMapX.h"

#include "foundation/archive/CArchiveX.h"

// Keys that isSameObject() calls equal must get equal hashes, or the index would miss them. An int
// 5 and a double 5.0 both hash as 5.0; objects hash by their address.
size_t CMapX::KeyHash::operator()(const QVariant &key) const
{
    if (key.typeId() == QMetaType::QString)
        return qHash(*static_cast<const QString *>(key.constData()));
    if (const auto *object = objectCast<ISerializeX>(key))
        return qHash(object);
    return qHash(key.toDouble()); // equal numbers of any type give one double
}

CMapX::CMapX(const CMapX &other) : ISerializeX(other)
{
    *this = other;
}

// A plain member copy would take over iterators into the other map's list, so the pairs are set
// one by one.
CMapX &CMapX::operator=(const CMapX &other)
{
    // Without this test a map assigned to itself would be emptied before the copy.
    if (this != &other) {
        removeAll();
        for (const auto &[key, value] : other.m_entries)
            setAt(key, value);
    }
    return *this;
}

void CMapX::serialize(CArchiveX &archive)
{
    if (!archive.isStored()) {
        readValues(archive);
        return;
    }
    // The count goes before the pairs, the order in which readValues() takes them.
    archive.addInt(getCount());
    for (const auto &[key, value] : m_entries) {
        archive.addObject(key);
        archive.addObject(value);
    }
}

void CMapX::setAt(const AnyObject &key, const AnyObject &value)
{
    if (!key.isValid() || !value.isValid())
        return;
    const auto found = m_index.find(key);
    if (found != m_index.end()) {
        // A known key keeps its place in the order and only gets the new value.
        found->second->second = value;
    } else {
        m_entries.emplace_back(key, value);
        // List iterators stay valid while other entries come and go, so the index may keep them.
        m_index.emplace(key, std::prev(m_entries.end()));
    }
}

QVariant CMapX::lookup(const AnyObject &key) const
{
    const QVariant *value = find(key);
    return value ? *value : QVariant();
}

bool CMapX::update(const AnyObject &key, int wValue)
{
    if (!containsKey(key))
        return false;
    setAt(key, wValue);
    return true;
}

void CMapX::remove(const AnyObject &key)
{
    const auto found = m_index.find(key);
    if (found == m_index.end())
        return;
    // The list entry goes first, while the index entry that holds its iterator still exists.
    m_entries.erase(found->second);
    m_index.erase(found);
}

void CMapX::removeAll()
{
    m_index.clear();
    m_entries.clear();
}

QVariantList CMapX::getKeys() const
{
    QVariantList keys;
    for (const auto &entry : m_entries)
        keys.append(entry.first);
    return keys;
}

QVariantList CMapX::getValues() const
{
    QVariantList values;
    for (const auto &entry : m_entries)
        values.append(entry.second);
    return values;
}

// The pointer leads into the list and lasts until the entry is removed.
const QVariant *CMapX::find(const QVariant &key) const
{
    const auto found = m_index.find(key);
    return found == m_index.end() ? nullptr : &found->second->second;
}

void CMapX::readValues(CArchiveX &archive)
{
    const int count = archive.toCount();
    // A count larger than the data ends with the archive.
    for (int i = 0; i < count && !archive.atEnd(); ++i) {
        // The key is read in a statement of its own, because C++ leaves open which argument of a
        // call is evaluated first.
        const QVariant key = archive.toObject();
        setAt(key, archive.toObject());
    }
}

void CMapX::readObjects(CArchiveX &archive)
{
    const int count = archive.toCount();
    for (int i = 0; i < count && !archive.atEnd(); ++i) {
        const QVariant key = archive.toObject();
        setAt(key, archive.readObject());
    }
}
