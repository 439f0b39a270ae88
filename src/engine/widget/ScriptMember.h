#pragma once

#include "engine/script/ScriptResult.h"

#include <cstddef>

class CVarArrayX;
class VariantX;

// A property that scripts reach by the class's own short number or by the id that is the same in all classes.
// The functions always get the id.
template <class T> struct ScriptMember
{
    int shortNumber;
    int id;
    ScriptResult (T::*read)(int id, const CVarArrayX &args, VariantX &value);        // nullptr: cannot be read
    ScriptResult (T::*write)(int id, const CVarArrayX &args, const VariantX &value); // nullptr: cannot be written
};

// A method that scripts call, numbered like a property. An id of -1: it has a short number only.
template <class T> struct ScriptAction
{
    using Run = ScriptResult (T::*)(int id, const CVarArrayX &args, VariantX &value);
    using RunAlone = ScriptResult (T::*)(const CVarArrayX &args, VariantX &value);

    constexpr ScriptAction(int number, int everywhere, Run function)
        : shortNumber(number), id(everywhere), run(function)
    {}
    constexpr ScriptAction(int number, int everywhere, RunAlone function)
        : shortNumber(number), id(everywhere), runAlone(function)
    {}

    int shortNumber;
    int id;
    Run run = nullptr;
    RunAlone runAlone = nullptr;
};

template <class Row, std::size_t N> const Row *findMember(const Row (&rows)[N], int id)
{
    if (id < 0)
        return nullptr;
    for (const Row &row : rows) {
        if (row.id == id || row.shortNumber == id)
            return &row;
    }
    return nullptr;
}

// The table stands above the calls in the source file, so that its size is known there.
template <class Object, class T, std::size_t N>
ScriptResult readMember(Object &object, const ScriptMember<T> (&members)[N], int id, const CVarArrayX &args,
                        VariantX &value)
{
    const ScriptMember<T> *member = findMember(members, id);
    return member && member->read ? (object.*member->read)(member->id, args, value) : ScriptResult::NotServed;
}

template <class Object, class T, std::size_t N>
ScriptResult writeMember(Object &object, const ScriptMember<T> (&members)[N], int id, const CVarArrayX &args,
                         const VariantX &value)
{
    const ScriptMember<T> *member = findMember(members, id);
    return member && member->write ? (object.*member->write)(member->id, args, value) : ScriptResult::NotServed;
}

// A number that names no method is read as a property, so that properties with arguments can be called.
template <class Object, class T, std::size_t N>
ScriptResult runAction(Object &object, const ScriptAction<T> (&actions)[N], int id, const CVarArrayX &args,
                       VariantX &value)
{
    const ScriptAction<T> *action = findMember(actions, id);
    if (!action)
        return object.getProperty(id, args, value);
    return action->run ? (object.*action->run)(action->id, args, value) : (object.*action->runAlone)(args, value);
}
