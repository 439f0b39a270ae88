#pragma once

#include "engine/document/CScriptDoc.h"
#include "engine/document/FormRun.h"
#include "engine/document/page/AtomMap.h"
#include "engine/document/page/CategoryList.h"
#include "engine/document/page/OperateList.h"
#include "engine/document/page/OrderAtom.h"

#include <vector>

class AnimationManager;
class CMapStringToStringX;
class CObArray;
class CourseStudy;
class EmphasisAnimationManager;
class FormDocument;
class FormEvents;
class FormKeyboard;
class FormMembers;
class FormRecords;
class FrameAttrib;
class GDIMgr;
class Information;
class LightDMTView;
class SpeechRecognize;
class StructDataManager;
class TarnwickBank;
class TTSManager;

namespace plat {
struct Finger;
}

// One open form: what its file holds, and the state that it keeps while it is on the screen.
//
// This class reads the file and finds widgets. The jobs behind the other functions have classes of their own: FormRun
// (start and close), FormEvents, FormRecords (the record in the database), FormMembers (scripts) and FormKeyboard.
class VudirERer : public CScriptDoc
{
    STORED_CLASS(VudirERer, CScriptDoc)
public:
    using RefAtoms = FormRun::RefAtoms;

    VudirERer();
    ~VudirERer() override;

    // Reading
    // Comes before the file is read: a folder of that name takes its sounds.
    void setFileName(const QString &name);
    void serialize(CArchiveX &archive) override;
    bool isReadable() const { return m_bReadable; } // false: the file is too damaged or too new to show anything
    void onNewDocument() override;
    void initDocQueryMgr(); // once after reading
    void setInformation2DBMaster(Information *information);
    void putAtomToMap(CAtom *atom); // a page has read that widget
    void forgetAtom(CAtom *atom);   // a widget that goes leaves every list
    void forgetMergedLists();       // the lists of a page have changed: those of the whole form are made anew

    // What the file holds
    FrameAttrib *getFrameAttrib() const { return m_pFrameAttrib.get(); }
    void setFrameAttrib(std::shared_ptr<FrameAttrib> frame) { m_pFrameAttrib = std::move(frame); }
    QString getFormTitle() const;
    QString getFormName() const;
    GDIMgr *getGDIManager() const { return m_pGDITable.get(); }
    TarnwickBank *getTarnwickBank() const { return m_pTarnwickBank.get(); }
    StructDataManager *getStructDataManager() const { return m_pStructDataMgr.get(); }
    AnimationManager *animationManager() const { return m_pAnimationManager.get(); }
    EmphasisAnimationManager *emphasisManager() const { return m_pEmphasisManager.get(); }
    QString getSoundResourceDirectory() const; // "": none
    QString modelUID();                        // of this open form; goes with every database request

    // Pages and their views
    LightDMTView *createView();
    const std::vector<std::unique_ptr<LightDMTView>> &getViewList() const { return m_pViewList; }
    LightDMTView *getView(int index) const; // nullptr: no such page
    LightDMTView *getFirstView() const { return getView(0); }
    int tabStartIndex() const { return m_nTabStartIndex; } // the next page that no tab view has taken
    void setTabStartIndex(int index) { m_nTabStartIndex = index; }
    FormController *getUIViewController() const override { return m_uiviewController; }
    void setUIViewController(FormController *controller) override { m_uiviewController = controller; }
    plat::View *getUIView(int index) const override;
    void setUIView(plat::View *view, int index) override;
    void setUIViewTop(plat::View *view, int index) override;
    void setUIViewBottom(plat::View *view, int index) override;
    void setUIViewQuickLink(plat::View *view, int index) override;
    bool hitTestBegan(const QList<plat::Finger> &touches);
    bool hitTestEnded(const QList<plat::Finger> &touches);

    // Single widgets
    CAtom *getAtomByVaName(const QString &name) const; // the last one read with that variable name
    CAtom *getAtomFromName(const QString &name);       // the widget on the last page that has the name
    int getAtomScriptIndex(const QString &name) const override;
    bool makeScriptIdList() override;
    CAtom *getAtomFromScriptId(int index) const;
    int getRealIndex(int index) const; // a script's position, from 0
    CAtom *getNextOrderAtom(CAtom *atom) const;
    CAtom *getPrevOrderAtom(CAtom *atom) const;
    bool isEnableDragEvent(CAtom *atom) const; // takes dropped pictures

    // Lists of widgets: with a page those of the page, without one those of the whole form.
    OrderAtom *getOrderAtom() { return &m_pOrderAtom; }
    const AtomMap *getProperVarMap(LightDMTView *page = nullptr);
    CategoryList *getCategoryList(LightDMTView *page = nullptr);
    OperateList *getOperateList() { return &m_operateList; } // the formulas of all pages
    void createOperateList();
    const AtomList &getTabViewAtomList() const;
    const AtomList &getQuickLinkAtomList() const;
    MultiList getLoadFieldAtomList() const;
    std::vector<MultiList> searchLoadFieldArray(); // the key widgets of each record on the first page that has some
    AtomList getAllChildren() const;               // of the first page, with what its tab views and scrolls hold
    QStringList getDocLinkedItems() const override;

    // Start and close
    enum ModelStatus { Open, Closing, Closed, ClosedByHost };
    int modelStatus() const;
    void setModelStatus(int status);
    bool activityIndicator() const { return m_bActivityIndicator; } // shows the busy indicator while it works
    void setActivityIndicator(bool show) { m_bActivityIndicator = show; }
    void setRunmode();
    void setRunmodeForMediaAtom();
    void initAtomControl();
    void onLoad(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc);
    void onLoadAsync(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc);
    void loadRefAtomList(const RefAtoms &refAtomList, bool isOnlySetValue);
    bool review(); // false: a required value is missing, and an alert says so
    void clearScreen(int tabNo, bool isRefresh);
    void closeModel();
    void closeModel(const RefAtoms &returnList);

    // Events
    int processEvent(int phase, int eventId) override;
    int processEvent(int phase, int eventId, const CObArray *currentInfo);
    const CObArray *getCurrentInfo(int phase, int eventId) const;
    int onCallMsgHandler(int eventId, const CVarArrayX &args);
    CMapStringToStringX &PMVariable(); // named texts of the no-code processing
    int doProcessOrientationEvent(int orientation);
    void setParameterToInputEndEvent(const QString &text);
    void scriptSetTimer(int timerId, double milliseconds);
    void scriptKillTimer(int timerId);

    // The record. DBIO() loads or saves the record in the way that `RecordOperation` lists. -1: that has failed.
    int DBIO(bool load, int operation, CAtom *messageAtom, CAtom *ownerAtom);
    void calculateAll();
    void closeDBCursor();
    void releaseRetainedStructServices();

    // Scripts
    ScriptResult getProperty(int index, int propertyId, VariantX &value) override;
    ScriptResult getPropertyWithObjName(const QString &name, int propertyId, VariantX &value) override;
    ScriptResult setProperty(int index, int propertyId, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                        const VariantX &value) override;
    ScriptResult action(int index, int propertyId, const CVarArrayX &args, VariantX &value) override;
    ScriptResult actionWithString(const QString &name, int propertyId, const CVarArrayX &args,
                                  VariantX &value) override;

    // Focus and keyboard
    CAtom *selectedAtom() const;
    bool setSelectedAtom(CAtom *atom); // false: the key that was left has found no answer, so nobody goes on
    CAtom *selectedScrollColAtom() const;
    void setSelectedScrollColAtom(CAtom *atom);
    void showToolbar();
    void hideToolbar();
    int moveViewPostion();
    void restoreViewPostion();
    void restoreViewPositionByLumoMessenger();
    int getKeyBoardHeight() const;
    int getDeviceToolBarGapHeight() const;

    // Animations. A trigger's detail is one of `AnimationTrigger`.
    void playAnimation();
    bool isExistAnimationWithTriggerDetailType(int detail, CAtom *targetAtom) const;
    void playAnimationWithTriggerAtom(CAtom *atom, int detail);
    void playAnimationWithTriggerDetailType(int detail);
    void playEmphasisAnimationWithJustAtom(CAtom *atom);
    void playEmphasisAnimationWithTriggerAtom(CAtom *atom, int detail);
    void playEmphasisAnimationWithTriggerDetailType(int detail);
    void stopEmphasisAnimationWithJustAtom(CAtom *atom);
    void stopEmphasisAnimationWithJustAtom(CAtom *atom, bool pause);

    // Components that widgets and scripts give to the form, which drops them when it closes
    CourseStudy *courseManager() const { return m_pCourseManager.get(); }
    void courseStudySetting();
    SpeechRecognize *speechRecognize() const { return m_pSpeechRecognize.get(); }
    void setSpeechRecognize(std::shared_ptr<SpeechRecognize> recognizer);
    TTSManager *ttsManager() const { return m_pTtsManager.get(); }
    void setTtsManager(std::shared_ptr<TTSManager> manager);

    FormEvents &events() { return *m_pEvents; }
    FormRecords &records() { return *m_pRecords; }

private:
    bool beginSerialize(CArchiveX &archive);
    void endSerialize();
    void readPage(CArchiveX &archive);
    void embedInGridTables(); // widgets that stand in the cells of a drawn table
    void setRadioGroup();
    void convertProcessing();
    void serializeSoundResource(CArchiveX &archive);
    bool isBookPage() const;

    QString m_strFileName = "";
    bool m_bReadable = true;
    int m_nDocVersion = 0;
    std::shared_ptr<GDIMgr> m_pGDITable;
    std::shared_ptr<FrameAttrib> m_pFrameAttrib; // on a book page that of the book
    std::unique_ptr<TarnwickBank> m_pTarnwickBank;
    std::unique_ptr<FormDocument> m_pFormDocument;
    QStringList m_saStyleSheetFile;
    std::shared_ptr<StructDataManager> m_pStructDataMgr;
    std::shared_ptr<AnimationManager> m_pAnimationManager;
    std::shared_ptr<EmphasisAnimationManager> m_pEmphasisManager;
    QString m_strModelUID;
    FormController *m_uiviewController = nullptr;
    int m_nTabStartIndex = 1;
    bool m_bActivityIndicator = true;
    std::unique_ptr<CourseStudy> m_pCourseManager;
    std::shared_ptr<SpeechRecognize> m_pSpeechRecognize;
    std::shared_ptr<TTSManager> m_pTtsManager;

    // Widgets, which their pages own
    OrderAtom m_pOrderAtom; // all widgets, in reading order
    AtomMap m_hmAtomsToName;
    QList<CAtom *> m_poaAtomsToScrId;
    AtomMap m_properVarMap;      // of all pages; empty until somebody asks
    CategoryList m_categoryList; // of all pages; empty until somebody asks
    OperateList m_operateList;

    std::unique_ptr<FormEvents> m_pEvents;
    std::unique_ptr<FormRun> m_pRun;
    std::unique_ptr<FormRecords> m_pRecords;
    std::unique_ptr<FormMembers> m_pMembers;
    std::unique_ptr<FormKeyboard> m_pKeyboard;
    std::vector<std::unique_ptr<LightDMTView>> m_pViewList;
};
