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

// The way from a widget to its page and form. These are the answers of a context that serves nothing.
class Information
{
public:
    virtual ~Information() = default;

    // A count for its users; the owner frees the object.
    qint64 addRef() { return m_lRefCnt++; }     // answers the count before
    qint64 releaseRef() { return --m_lRefCnt; } // answers the count after
    qint64 refCnt() const { return m_lRefCnt; }
    void setRefCnt(qint64 count) { m_lRefCnt = count; }

    virtual int getScriptIndex() const { return 0; }
    virtual bool getIsAllowNull() const { return true; }

    // `all`: of the whole form, else of the page
    virtual const AtomMap *getProperVarMap(bool /*all*/) const { return nullptr; }
    virtual CategoryList *getCategoryList(bool /*all*/) const { return nullptr; }
    virtual const AtomList *getAtomList() const { return nullptr; }          // the page's widgets
    virtual const AtomList *getLoadFieldAtomList() const { return nullptr; } // those that form the record's key
    virtual const AtomList *getAtomListInCurrentTabView() const { return nullptr; }
    virtual bool isOnTabView() const { return false; }
    virtual OperateList *getOperateList() const { return nullptr; }       // the form's formulas
    virtual const OrderAtom *getCheckAtomList() const { return nullptr; } // the widgets that review() looks at

    // Loads, saves or deletes the record, as the `RecordOperation` says; -1: failed.
    virtual int DBIO(bool /*load*/, int /*operation*/, CAtom * /*messageAtom*/, CAtom * /*param*/) { return 0; }

    // Runs the steps of a `Processing::Phase`. -1 is `Processing::Cancelled`.
    virtual int processEvent(int /*phase*/, int /*eventId*/, const CObArray * /*currentInfo*/) { return -1; }
    virtual int processEvent(int /*phase*/, int /*eventId*/) { return -1; }
    virtual void executeParentScriptEvent(CAtom * /*atom*/, int /*eventId*/) {} // on its animation group

    virtual bool fillDocInfo(CDocInfo & /*info*/) { return false; }
    virtual CMapStringToStringX *pmVariable() { return nullptr; } // variables of the form's built-in steps
    virtual void onButtonAction(int /*action*/) {}                // `ActionType::New` empties the form
    virtual bool review() { return false; } // false after a message about an empty field that needs a value

private:
    qint64 m_lRefCnt = 0;
};
