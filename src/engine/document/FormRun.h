#pragma once

#include "engine/document/page/AtomList.h"
#include "platform/core/Calls.h"

#include <QMap>

#include <memory>
#include <vector>

class CScriptDoc;
class VudirERer;

// How a form that was read comes to life, is emptied and reviewed, and closes.
class FormRun
{
public:
    // Widgets that carry values from one form to another by variable name
    using RefAtoms = std::vector<std::shared_ptr<CAtom>>;

    explicit FormRun(VudirERer &document);

    int modelStatus() const { return m_nModelStatus; } // VudirERer::ModelStatus
    void setModelStatus(int status) { m_nModelStatus = status; }
    const AtomList &getTabViewAtomList() const { return m_tabViewAtomList; }
    const AtomList &getQuickLinkAtomList() const { return m_quickLinkAtomList; }
    void forgetAtom(CAtom *atom);

    // Start
    void setRunmode();
    void setRunmodeForMediaAtom(); // the form is shown again
    void initAtomControl();
    void onLoad(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc);
    void onLoadAsync(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc); // the screen draws in between
    void loadRefAtomList(const RefAtoms &refAtomList, bool isOnlySetValue, bool isRefAtom = false);

    bool review();                               // false: a required value is missing, and an alert says so
    void clearScreen(int tabNo, bool isRefresh); // -1: all pages

    // Close
    void closeModel();
    void closeModel(const RefAtoms &returnList); // the opener takes over these values

private:
    using Keys = QMap<int, CAtom *>; // of each record one field, by table

    void onLoadStepOne(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc);
    void onLoadStepTow(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc);
    void initExtraInfomation();
    void loadContent(const Keys &changedKeys = {});                                    // no keys: loads the whole form
    Keys takeValues(const RefAtoms &refAtomList, bool isOnlySetValue, bool isRefAtom); // the keys that have changed
    void directExecute();
    bool isClosed() const;

    CAtom *findTarget(const CAtom &source) const;
    void showMissing(CAtom &atom);

    bool beginClose();
    void endClose();
    void tellParent(bool runsAfter);
    void dropServices();

    VudirERer &m_document;
    int m_nModelStatus = 0;
    bool m_bClosing = false; // further close calls do nothing, whatever the status
    AtomList m_tabViewAtomList;
    AtomList m_quickLinkAtomList;
    AtomList m_listNotClearAtom; // widgets with values of the opener, which the first load leaves alone
    plat::Calls m_calls;
};
