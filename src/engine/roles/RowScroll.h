#pragma once

#include "engine/script/ScriptResult.h"

#include <QByteArray>
#include <QList>
#include <QString>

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
    virtual void initScrollRelationInfo();
    virtual QList<CAtom *> getScrollBindedAtom() const;
    virtual QList<CAtom *> getRelationFieldsAtoms() const;             // those bound to fields
    virtual QList<CAtom *> getLoadFieldAtomListAtScrollBinded() const; // those that form the key
    virtual int findColumn(const QString &properVar) const;            // -1: none

    // Rows
    virtual int builtContent() const; // how many rows are built
    virtual int getRealRowCount() const;
    virtual int getColumnCount() const; // rows shown side by side
    virtual int getCurrentColumn() const;
    virtual int scrollPageStart() const;
    virtual bool isExpandScroll() const; // grows with its rows
    virtual int getSelectedIndex() const;
    virtual void setSelectedIndex(int row);
    virtual void showBackgroundColor();
    virtual void addScrollRow(int row);
    virtual void setFillQueryMode(); // a query has filled its cells
    virtual QString getSaveFlag(int row) const;

    // Cells
    virtual QString getData(int row, const QString &properVar, bool includePrefix) const;
    virtual QString getDataAtColumn(int row, int column, bool includePrefix) const;
    virtual void setData(const QString &text, int row, int column, bool changeFlag);
    virtual QString getContent(const QString &properVar, int row, bool includePrefix) const;
    virtual void setContentString(const QString &text, const QString &properVar, int row);
    virtual QString getContentScrollIndex(int row) const;
    virtual QString getRelationFieldValue(CAtom *atom) const;
    // The copy that shows the row, else the column's widget, which stands for that row until the next call.
    virtual CAtom *findAtom(const QString &properVar, int row);
    virtual CAtom *getAtomAtRowIndex(int row, int slot, int column); // slot: in its line; all three count from 0
    virtual void refreshCell(CAtom *atom);
    virtual void setBoundsStatusAtomStatus(CAtom *atom, int left, int top, int width, int height);

    // Picture cells; columns count from 1, and no bytes are no picture
    // A cell that holds an address, or for which a request is given, answers nothing until its picture has been fetched.
    virtual QByteArray getImageData(int row, int column, const QString &properVar, const QString &urlRequest);
    // isLoad: the row does not count as changed. False: there is no such row.
    virtual bool setImageData(const QByteArray &bytes, int row, int column, bool isLoad);
    virtual void setImageDataForScanCharType(const QByteArray &bytes, const QString &properVar,
                                             int row); // beside its text
    // A small picture, with the address of the large one.
    virtual bool setThumbnail(const QByteArray &bytes, const QString &orgURL, int row, int column, bool isLoad);
    virtual QString getImageOrgURL(int row, int column) const;
    virtual bool isStoredThumbnail(int /*row*/, int /*column*/) const { return false; } // as it was loaded
    virtual bool isImageDeleted(int /*row*/, int /*column*/) const { return false; } // else it may just not be loaded
    virtual bool isLocalDBType() const; // its rows come from a file of this device

    // Check boxes without values of their own
    virtual void addCheckBoxStatus(bool checked, int row, const QString &properVar);
    virtual bool findCheckBoxStatus(int row, const QString &properVar) const;

    // Text inputs in its rows
    // The input that takes the focus next: in the next row when the list itself is given, else in the row that was
    // selected, or in the first one. With `keepSelection` a row stays selected.
    virtual CAtom *getNextRowFocusAtom(bool keepSelection, CAtom *atom);
    virtual void setMaxHeight(double height, int row, int column,
                              bool heightDiff);        // heightDiff: beyond the designed one
    virtual void setInputWidth(int row, double width); // for panels whose items are as wide as their text

    // Computes a widget's formula in every row, or in the row that the text names.
    virtual void content_RunOperate(CAtom *atom, const AtomMap &varMap, const QString &rowIndex, bool isDBConn);

    // Scripts: a widget of every row, or of one row
    virtual ScriptResult setPropertyAllRow(CAtom *atom, int propertyId, const CVarArrayX &args, const VariantX &value);
    virtual ScriptResult actionAllRow(CAtom *atom, int propertyId, const CVarArrayX &args, VariantX &value);
    virtual bool isBindAtomAction(int propertyId) const;
    virtual void bindAtomAction(const QString &properVar, int row, int propertyId, VariantX &value);
    virtual void getCellProperty(const QString &properVar, int row, int propertyId, VariantX &value, int secondId);
    virtual void setCellPropertyMode();
    virtual void cellPropertyChange(const QString &properVar, int row, int propertyId, const VariantX &value);

    virtual int callMagHandler(CAtom *atom, int eventId, int parameter); // an event of the atom's row
};
