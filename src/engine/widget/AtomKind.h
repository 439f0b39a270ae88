#pragma once

#include <initializer_list>
#include <string_view>

class CAtom;

// Widget classes, for code that cannot include them since they stand in a higher library or in another family. Who can
// include the class uses dynamic_cast.
enum class AtomKind {
    AdvertiseAtom,
    BindPopup,
    Browse,
    Calendar,
    ChartAtom,
    Check,
    Combo,
    Date,
    DBGridEx,
    EBookAvatar,
    EBookMultiMediaAtomCore,
    EBookText,
    ExtensionScroll,
    Input,
    InputSpinner,
    LabelNum,
    LumoAttach,
    LumoMessenger,
    Picture,
    Radio,
    ReportBrowse,
    RoundSquare,
    Scan,
    Square,
    TabView,
};

std::string_view className(AtomKind kind); // as the class's line STORED_CLASS has it; empty: there is no such kind

// All answer false for nullptr.
bool isA(const CAtom *atom, AtomKind kind);                             // of the class or a subclass
bool isOneOf(const CAtom *atom, std::initializer_list<AtomKind> kinds); // of one of several classes
bool isExactly(const CAtom *atom, AtomKind kind);                       // of that very class
