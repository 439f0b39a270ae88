#pragma once

#include "engine/data/RecordOperation.h"
#include "engine/document/page/AtomMap.h"
#include "engine/document/page/CategoryList.h"
#include "engine/document/page/OperateList.h"
#include "engine/document/page/ViewAttrib.h"
#include "platform/view/View.h"

#include <QPointer>

#include <memory>
#include <vector>

class CArchiveX;
class CDocInfo;
class FormController;
class FrameAttrib;
class GDIMgr;
class JobInfo;
class VudirERer;

// One page of a form: its widgets, the views they stand in, and the record that they load and save together.
class LightDMTView
{
public:
    explicit LightDMTView(VudirERer *document = nullptr);
    ~LightDMTView();
    Q_DISABLE_COPY(LightDMTView)

    // Reading
    void createView(VudirERer *document);
    void serialize(CArchiveX &archive);
    void createViewHelperList();   // empties the lists that are made from the widgets
    void addAllAtomToHelperList(); // fills the lists that are made from the widgets
    void forgetAtom(CAtom *atom);  // a widget that goes leaves every list

    VudirERer *getDocument() const { return m_objDoc; }
    ViewAttrib *getViewAttrib() const { return m_pViewAttrib.get(); }
    JobInfo *getInformation() const { return m_objJobInfo.get(); }
    int getTabNo() const { return m_nTabView; } // -1: the main page; else its position in the page list less 1
    GDIMgr *getGDIManager() const;
    FormController *getUIViewController() const;
    FrameAttrib *getFrameAttrib() const;
    void setSelectedAtom(CAtom *atom);

    // Widgets
    ATypeList *getAtomList() { return &m_objMultiList; } // in file order
    AtomList getAtomsWithEmbedded() const;               // with those in the cells of grid tables
    CategoryList *getCategoryList() { return &m_categoryList; }
    OperateList *getOperateList() { return &m_operateList; }
    const AtomMap *getProperVarMap();
    const AtomList *getLoadFieldAtomList();   // outside repeating scrolls
    static CAtom *getScrollAtom(CAtom *atom); // the repeating scroll that holds the widget, or the widget itself
    const AtomList *getAtomListInCurrentTabView();
    bool fillDocInfo(CDocInfo &info);

    // The views into which the widgets go; they belong to the form's screen.
    plat::View *getUIView() const { return m_uiview; }
    plat::View *uiViewBottom() const { return m_uiViewBottom; }
    void setUiViewBottom(plat::View *view) { m_uiViewBottom = view; }
    void setUIView(plat::View *view, int index);
    void setUIViewTop(plat::View *view, int index);
    void setUIViewBottom(plat::View *view, int index);
    void setUIViewQuickLink(plat::View *view) { m_uiViewQuickLink = view; } // its group moves the widgets there
    void setAtomInUIView(plat::View *view, int index);
    plat::View *getUIViewOfAtom(CAtom *atom) const;

    // Touches that began in the page's view; false: no widget took them, and the form's script was told.
    bool hitTestBegan(const plat::Fingers &touches);
    bool hitTestEnded(const plat::Fingers &touches);

    // The record
    using enum RecordOperation::Operation;
    int loadRecord(int operation); // 0: no record in that direction, -1: nothing loaded
    void endLoading();             // the widgets show what was loaded
    // -1: failed. `savedTables`: by earlier pages, which hold a part of the same key.
    int saveOrDelete(int operation, const QList<int> &savedTables = {});
    std::vector<MultiList> searchLoadFieldArray() { return groups(); } // the key widgets of each record
    bool hasKey() { return !groups().empty(); }
    bool hasRecord(); // with a key outside lists
    enum EmptyOption { SpareReferenced = 0x1, ClearPopupInputs = 0x10, ClearLoadFields = 0x100 };
    void emptyAtomList(const AtomList *atoms, int dwOption, bool isNotClear = true); // nullptr: all of the page

private:
    void addAtomToHelperList(CAtom *atom);
    void doProcessManagerTouchEvent(QPointF point, int state);
    void raiseTouchEvent(const plat::Fingers &touches, int state);
    void placeView(QPointer<plat::View> &place, plat::View *view, int index);

    const std::vector<MultiList> &groups();
    std::vector<MultiList> seperateLoadField(bool isDelete) const;
    struct Loaded;
    static bool isKeyed(const MultiList &group, Loaded &loaded);
    static void passOver(const MultiList &group, Loaded &loaded);
    void loadOthers(int operation, Loaded &loaded);
    QList<CAtom *> dataAtoms();
    static bool isSpared(const CAtom &atom, int dwOption);

    VudirERer *m_objDoc = nullptr;
    ATypeList m_objMultiList;
    std::unique_ptr<ViewAttrib> m_pViewAttrib;
    int m_nTabView = 0;
    std::unique_ptr<JobInfo> m_objJobInfo;

    // Made from the widgets after reading
    CategoryList m_categoryList;
    OperateList m_operateList;
    AtomMap m_loadFields;
    AtomMap m_properVarMap; // as last asked for
    AtomList m_loadFieldAtomList;
    AtomList m_tabAtomList;
    std::vector<MultiList> m_poaOwnerAtom; // the key widgets of each record that the page loads and saves

    QPointer<plat::View> m_uiview;
    QPointer<plat::View> m_uiViewTop;
    QPointer<plat::View> m_uiViewBottom;
    QPointer<plat::View> m_uiViewQuickLink;
};
