#pragma once

#include "foundation/archive/ISerializeX.h"

#include <QVariant>

#include <concepts>

template <class T>
concept Storable = std::derived_from<T, ISerializeX>;

// A parameter that takes whatever containers hold: a text, a number, a value such as Font, a shared object, or nothing.
class AnyObject : public QVariant
{
public:
    using QVariant::QVariant;
    AnyObject() = default;
    AnyObject(std::nullptr_t) {}
    AnyObject(const QVariant &value) : QVariant(value) {}
    AnyObject(QVariant &&value) : QVariant(std::move(value)) {}

    template <Storable T>
    AnyObject(const std::shared_ptr<T> &object)
        : QVariant(object ? fromValue(std::shared_ptr<ISerializeX>(object)) : QVariant())
    {}
    template <Storable T> AnyObject(T *object) : AnyObject(shared(object)) {}
};

// The object in a value when it is of class T, else null. Plain values such as Font are looked at where they are.
template <class T> auto *objectCast(const QVariant &value)
{
    if constexpr (Storable<T>) {
        if (value.metaType() != QMetaType::fromType<std::shared_ptr<ISerializeX>>())
            return static_cast<T *>(nullptr);
        return dynamic_cast<T *>(static_cast<const std::shared_ptr<ISerializeX> *>(value.constData())->get());
    } else {
        return value.metaType() == QMetaType::fromType<T>() ? static_cast<const T *>(value.constData()) : nullptr;
    }
}

// Equal as a person sees it: numbers by their value, texts letter by letter, objects when they are the same one.
// A text never equals a number.
bool isSameObject(const QVariant &first, const QVariant &second);
