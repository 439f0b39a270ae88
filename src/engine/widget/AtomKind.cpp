/*
 * Tells whether a widget is of a class that the caller knows only by its stored name. className
 * turns the kind into that name, and the tests compare it with the names in the widget's chain of
 * StoredClass, which runs from its own class up through base. isA walks the whole chain, isOneOf
 * asks isA for one kind after another, and isExactly looks at the first link alone.
 */
#include "engine/widget/AtomKind.h"

#include "engine/widget/CAtom.h"

#include <algorithm>

std::string_view className(AtomKind kind)
{
    // A new kind needs its own case here: without one it falls through to the empty name, and no
    // test would find the class.
    switch (kind) {
    case AtomKind::AdvertiseAtom:
        return "AdvertiseAtom";
    case AtomKind::BindPopup:
        return "BindPopup";
    case AtomKind::Browse:
        return "Browse";
    case AtomKind::Calendar:
        return "Calendar";
    case AtomKind::ChartAtom:
        return "ChartAtom";
    case AtomKind::Check:
        return "Check";
    case AtomKind::Combo:
        return "Combo";
    case AtomKind::Date:
        return "Date";
    case AtomKind::DBGridEx:
        return "DBGridEx";
    case AtomKind::EBookAvatar:
        return "EBookAvatar";
    case AtomKind::EBookMultiMediaAtomCore:
        return "EBookMultiMediaAtomCore";
    case AtomKind::EBookText:
        return "EBookText";
    case AtomKind::ExtensionScroll:
        return "ExtensionScroll";
    case AtomKind::Input:
        return "Input";
    case AtomKind::InputSpinner:
        return "InputSpinner";
    case AtomKind::LabelNum:
        return "LabelNum";
    case AtomKind::LumoAttach:
        return "LumoAttach";
    case AtomKind::LumoMessenger:
        return "LumoMessenger";
    case AtomKind::Picture:
        return "Picture";
    case AtomKind::Radio:
        return "Radio";
    case AtomKind::ReportBrowse:
        return "ReportBrowse";
    case AtomKind::RoundSquare:
        return "RoundSquare";
    case AtomKind::Scan:
        return "Scan";
    case AtomKind::Square:
        return "Square";
    case AtomKind::TabView:
        return "TabView";
    }
    return {};
}

bool isA(const CAtom *atom, AtomKind kind)
{
    const std::string_view name = className(kind);
    // A null atom gives a null start, so the loop does not run. A subclass of Picture fails at its
    // own name and matches one step or more further up.
    for (const StoredClass *type = atom ? &atom->storedClass() : nullptr; type; type = type->base) {
        if (type->name == name)
            return true;
    }
    return false;
}

bool isOneOf(const CAtom *atom, std::initializer_list<AtomKind> kinds)
{
    return std::ranges::any_of(kinds, [atom](AtomKind kind) { return isA(atom, kind); });
}

bool isExactly(const CAtom *atom, AtomKind kind)
{
    return atom && atom->storedClass().name == className(kind);
}
