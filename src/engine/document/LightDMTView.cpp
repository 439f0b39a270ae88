/*
 * Gives the view of a form its full set of calls, for widgets, touches, records and storage, each
 * of which hands its own name to notBuilt. Nothing is stored between calls, so a setter has no
 * effect on what a getter returns. Results are empty: null, 0, false or a list made by its default
 * constructor.
 */
#include "engine/document/LightDMTView.h"

#include "platform/NotBuilt.h"

// The document pointer is not kept, so no method here can reach the document through it.
LightDMTView::LightDMTView(VudirERer *)
{
}

LightDMTView::~LightDMTView()
{
}

// Takes nothing from the archive, so the reading position stays where it was for whatever is read
// next.
void LightDMTView::serialize(CArchiveX &)
{
    notBuilt("LightDMTView::serialize");
}

void LightDMTView::createViewHelperList()
{
    notBuilt("LightDMTView::createViewHelperList");
}

void LightDMTView::addAllAtomToHelperList()
{
    notBuilt("LightDMTView::addAllAtomToHelperList");
}

void LightDMTView::forgetAtom(CAtom *)
{
    notBuilt("LightDMTView::forgetAtom");
}

// Null, as with the other getters here that return a pointer; a caller has to test before it
// follows one.
OrderAtom *LightDMTView::getOrderAtom() const
{
    notBuilt("LightDMTView::getOrderAtom");
    return {};
}

GDIMgr *LightDMTView::getGDIManager() const
{
    notBuilt("LightDMTView::getGDIManager");
    return {};
}

FormController *LightDMTView::getUIViewController() const
{
    notBuilt("LightDMTView::getUIViewController");
    return {};
}

// Null here means no frame at all, which differs from a default FrameAttrib with its own bar
// heights.
FrameAttrib *LightDMTView::getFrameAttrib() const
{
    notBuilt("LightDMTView::getFrameAttrib");
    return {};
}

void LightDMTView::setSelectedAtom(CAtom *)
{
    notBuilt("LightDMTView::setSelectedAtom");
}

const AtomMap *LightDMTView::getProperVarMap()
{
    notBuilt("LightDMTView::getProperVarMap");
    return {};
}

// A pointer, so the result is null, while getMultiList and searchLoadField return a list by value
// that needs no null test.
const MultiList *LightDMTView::getLoadFieldAtomList()
{
    notBuilt("LightDMTView::getLoadFieldAtomList");
    return {};
}

MultiList LightDMTView::getMultiList() const
{
    notBuilt("LightDMTView::getMultiList");
    return {};
}

CAtom *LightDMTView::getScrollAtom(CAtom *)
{
    notBuilt("LightDMTView::getScrollAtom");
    return {};
}

const AtomList *LightDMTView::getAtomListInCurrentTabView()
{
    notBuilt("LightDMTView::getAtomListInCurrentTabView");
    return {};
}

// False, and the info object is left as the caller filled it.
bool LightDMTView::fillDocInfo(CDocInfo &)
{
    notBuilt("LightDMTView::fillDocInfo");
    return {};
}

void LightDMTView::setUIView(plat::View *, int)
{
    notBuilt("LightDMTView::setUIView");
}

void LightDMTView::setUIViewTop(plat::View *, int)
{
    notBuilt("LightDMTView::setUIViewTop");
}

void LightDMTView::setUIViewBottom(plat::View *, int)
{
    notBuilt("LightDMTView::setUIViewBottom");
}

void LightDMTView::setUIViewQuickLink(plat::View *, int)
{
    notBuilt("LightDMTView::setUIViewQuickLink");
}

void LightDMTView::setAtomInUIView(plat::View *, int)
{
    notBuilt("LightDMTView::setAtomInUIView");
}

plat::View *LightDMTView::getUIViewOfAtom(CAtom *) const
{
    notBuilt("LightDMTView::getUIViewOfAtom");
    return {};
}

// False for any fingers, and so is hitTestEnded; neither looks at the list.
bool LightDMTView::hitTestBegan(const QList<plat::Finger> &)
{
    notBuilt("LightDMTView::hitTestBegan");
    return {};
}

bool LightDMTView::hitTestEnded(const QList<plat::Finger> &)
{
    notBuilt("LightDMTView::hitTestEnded");
    return {};
}

// Returns 0 for any operation, as does saveOrDelete, and leaves the setting untouched.
int LightDMTView::loadRecord(int, AppSetting *)
{
    notBuilt("LightDMTView::loadRecord");
    return {};
}

int LightDMTView::saveOrDelete(int, AppSetting *)
{
    notBuilt("LightDMTView::saveOrDelete");
    return {};
}

MultiList LightDMTView::searchLoadField()
{
    notBuilt("LightDMTView::searchLoadField");
    return {};
}

// The vector has no elements, so a loop over the records does not run, and taking its first
// element is not allowed.
std::vector<MultiList> LightDMTView::searchLoadFieldArray()
{
    notBuilt("LightDMTView::searchLoadFieldArray");
    return {};
}

void LightDMTView::emptyAtomList(const AtomList *, int, bool)
{
    notBuilt("LightDMTView::emptyAtomList");
}

void LightDMTView::addAtomToHelperList(CAtom *)
{
    notBuilt("LightDMTView::addAtomToHelperList");
}

void LightDMTView::doProcessManagerTouchEvent(QPointF, int)
{
    notBuilt("LightDMTView::doProcessManagerTouchEvent");
}

// The first parameter is a reference to the caller's pointer; it keeps its value, so a null
// pointer is still null afterwards.
void LightDMTView::placeView(plat::View *&, plat::View *, int)
{
    notBuilt("LightDMTView::placeView");
}

// The vector passed in is neither filled nor emptied; what it held before the call is still there
// when false comes back.
bool LightDMTView::seperateLoadField(std::vector<MultiList> &, bool)
{
    notBuilt("LightDMTView::seperateLoadField");
    return {};
}
