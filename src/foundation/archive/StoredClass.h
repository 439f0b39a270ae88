#pragma once

#include <memory>
#include <type_traits>

class ISerializeX;

// What the system knows about a class whose objects stand in model files.
//
// Every such class says it in one line at its top, with its own name and its direct base (ISerializeX when it has none):
//
//     class RatingBar : public Touch
//     {
//         STORED_CLASS(RatingBar, Touch)
//     public:
//         ...
//
// and its library's list of classes names it once, with the number that files use for it:
//
//     void registerInputClasses()
//     {
//         RuntimeClasses::add<RatingBar>(724);
//         ...
//
// Then the archive makes its objects, `newOfSameClass(widget)` makes another one of the same class, and
// `isExactly<RatingBar>(widget)` tells it from its subclasses. A class without its line does not compile in the list.
struct StoredClass
{
    const char *name;
    const StoredClass *base;                  // null for ISerializeX
    std::shared_ptr<ISerializeX> (*create)(); // null for a class that only serves as a base
};

// A new object. Widgets and documents may lose their last owner during an event of their own: their class says what
// happens then, by a function letGo().
template <class T> std::shared_ptr<T> makeStored()
{
    if constexpr (requires { &T::letGo; })
        return {new T, &T::letGo};
    else
        return std::make_shared<T>();
}

template <class T> constexpr auto creatorOf() -> std::shared_ptr<ISerializeX> (*)()
{
    if constexpr (std::is_default_constructible_v<T>)
        return []() -> std::shared_ptr<ISerializeX> { return makeStored<T>(); };
    else
        return nullptr;
}

#define STORED_CLASS(Class, Base)                                                                                      \
public:                                                                                                                \
    using ClassWithLine = Class;                                                                                       \
    static const StoredClass &staticClass()                                                                            \
    {                                                                                                                  \
        static_assert(std::is_base_of_v<Base, Class> && !std::is_same_v<Base, Class>, #Base " is no base of " #Class); \
        static_assert(std::is_same_v<Base::ClassWithLine, Base>, #Base " lacks its line STORED_CLASS");                \
        static const StoredClass type{#Class, &Base::staticClass(), creatorOf<Class>()};                               \
        return type;                                                                                                   \
    }                                                                                                                  \
    const StoredClass &storedClass() const override                                                                    \
    {                                                                                                                  \
        return staticClass();                                                                                          \
    }                                                                                                                  \
                                                                                                                       \
private:

template <class T> const StoredClass &classOf()
{
    static_assert(std::is_same_v<typename T::ClassWithLine, T>, "The class lacks its line STORED_CLASS");
    return T::staticClass();
}
