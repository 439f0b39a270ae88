#pragma once

class CAtom;

// Selects the list row that the widget stands in, if any. For widgets whose control keeps the touch from the row: what
// their handlers read of other columns comes from the selected row.
void selectTouchedRow(const CAtom &widget);
