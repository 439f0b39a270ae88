#pragma once

#include <QtGlobal>

class AtomList;
class AtomMap;
class CAtom;
class CategoryList;
class CDocInfo;
class CMapStringToStringX;
class CObArray;
class OperateList;
class OrderAtom;

// The way from a widget to its page and form.
class Information
{
public:
    virtual ~Information() = default;

    // A count for its users; the owner frees the object.
    qint64 addRef() { return m_lRefCnt++; }     // answers the count before
    qint64 releaseRef() { return --m_lRefCnt; } // answers the count after
    qint64 refCnt() const { return m_lRefCnt; }
    void setRefCnt(qint64 count) { m_lRefCnt = count; }

    // `all`: of the whole form, else of the page
    virtual const AtomMap *getProperVarMap(bool all) const = 0;
    virtual CategoryList *getCategoryList(bool all) const = 0;
    virtual const AtomList *getAtomList() const = 0;          // the page's widgets
    virtual const AtomList *getLoadFieldAtomList() const = 0; // the widgets that form the record's key
    virtual const AtomList *getAtomListInCurrentTabView() const = 0;
    virtual bool isOnTabView() const = 0;
    virtual OperateList *getOperateList() const = 0;       // the form's formulas
    virtual const OrderAtom *getCheckAtomList() const = 0; // the widgets that review() looks at

    // Loads, saves or deletes the record, as the `RecordOperation` says; -1: failed.
    virtual int DBIO(bool load, int operation, CAtom *messageAtom, CAtom *param) = 0;

    // Runs the steps of a `Processing::Phase`. -1 is `Processing::Cancelled`.
    virtual int processEvent(int phase, int eventId, const CObArray *currentInfo) = 0;
    virtual int processEvent(int phase, int eventId) = 0;
    virtual void executeParentScriptEvent(CAtom *atom, int eventId) = 0; // on its animation group

    virtual bool fillDocInfo(CDocInfo &info) = 0;
    virtual CMapStringToStringX *pmVariable() = 0; // variables of the form's built-in steps
    virtual void onButtonAction(int action) = 0;   // `ActionType::New` empties the form
    virtual bool review() = 0;                     // false after a message about an empty field that needs a value

private:
    qint64 m_lRefCnt = 0;
};
