#pragma once

#include "foundation/containers/AnyObject.h"

#include <QVariantList>

#include <list>
#include <unordered_map>

// Objects of any kind under text or number keys, in the order in which the keys came.
class CMapX : public ISerializeX
{
    STORED_CLASS(CMapX, ISerializeX)
public:
    CMapX() = default;
    CMapX(const CMapX &other);
    CMapX &operator=(const CMapX &other);

    void serialize(CArchiveX &archive) override; // typed keys and values; the only container that also writes itself

    int getCount() const { return int(m_entries.size()); }
    bool isEmpty() const { return m_entries.empty(); }
    void setAt(const AnyObject &key, const AnyObject &value); // without key or value nothing happens
    QVariant lookup(const AnyObject &key) const;              // empty when the key is missing
    // The object under the key when it is a T.
    template <class T> auto *at(const AnyObject &key) const
    {
        const QVariant *value = find(key);
        return value ? objectCast<T>(*value) : nullptr;
    }
    bool containsKey(const AnyObject &key) const { return find(key); }
    bool update(const AnyObject &key, int wValue); // false when the key is missing
    void remove(const AnyObject &key);
    void removeAll();

    QVariantList getKeys() const;
    QVariantList getValues() const; // in the order of the keys

protected:
    const QVariant *find(const QVariant &key) const;
    void readValues(CArchiveX &archive);
    void readObjects(CArchiveX &archive);

private:
    struct KeyHash
    {
        size_t operator()(const QVariant &key) const;
    };
    struct SameKey
    {
        bool operator()(const QVariant &first, const QVariant &second) const { return isSameObject(first, second); }
    };
    using Entries = std::list<std::pair<QVariant, QVariant>>;

    Entries m_entries;
    std::unordered_map<QVariant, Entries::iterator, KeyHash, SameKey> m_index;
};
