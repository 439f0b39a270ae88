#pragma once

#include "engine/data/structured/IStructDataNode.h"

#include <QStringList>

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

    virtual void setValue(const VariantX &value, const QString &variable, int rowIndex); // -1: in no row
    void bindText(const QString &text, const QString &target, int rowIndex); // "NAME" or "#NAME"; "": nowhere
    void applyBrowseAtomValue();                                             // the lists that took values show them

    DBMaster *m_pDBMaster;

private:
    void setCell(CAtom &owner, const QString &itemName, const QString &text, int rowIndex);
    void setAtomValue(CAtom &atom, const QString &text, int rowIndex);

    QStringList m_targetBrowseAtomVarNameList;
};
