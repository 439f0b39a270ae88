#pragma once

#include "foundation/archive/ISerializeX.h"

// The table of the classes that model files name by a number. Each library fills in its own ones at the program's start.
class RuntimeClasses
{
public:
    template <class T> static void add(int id)
    {
        static_assert(std::is_default_constructible_v<T>, "The archive makes objects without parameters");
        setRuntimeClass(id, classOf<T>());
    }

    static const StoredClass *getRuntimeClass(int id); // null: no class has that number
    static int getId(const StoredClass &type);         // -1: the class has no number
    static int getCount();                             // one more than the highest number

private:
    static void setRuntimeClass(int id, const StoredClass &type);
};

// The classes of this library.
void registerFoundationClasses();
