#pragma once

#include "foundation/graphics/VxRectangle.h"

#include <QHash>
#include <QList>
#include <QString>

#include <memory>
#include <vector>

class AtomList;
class Attrib;
class CAtom;
struct ScrollRow;

// The widgets that every row of a scroll repeats, one for each column. Columns count from 1, like scroll indexes.
class RowTemplate
{
public:
    using Widgets = std::vector<std::shared_ptr<CAtom>>;
    enum Order { ByOrderNumber, AsListed };

    struct Column
    {
        std::shared_ptr<CAtom> widget;  // has no control; stands in for the rows that are not on the screen
        std::shared_ptr<Attrib> record; // of all cells without one of their own
        VxRectangle rect;               // on the page
        QString prefix = "";
        QString defaultText = ""; // of a check box, or of the radio button that starts checked
        bool isInput = false;
        bool isDrawn = false;
        bool isField = false; // false: the value stands in the record, as with a progress bar
    };

    // A lookup popup is no column: the widgets that are bound to it are.
    static QList<CAtom *> makeComponentAtom(const QList<CAtom *> &atoms, Order order);

    void build(CAtom &scroll, const AtomList &designed, Order order);

    int count() const { return int(m_columns.size()); }
    const Column *at(int column) const; // nullptr: there is none
    QList<CAtom *> widgets() const;
    int columnOf(const QString &name) const { return m_names.value(name); }           // 0: none
    int valueColumnOf(const QString &name) const { return m_valueNames.value(name); } // 0: none, or a drawn widget
    bool dbConnectAtom(int column) const;                                             // a change has to be saved
    QList<int> requiredColumns() const; // the columns that no saved row may leave empty
    bool hasValue(const ScrollRow &row, int column) const;

    Widgets copyRow(CAtom &scroll) const; // with radio groups of their own
    // Lets a column's widget or a copy of it stand for the cell of that row. `values`: nullptr beyond the last row.
    void bind(CAtom &widget, int row, const ScrollRow *values) const;

private:
    void addColumn(CAtom &widget);

    Widgets m_copies; // of the designed widgets, with the popups
    std::vector<Column> m_columns;
    QHash<QString, int> m_names;
    QHash<QString, int> m_valueNames;
};
