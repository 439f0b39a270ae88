#pragma once

#include "engine/script/ScriptResult.h"

#include <QHash>
#include <QList>
#include <QString>

#include <functional>

class AtomMap;
class CAtom;
class CVarArrayX;
class VariantX;

// What a form, its data binding and other widgets ask of a repeating scroll. Its rows are copies of a row of template
// widgets; a column is the position of a template widget. In a row scroll a drawn one has its position too, but
// findColumn() doesn't find it.
class RowScroll
{
public:
    virtual ~RowScroll() = default;

    // The template
    virtual void initScrollRelationInfo() = 0;
    virtual QList<CAtom *> getScrollBindedAtom() const = 0;
    virtual QList<CAtom *> getRelationFieldsAtoms() const = 0;             // the widgets that are bound to fields
    virtual QList<CAtom *> getLoadFieldAtomListAtScrollBinded() const = 0; // the widgets that form the key
    virtual int findColumn(const QString &properVar) const = 0;            // -1: none

    // Rows
    virtual int builtContent() const = 0; // how many rows are built
    virtual int getRealRowCount() const = 0;
    virtual int getColumnCount() const = 0; // rows shown side by side
    virtual int scrollPageStart() const = 0;
    virtual bool isExpandScroll() const = 0; // grows with its rows
    virtual int getSelectedIndex() const = 0;
    virtual void setSelectedIndex(int row) = 0;
    virtual void showBackgroundColor() = 0;
    virtual void addScrollRow(int row) = 0;
    virtual QString getSaveFlag(int row) const = 0;
    // Rows come and go. Who waits for something keeps the row's id, which never comes again in its list.
    virtual qint64 idOfRow(int row) const = 0; // 0: there is none
    virtual int rowOfId(qint64 id) const = 0;  // -1: it has gone
    // Since they were loaded, the fields that say to which record they belong have changed.
    virtual bool hasOtherOwner() const { return false; }
    // The next record gets all rows of the present one. Answers the way back.
    virtual std::function<void()> beginNextRecord()
    {
        return [] {};
    }

    // What the stored totals of the form have from rows that were not loaded, by name. nullptr: all rows are here.
    virtual QHash<QString, double> *unseenParts() { return nullptr; }

    // Cells
    virtual QString getData(int row, const QString &properVar, bool includePrefix) const = 0;
    virtual QString getDataAtColumn(int row, int column, bool includePrefix) const = 0;
    virtual void setData(const QString &text, int row, int column, bool changeFlag) = 0;
    virtual void setContentString(const QString &text, const QString &properVar, int row) = 0;
    virtual QString getContentScrollIndex(int row) const = 0;
    virtual QString storedKey(int row, const QString &properVar) const = 0; // the user may have entered another one
    virtual QString getRelationFieldValue(CAtom *atom) const = 0;
    // The copy that shows the row, else the column's widget, which stands for that row until the next call.
    virtual CAtom *findAtom(const QString &properVar, int row) = 0;
    virtual void refreshCell(CAtom *atom) = 0;

    // Check boxes without values of their own
    virtual void addCheckBoxStatus(bool checked, int row, const QString &properVar) = 0;
    virtual bool findCheckBoxStatus(int row, const QString &properVar) const = 0;

    // Text inputs in its rows
    // The input that takes the focus next: in the next row when the list itself is given, else in the row that was
    // selected, or in the first one. With `keepSelection` a row stays selected.
    virtual CAtom *getNextRowFocusAtom(bool keepSelection, CAtom *atom) = 0;

    // Computes a widget's formula in every row, or in the row that the text names.
    virtual void content_RunOperate(CAtom *atom, const AtomMap &varMap, const QString &rowIndex, bool isDBConn) = 0;

    // Scripts: a widget of one row
    virtual bool isBindAtomAction(int propertyId) const = 0;
    virtual void bindAtomAction(const QString &properVar, int row, int propertyId, VariantX &value) = 0;
    virtual void getCellProperty(const QString &properVar, int row, int propertyId, VariantX &value) = 0;
    virtual void setCellPropertyMode() = 0;
    virtual void cellPropertyChange(const QString &properVar, int row, int propertyId, const VariantX &value) = 0;

    virtual int callMagHandler(CAtom *atom, int eventId, int parameter) = 0; // an event of the atom's row

    // Only lists with several items in a line, or with items that grow with their texts, do more here.
    virtual int getCurrentColumn() const { return 1; }
    // slot: in its line; all three count from 0
    virtual CAtom *getAtomAtRowIndex(int /*row*/, int /*slot*/, int /*column*/) { return nullptr; }
    virtual void setBoundsStatusAtomStatus(CAtom *, int /*left*/, int /*top*/, int /*width*/, int /*height*/) {}
    // isDiff: the height is what the input needs beyond the designed one
    virtual void setMaxHeight(double /*height*/, int /*row*/, int /*column*/, bool /*isDiff*/) {}
    virtual void setInputWidth(int /*row*/, double /*width*/) {}
    virtual void setFillQueryMode() {} // a query has filled its cells
    // Scripts: a widget of every row
    virtual ScriptResult setPropertyAllRow(CAtom *, int /*propertyId*/, const CVarArrayX &, const VariantX &)
    {
        return ScriptResult::Done;
    }
    virtual ScriptResult actionAllRow(CAtom *, int /*propertyId*/, const CVarArrayX &, VariantX &)
    {
        return ScriptResult::Done;
    }
};

// The widget of that name in the atom's own row, when that stands in a list which has one; else that of the form.
CAtom *atomBeside(const CAtom &atom, const QString &name);

// Selects the list row that the widget stands in, if any. For widgets whose control keeps the touch from the row: what
// their handlers read of other columns comes from the selected row.
void selectTouchedRow(const CAtom &widget);

// Of a widget in a list the one that stands for the selected row, when there is any; else the widget itself.
CAtom *atomInSelectedRow(CAtom *atom);
