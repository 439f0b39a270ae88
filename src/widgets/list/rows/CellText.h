#pragma once

#include <QString>

class BrowseAtom;

// The two steps from a value of the database to the text in a list's cell.
namespace CellText {

// The display value: rounded to the column's decimals, or in its display format. Sums and scripts see this one.
QString modifyDataValue(const QString &value, const BrowseAtom &column);
// A display value as it is drawn: numbers get thousands separators. What is no number keeps its letters.
QString getTextBydataType(const QString &value, const BrowseAtom &column);
bool isNumeric(const BrowseAtom &column); // the column's type says that its values are numbers

} // namespace CellText
