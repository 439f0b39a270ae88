#pragma once

class CAtom;

// Tests by class for widgets whose classes this library does not know. The names are those of the class table.
bool isAtom(const CAtom *atom, const char *className);     // of that very class
bool isAtomKind(const CAtom *atom, const char *className); // of the class or a subclass
