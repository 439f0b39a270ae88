#include "foundation/containers/CArrayX.h"

#include "foundation/archive/CArchiveX.h"

void CArrayX::serialize(CArchiveX &archive)
{
    readValues(archive);
}

void CArrayX::setSize(int size)
{
    m_objects.resize(qMax(size, 0));
}

void CArrayX::setAt(int index, const AnyObject &object)
{
    if (index >= 0 && index < getSize())
        m_objects[index] = object;
}

void CArrayX::setAtGrow(int index, const AnyObject &object)
{
    if (index >= getSize())
        setSize(index + 1);
    setAt(index, object);
}

int CArrayX::add(const AnyObject &object)
{
    m_objects.append(object);
    return getSize() - 1;
}

void CArrayX::addRange(const CArrayX *other)
{
    if (other)
        m_objects += QVariantList(other->m_objects);
}

void CArrayX::insertAt(int index, const AnyObject &object)
{
    if (index >= 0 && index <= getSize())
        m_objects.insert(index, object);
}

void CArrayX::removeAt(int index)
{
    if (index >= 0 && index < getSize())
        m_objects.removeAt(index);
}

int CArrayX::indexOf(const AnyObject &object) const
{
    for (int i = 0; i < getSize(); ++i) {
        if (isSameObject(m_objects.at(i), object))
            return i;
    }
    return -1;
}

void CArrayX::readValues(CArchiveX &archive)
{
    const int count = archive.toCount();
    clear();
    for (int i = 0; i < count && !archive.atEnd(); ++i)
        m_objects.append(archive.toObject());
}

void CArrayX::readObjects(CArchiveX &archive)
{
    const int count = archive.toCount();
    clear();
    for (int i = 0; i < count && !archive.atEnd(); ++i)
        m_objects.append(archive.readObject());
}
