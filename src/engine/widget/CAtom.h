#pragma once

#include "engine/data/DBInfo.h"
#include "engine/script/ScriptResult.h"
#include "engine/widget/Attrib.h"
#include "engine/widget/WeakPointer.h"
#include "foundation/archive/CObjectX.h"
#include "foundation/containers/CObArray.h"
#include "foundation/graphics/VxRectangle.h"
#include "foundation/graphics/VxSize.h"
#include "platform/core/Calls.h"
#include "platform/touch/Gesture.h"

#include <QPointer>
#include <QStringList>

#include <functional>
#include <memory>
#include <vector>

class AppSetting;
class AtomList;
class AtomMap;
class CategoryList;
class CDocInfo;
class CVarArrayX;
class DBMaster;
class DataList;
class FormController;
class GridCells;
class Information;
class KeyboardField;
class OperateList;
class OrderAtom;
class RadioMember;
class RowScroll;
class TabPages;
class VariantX;
class VudirERer;
class VxDataTable;
enum class SqlKind;

namespace plat {
class Controller;
class ScrollView;
} // namespace plat

// How a save or a deletion of the form's record has ended, for the database that a widget's getDBIndex() names.
enum class SaveOutcome {
    Saved,
    Failed,     // the statements that ran stay written
    RolledBack, // none of the statements stays written
};

// Every widget of a form is an atom: a place on a page, an attribute record with what its designer set, and a script
// index under which the form's script answers its events. This class draws nothing and holds no value; the widget
// classes do, through the virtual functions.
//
// This class is closed: it gets no further isX() or asX(). A new role is a pure interface in `engine/roles/`, which the
// widget derives from too and which others find by dynamic_cast. For a test by class see AtomKind.h.
//
// Most widget classes need little more than their record and one control:
//
//     void Progress::initControl() { makeControl<plat::Progress>(); }
//     void Progress::drawItem()
//     {
//         Land::drawItem();
//         if (auto *bar = control<plat::Progress>())
//             bar->setValue(...);
//     }
class CAtom : public CObjectX
{
    STORED_CLASS(CAtom, CObjectX)
public:
    static constexpr int Unbound = 2147483647; // the field index of a widget without database field

    CAtom();
    ~CAtom() override;
    void serialize(CArchiveX &archive) override;
    virtual bool copy(const CAtom *source, CopyOption copyOption);
    // The last owner has given the widget up. It leaves its form at once, and the memory after the present event, since
    // the functions that brought us here may still use it.
    static void letGo(CAtom *atom);
    bool hasLeft() const { return m_bHasLeft; }
    bool hasClosed() const { return m_bClosed || m_bHasLeft; } // the widget begins nothing any more

    // What the archive gave

    // The record, or nullptr when there is none or it is not of that class: getAttrib<InputAttrib>()
    template <class Record = Attrib> Record *getAttrib() const { return dynamic_cast<Record *>(m_pAttrib.get()); }
    const std::shared_ptr<Attrib> &sharedAttrib() const { return m_pAttrib; }
    void setAttrib(const std::shared_ptr<Attrib> &attrib); // a row copy shares its template's record

    QString getProperVar() const; // the variable name; "" without record, like the next two
    QString getRefProperVar() const;
    QString getOperate() const;
    CAtom *getProperVarAtom(const QString &name); // this widget itself when the name is its own

    int getOrder() const { return m_nOrder; }
    void setOrder(int order) { m_nOrder = order; }
    int getScriptIndex() const { return m_nScrIndex; }
    void setScriptIndex(int index) { m_nScrIndex = index; }
    int getVersion() const { return m_nVersion; }
    int getFieldIndex() const { return m_dwIndex; } // table in the high 16 bits, field in the low ones
    int getTableIndex() const { return int(unsigned(m_dwIndex) >> 16); }
    int getSqlIndex() const { return m_iSQLIndex < 10000 ? -1 : m_iSQLIndex - 10000; }
    const std::shared_ptr<CObArray> &processing() const { return m_oaProcessing; }
    void setProcessing(const std::shared_ptr<CObArray> &processing) { m_oaProcessing = processing; }

    // The form

    VudirERer *getDocument() const { return m_objDoc; }
    void setDocument(VudirERer *document);                // nullptr: the form goes and the widget stays
    AppSetting *appSetting() const;                       // of the form's app; nullptr: it has no form
    QString pathInApp(const QString &relativePath) const; // "": it leads out of the app
    DBMaster *getDBMaster() const;
    GDIMgr *getGDIManager() const;
    void setGDIManager(GDIMgr *manager);
    Information *getInformation() const { return m_pInformation; }
    void setInformation(Information *information);
    OrderAtom *getOrderAtom() const;
    void joinOrder(); // in that list
    FormController *getUIViewController() const;
    plat::Controller *screen() const; // the screen that shows the form; nullptr: none
    plat::View *screenView() const;   // for what covers the form; nullptr: no screen
    int getUIInterfaceOrientation() const;
    void setModelSize(const VxSize &size);
    void showWaitView();
    void hideWaitView();

    // The value

    virtual QString getContentString(bool includePrefix) const;
    virtual void setContentString(const QString &text, bool changeFlag); // changeFlag: by the user
    virtual QString getColumnContentString(const QString &properVar, bool includePrefix) const; // a list's present row
    virtual bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue);
    virtual QString getDisplayData() const { return m_strDisplayData; }
    void setDisplayData(const QString &text) { m_strDisplayData = text; }
    virtual QByteArray getImageData() const;
    virtual bool setExcelValue(const QList<QStringList> &rows, int currentIndex, bool isAttach); // a list's import
    virtual void showDataOnControl(const VxDataTable *table);
    virtual bool isMissingInput() const { return getContentString(true).isEmpty(); }
    virtual bool isNeverCleared() const { return false; }
    virtual QStringList getColumnVars() const { return {}; } // a list's columns that have a variable name
    virtual void checkColumnSum(const QString & /*inputVar*/, const QString & /*refVar*/) {} // an input shows the sum
    bool notClearField() const { return m_bNotClearField; } // keeps its value when the form is emptied
    void setNotClearField(bool keep) { m_bNotClearField = keep; }
    bool isRefAtom() const { return m_bIsRefAtom; } // holds a value that the opening form handed over
    void setIsRefAtom(bool isRefAtom) { m_bIsRefAtom = isRefAtom; }

    // Life

    virtual void setRunmode(); // the form starts: sets the run mode and builds the controls
    int getRunmode() const;
    virtual void initControl() {} // builds the controls inside the view, and again after a change of size
    virtual void removeControl();
    virtual bool directExecute() { return false; } // what it does by itself when the form opens
    virtual void loadEnding() {}                   // a record was loaded
    virtual void asyncLoadEnding() {}
    virtual bool saveEnding(int /*result*/) { return true; } // a record was saved; false: a part of it was not
    virtual void saveFinished(SaveOutcome /*outcome*/) {}    // it is certain how a save has ended
    virtual void setModelClosing() {}                        // the form is about to close
    void close();                                            // the form closes
    virtual void closeAtom() {}                              // ends what the widget has running
    virtual void stopQueue() {}
    virtual void stopSpeechRecognize() {}
    virtual void stopSounds() {}
    virtual void stopAllSounds() {}
    virtual bool actionAtomExecute(CAtom * /*sender*/) { return true; } // does its own job for a button or an animation
    virtual void entWineBindatom(bool /*force*/) {}                     // finds the widgets bound to this one
    virtual void prepareSerialSearch() {}
    virtual bool becomeFirstResponder() { return false; }
    virtual bool resignAtom(CAtom * /*nextAtom*/) { return false; } // gives up the keyboard

    // Drawing

    virtual void drawItem();       // brings the controls in line with record and value
    virtual void refresh();        // shows or hides the view and has it drawn anew
    virtual void refreshControl(); // after a change of record, size or row
    virtual void refreshControlHidden(bool hidden);
    bool needsRefresh(const QRectF &rect) const;
    void setBecomeFirst(bool first) { m_bBecomeFirst = first; } // drawn in front of what else is in its view

    // Touches

    virtual bool hitTestBegan(const plat::Fingers &touches);
    virtual bool hitTestEnded(const plat::Fingers &touches); // true: the touch is used up
    virtual void longPressGesture(plat::Gesture &gesture);
    virtual void onCheckTap();                           // what follows a tap on any widget: its animations
    bool isTouched(const plat::Fingers &touches) const;  // one of the touches is on the widget
    bool takesTouch(const plat::Fingers &touches) const; // a touch on a widget that is neither disabled nor hidden
    void clickEffect(const plat::Finger &touch, plat::View *view) const;
    static void clickEffect(const plat::Finger &touch, plat::View *view, int style, double radius, double zPosition);

    // Events

    // An event from its start to its end: the form's steps before it, which may cancel it, the script's handler, the
    // steps after it, and the same for the list row that the widget stands in. `action` is what the widget itself does
    // then: it runs after the handler and is left out, with the steps after it, when the handler answers below 0.
    void raiseEvent(int eventId);
    void raiseEvent(int eventId, const CVarArrayX &args, const std::function<void()> &action = {});
    // Raises events that also count while another handler of the widget runs, such as a change of its value.
    void raiseNestedEvent(int eventId);
    void raiseNestedEvent(int eventId, const CVarArrayX &args);

    virtual int processEvent(int phase, int eventId); // the steps before (0) or after (1); -1: cancelled
    virtual int onCallMsgHandler(int eventId, const CVarArrayX &args); // the handler alone, unguarded
    const CObArray *getCurrentInfo(int phase, int eventId) const;
    int getScrIndexOfGroupAtomList() const; // -1: the animation group doesn't name the widget
    bool isEventing() const { return m_bEventing; }
    void setEventing(bool eventing) { m_bEventing = eventing; }

    // Scripts. A widget class answers with readMember(), writeMember() and runAction() and its tables of members.

    virtual ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value);
    virtual ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value);
    virtual ScriptResult action(int id, const CVarArrayX &args, VariantX &value);

    // Families of members for these tables, each with the ids of MemberId.h that it serves.
    // Disabled, TextColour, Hidden, Vanish, Font
    ScriptResult get_GdiProperty(int id, const CVarArrayX &args, VariantX &value);
    virtual ScriptResult set_GdiProperty(int id, const CVarArrayX &args, const VariantX &value);
    // Place, Width, Height
    ScriptResult get_AtomProperty(int id, const CVarArrayX &args, VariantX &value);
    virtual ScriptResult set_AtomProperty(int id, const CVarArrayX &args, const VariantX &value);
    // VariableName, ReferenceVariable, FormName, Formula
    ScriptResult get_RefProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_RefProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_BaseProperty(int id, const CVarArrayX &args, VariantX &value); // Draggable
    ScriptResult set_BaseProperty(int id, const CVarArrayX &args, const VariantX &value);
    // Ignores ColumnVariable
    ScriptResult set_NULL_EX(int id, const CVarArrayX &args, const VariantX &value);
    virtual ScriptResult raw_MoveAtom(const CVarArrayX &args, VariantX &value); // Move

    int getRealIndex(int index) const;       // a script's position to ours
    int getRealReturnIndex(int index) const; // our position to a script's

    // Other widgets

    // The widget with that variable name if it is of the class, else the first of the class in the form's order.
    template <class Kind> Kind *findAtom(const QString &name) const
    {
        return dynamic_cast<Kind *>(findAtom(name, [](CAtom *atom) { return dynamic_cast<Kind *>(atom) != nullptr; }));
    }
    CAtom *findAtom(const QString &name, const std::function<bool(CAtom *)> &isKind) const;
    // The widget of that class with that reference variable; `firstAtom`: else the first of the class.
    CAtom *findRefAtomWithClass(const StoredClass &type, const QString &name, bool firstAtom, bool inAllView) const;
    // A text in double quotes without them; else the value of the widget with that name; else the text itself.
    QString getValueWithProperty(const QString &text) const;
    CAtom *getAtom(const AtomList *list, int order) const;
    const AtomList *getAtomList(const StoredClass &type, bool bAllView) const; // of that class's category
    QList<CAtom *> getAllAtomList() const;
    const AtomList *getAtomList() const; // of its page
    const AtomList *getLoadFieldAtomList() const;
    const AtomList *getAtomListInCurrentTabView() const;
    const AtomMap *getProperVarMap(bool all) const;
    CategoryList *getCategoryList(bool all) const;
    OperateList *getOperateList() const;

    // The database field

    virtual bool isLoadField() const { return false; } // part of the record's key
    virtual bool canSave() const { return false; }
    bool isDBIO() const;
    virtual QString getDBInfo(DBInfo::Kind kind) const;
    virtual int getDBIndex() const;
    SqlKind getInsertMode() const;
    void setInsertMode(SqlKind mode);
    virtual QString getFieldType(const QString &typeName) const; // "int" gives "1080"; null for an unknown type
    static QString getFieldTypeWithTypeNum(int number);          // 1080 gives "int"
    // 1: found, 0: there is none, -1: not known. As an insert mode, the answer is how the record is to be saved.
    virtual int loadRecord(int operation);
    virtual int saveOrDelete(SqlKind kind, int tableIndex);
    QString getExternalWhere(const QString &tableName) const; // picks the present record; "": cannot
    QString getExternalWhereForScroll() const;                // picks the record of its list row
    bool fillDocInfo(CDocInfo *info) const;
    void occurEvent(int kind) const; // the next requests are logged under that kind of event
    static QString getEventString(int kind);

    // Formulas and other forms

    bool makeAtomOperate(); // compiles the formula
    // Works out all formulas that use this widget, those in lists too. `param`: bits of FormulaRun::Param.
    void onRunOperate(int param = 0);
    // "A=B,C": new widgets that carry the value of A under the name B, and that of C under its own.
    std::vector<std::shared_ptr<CAtom>> collectRefAtom(const QString &references) const;
    bool callReference(const QString &modelName, const std::vector<std::shared_ptr<CAtom>> &refAtomList);

    // The place

    // Relative to the view that the widget is drawn in: left and top are 0 once it has a view of its own.
    VxRectangle getRectangle() const;
    VxRectangle getOriginalRectangle() const; // on the page, as loaded; in a list relative to the row
    const VxRectangle &getRectangleForBoundsStatus() const { return m_rc; }
    void setRectangleForBoundsStatus(const VxRectangle &rect) { m_rc = rect; }
    const VxRectangle &getOriginalRectangleForBoundsStatus() const { return m_original_rc; }
    void setOriginalRectangleForBoundsStatus(const VxRectangle &rect) { m_original_rc = rect; }
    void setAtomRectangleToScroll(const VxRectangle &rect);
    QRectF getRectInScrollView(const QRectF &rect) const;
    bool doBoundsStatus() const { return m_bDoBoundsStatus; } // moved or resized because another widget grew
    void setDoBoundsStatus(bool done) { m_bDoBoundsStatus = done; }
    const VxSize &getArc() const { return m_szArc; } // size of rounded corners

    plat::View *getAtomView() const; // holds the controls: its own view, or that of its list row
    // A view that shows this widget alone: in a list its control, for a designed widget the one in the selected row.
    plat::View *getOwnView() const;
    void setAtomView(plat::View *view);
    plat::View *getMainView() const { return m_mainView; } // the page's view
    void setMainView(plat::View *view);                    // places the widget there and makes its view
    int getViewIndex() const { return m_nViewIndex; }      // 0 the main page, else a tab page
    void setViewIndex(int index) { m_nViewIndex = index; }
    void setScreenGuard();
    void scrollDisabledModelViewControllerForIPad();

    bool isContainedAtomInView() const; // on the form's frame, not beside it
    bool isContainedAtomInTopView() const;
    bool isContainedAtomInBottomView() const;
    bool canMoveOutOfBound() const; // stands in something that scrolls
    bool isAtomTouchContainsPoint(QPointF point) const;
    int getStatusBarGap() const;
    int getMainViewHeight() const;
    int getMenuAreaBottomOriginY() const;

    // What the widget is, and what holds it

    // The widget in a role that its class may derive from too; nullptr: it has no such role.
    virtual RowScroll *asRowScroll() { return nullptr; }
    virtual DataList *asDataList() { return nullptr; }
    virtual TabPages *asTabPages() { return nullptr; }
    virtual GridCells *asGridCells() { return nullptr; }
    virtual RadioMember *asRadioMember() { return nullptr; }
    virtual KeyboardField *asKeyboardField() { return nullptr; }
    virtual bool isBindPopup() const { return false; }      // a lookup popup
    virtual bool isQuickLinkGroup() const { return false; } // a strip of quick links
    virtual bool isMediaPlayer() const { return false; }    // enters run mode again when the form shows again
    virtual bool isDropTarget() const { return false; }
    virtual bool startsHidden() const { return false; }              // an animation brings it in
    virtual plat::ScrollView *scrollView() const { return nullptr; } // the scroll view in which the widget shows others

    CAtom *getScrollAtom() const;    // the repeating list that the widget is or stands in
    RowScroll *getRowScroll() const; // the list of getScrollAtom(), for its rows and cells
    CAtom *getPatchScrollAtom(CAtom *atom) const;
    bool isScrollBinded() const; // stands in the rows of a list
    virtual bool isBindedPopup() const;
    CAtom *getAtomtoPatchOccur() const { return m_pAtomtoPatchOccur; } // the list or lookup popup that this is bound to
    void setAtomtoPatchOccur(CAtom *atom);                             // does nothing when `atom` stands in this widget
    int rowIndex() const { return m_nRowIndex; }                       // of a row copy
    void setRowIndex(int index) { m_nRowIndex = index; }
    int getScrollIndex() const { return m_dwScrollIndex; } // its column in the list, from 1
    void setScrollIndex(int index) { m_dwScrollIndex = index; }
    CAtom *getScrollViewAtom() const { return m_pAtominScrollView; }
    void setAtominScrollView(CAtom *atom) { m_pAtominScrollView = atom; }
    CAtom *getQuickLink() const;
    void setAtominQuickLink(CAtom *atom) { m_pAtominQuickLink = atom; }
    CAtom *getAtominAnimationGroup() const { return m_pAtominAnimationGroup; }
    void setAtominAnimationGroup(CAtom *atom) { m_pAtominAnimationGroup = atom; }
    CAtom *getReceiveAtom() const { return m_pReceiveAtom; } // takes the values that come back to this widget
    void setReceiveAtom(CAtom *atom) { m_pReceiveAtom = atom; }
    CAtom *getTabViewAtom() const;
    bool isOnTabView() const;

    // Books: animations and the steps of a course

    void playAnimation(int triggerDetail); // 100: after a tap, 102: after a long press
    void playEmphasisAnimation();
    void stopEmphasisAnimation(bool pause = false);
    // What follows when the job that an animation gave to the widget is done.
    void setAtomExecuteAnimation(std::function<void()> next) { m_atomExecuteAnimation = std::move(next); }
    void atomExecuteComplte();
    void autoDisableMediaAtom(const CAtom *atom); // silences all other widgets of the page
    bool courseStudyVisible(bool hidden);
    virtual bool courseStudyExecute(CAtom *sender);
    virtual bool courseStudyNext(CAtom *sender);
    bool popupAutoClose() const { return m_bPopupAutoClose; } // hides itself at the next tap
    void setPopupAutoClose(bool close) { m_bPopupAutoClose = close; }

protected:
    // A new control in the widget's place, instead of the one before. nullptr: the widget has no view, since it only
    // carries a value.
    template <class Control, class... Args> Control *makeControl(Args &&...args)
    {
        auto control = std::make_unique<Control>(std::forward<Args>(args)...);
        Control *made = control.get();
        return setControl(std::move(control)) ? made : nullptr;
    }
    template <class Control = plat::View> Control *control() const
    {
        return dynamic_cast<Control *>(m_pControl.data());
    }
    bool isControlHidden() const; // by its record, or because it stands beside the form

    VxRectangle getRectangleAtomInScroll(const CAtom *scroll) const;
    void setRectangleAtomInMenuArea();
    void setRectangleAtomInQuickLinkArea();

    VudirERer *m_objDoc = nullptr;
    std::shared_ptr<CObArray> m_oaProcessing; // the steps before and after events, by event id
    std::shared_ptr<Attrib> m_pAttrib;
    Information *m_pInformation = nullptr;
    VxRectangle m_rc;          // where it is drawn
    VxRectangle m_original_rc; // on the page
    VxSize m_szArc;
    QPointer<plat::View> m_atomView;
    QPointer<plat::View> m_mainView;
    plat::Calls m_calls; // later calls end with the widget
    bool m_Enabledrag = false;

private:
    enum class Entry { Guarded, Nested };
    void raise(Entry entry, int eventId, const CVarArrayX &args, const std::function<void()> &action);
    void raiseInRow(int eventId);

    void leaveForm();
    CAtom *getRowHost() const;
    bool setControl(std::unique_ptr<plat::View> control);
    void dropView();
    QRectF place();
    void placeAnew();

    int m_nOrder = 0;
    WeakPointer<CAtom> m_pReceiveAtom;
    int m_dwIndex = Unbound;
    int m_dwScrollIndex = 0;
    int m_iSQLIndex = 0;
    int m_nVersion = 0;
    int m_nScrIndex = 0;
    int m_nViewIndex = 0;
    QString m_strDisplayData = "";
    WeakPointer<CAtom> m_pAtomtoPatchOccur;
    WeakPointer<CAtom> m_pAtominScrollView;
    WeakPointer<CAtom> m_pAtominQuickLink;
    WeakPointer<CAtom> m_pAtominAnimationGroup;
    bool m_bEventing = false;
    int m_nRowIndex = 0;
    bool m_bInMenuArea = false; // the main view is the bottom bar, wherever a script moves the widget
    bool m_bPopupAutoClose = false;
    bool m_bBecomeFirst = false;
    bool m_bIsRefAtom = false;
    bool m_bDoBoundsStatus = false;
    bool m_bNotClearField = false;
    std::function<void()> m_atomExecuteAnimation;
    bool m_bHasLeft = false;
    bool m_bClosed = false;
    QPointer<plat::View> m_pControl; // belongs to the view that it stands in
};
