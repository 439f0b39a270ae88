#pragma once

#include "foundation/archive/StoredClass.h"

class CArchiveX;

// An object that reads itself from a model file, or writes itself.
class ISerializeX : public std::enable_shared_from_this<ISerializeX>
{
public:
    using ClassWithLine = ISerializeX;
    static const StoredClass &staticClass();

    virtual ~ISerializeX() = default;
    virtual void serialize(CArchiveX &archive) = 0;
    virtual const StoredClass &storedClass() const = 0;
    // Only engine objects (CObjectX) know their classes here; containers and documents answer false.
    virtual bool isKindOf(const StoredClass &) const { return false; }
};

// True for an object of that very class, not for one of a subclass. No object is of no class.
template <class T> bool isExactly(const ISerializeX *object)
{
    return object && &object->storedClass() == &classOf<T>();
}

// A new, empty object of the object's own class, which may be a subclass of T.
template <class T> std::shared_ptr<T> newOfSameClass(const T &object)
{
    const auto create = object.storedClass().create;
    return create ? std::dynamic_pointer_cast<T>(create()) : nullptr;
}

// A share in an object that somebody passed by a plain pointer. Null while the object is under construction.
template <class T> std::shared_ptr<T> shared(T *object)
{
    return object ? std::dynamic_pointer_cast<T>(object->weak_from_this().lock()) : nullptr;
}
