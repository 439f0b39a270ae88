#pragma once

#include "foundation/containers/AnyObject.h"

#include <QVariantList>

// A growable list of objects of any kind. An empty QVariant marks a place without object.
class CArrayX : public ISerializeX
{
    STORED_CLASS(CArrayX, ISerializeX)
public:
    CArrayX() = default;
    explicit CArrayX(int size) { m_objects.reserve(qMax(size, 0)); } // empty, with room for that many

    void serialize(CArchiveX &archive) override; // typed values

    int getSize() const { return int(m_objects.size()); }
    int getCount() const { return getSize(); }
    bool isEmpty() const { return m_objects.isEmpty(); }
    void setSize(int size);
    void clear() { m_objects.clear(); }
    void removeAll() { clear(); }

    QVariant getAt(int index) const { return m_objects.value(index); } // empty outside the list
    // The object at the index when it is a T: `if (CAtom *atom = list.at<CAtom>(i))`.
    template <class T> auto *at(int index) const
    {
        return index >= 0 && index < getSize() ? objectCast<T>(m_objects.at(index)) : nullptr;
    }
    // All objects of class T in their order: `for (CAtom *atom : list.all<CAtom>())`.
    template <Storable T> std::vector<T *> all() const
    {
        std::vector<T *> found;
        for (const QVariant &object : m_objects) {
            if (T *one = objectCast<T>(object))
                found.push_back(one);
        }
        return found;
    }
    const QVariantList &nsArray() const { return m_objects; }

    void setAt(int index, const AnyObject &object); // does nothing outside the list
    void setAtGrow(int index, const AnyObject &object);
    int add(const AnyObject &object); // answers its index
    int addTail(const AnyObject &object) { return add(object); }
    void addRange(const CArrayX *other);
    void insertAt(int index, const AnyObject &object);
    void remove(int index) { removeAt(index); }
    void removeAt(int index);

    bool contains(const AnyObject &object) const { return indexOf(object) >= 0; }
    int indexOf(const AnyObject &object) const; // -1: absent
    virtual void sort() {}

protected:
    void readValues(CArchiveX &archive);
    void readObjects(CArchiveX &archive);

    QVariantList m_objects;
};
