#pragma once

#include "engine/widget/Information.h"

#include <memory>

class LightDMTView;
class VudirERer;

// The way from the widgets of a form page, its data binding and its no-code processing to the page and the form.
class JobInfo : public Information
{
public:
    JobInfo();
    ~JobInfo() override;

    LightDMTView *lightDMTView() const { return m_lightDMTView; }
    void setParent(LightDMTView *page) { m_lightDMTView = page; }

    const AtomMap *getProperVarMap(bool all) const override;
    CategoryList *getCategoryList(bool all) const override;
    const AtomList *getAtomList() const override;
    const AtomList *getLoadFieldAtomList() const override;
    const AtomList *getAtomListInCurrentTabView() const override;
    bool isOnTabView() const override;
    OperateList *getOperateList() const override;
    const OrderAtom *getCheckAtomList() const override;
    int DBIO(bool load, int operation, CAtom *messageAtom, CAtom *param) override;
    int processEvent(int phase, int eventId, const CObArray *currentInfo) override;
    int processEvent(int phase, int eventId) override;
    void executeParentScriptEvent(CAtom *atom, int eventId) override;
    bool fillDocInfo(CDocInfo &info) override;
    CMapStringToStringX *pmVariable() override;
    void onButtonAction(int action) override;
    bool review() override;

private:
    VudirERer *document() const;

    LightDMTView *m_lightDMTView = nullptr;
    std::unique_ptr<CMapStringToStringX> m_noVariables; // what a context without page answers
};
