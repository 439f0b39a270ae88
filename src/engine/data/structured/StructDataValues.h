#pragma once

#include "engine/data/structured/IStructDataNode.h"

#include <QMap>

class AtomMap;
class CAtom;
class DBMaster;
class VariantX;
class VudirERer;

// Reads and writes the variables of a form for outside services. A variable is a widget, a column of a list
// ("LIST.NAME"), or a variable of the form's script.
class StructDataValues
{
public:
    explicit StructDataValues(DBMaster *master) : m_pDBMaster(master) {}
    virtual ~StructDataValues() = default;
    Q_DISABLE_COPY(StructDataValues)

protected:
    VudirERer *getDocument() const; // nullptr: no form, and no variables
    CAtom *findAtom(const QString &name) const;

    // "" for an unknown name
    QString getRequestParameterValue(const QString &name) const;
    QString getRequestParameterValue(const QString &name, int rowIndex) const;
    QString getRequestParameterGlobalValue(const QString &name) const;
    QString getRequestParameterFieldValue(const QString &name) const; // of the form's query results; "_": none has it
    int getRequestArrayCount(const IStructDataNode &node) const;      // rows of the list that the nodes inside name
    // What a designer wrote: "#NAME" stands for the value of NAME, anything else for itself.
    static bool isVariable(const QString &text) { return text.startsWith(u'#'); }
    QString resolved(const QString &text) const;

    // A variable is "NAME" or "#NAME" here. A row of -1: in no row.
    bool isInRows(const QString &variable) const; // as a column of a list or in a row scroll
    void beginRows(const IStructDataNode &node);  // lists and combo boxes that it and the nodes inside fill begin anew
    void setValue(const VariantX &value, const QString &variable, int rowIndex);
    void bindText(const QString &text, const QString &target, int rowIndex); // "": nowhere
    void applyBrowseAtomValue();                                             // the lists that took values show them

    void keepRows() { m_bKeepsRows = true; } // for services that write the same rows again and again

    DBMaster *m_pDBMaster;

private:
    void noteRows(const CAtom &list, int count);
    void setCell(CAtom &owner, const QString &itemName, const QString &text, int rowIndex);
    void setAtomValue(CAtom &atom, const QString &text, int rowIndex);
    static void emptyColumn(const CAtom &atom, int firstRow);

    // The lists and columns of row scrolls that took values, and their rows; -1: as many as before
    QMap<QString, int> m_targetBrowseAtomRows;
    bool m_bKeepsRows = false;
};
