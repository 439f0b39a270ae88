#include "engine/document/page/LightDMTView.h"

#include "engine/data/DBInfo.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/JobInfo.h"
#include "engine/document/page/VxUIView.h"
#include "engine/roles/GridCells.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/CDocInfo.h"
#include "engine/widget/Events.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"

namespace {

// Widgets look into a list while others ask for it again: it stays as it is when nothing has changed.
const AtomList *renewed(AtomList &list, const QList<CAtom *> &atoms)
{
    if (list.atoms() != atoms) {
        list.removeAll();
        for (CAtom *atom : atoms)
            list.addTail(atom);
    }
    return &list;
}

// The relation fields of a repeating scroll stand before the scroll.
QList<CAtom *> withRelationFields(const AtomList &atoms)
{
    QList<CAtom *> result;
    for (CAtom *atom : atoms) {
        if (const RowScroll *scroll = atom->asRowScroll())
            result += scroll->getRelationFieldsAtoms();
        result += atom;
    }
    return result;
}

} // namespace

LightDMTView::LightDMTView(VudirERer *document)
    : m_pViewAttrib(std::make_unique<ViewAttrib>()), m_objJobInfo(std::make_unique<JobInfo>())
{
    m_objJobInfo->addRef();
    m_objJobInfo->setParent(this);
    createView(document);
}

LightDMTView::~LightDMTView()
{
    if (auto *view = dynamic_cast<VxUIView *>(m_uiview.data()))
        view->setDMTView(nullptr);
    m_objJobInfo->setParent(nullptr);
    for (CAtom *atom : m_objMultiList)
        atom->setInformation(nullptr);
    m_objMultiList.removeAll();
}

void LightDMTView::createView(VudirERer *document)
{
    m_objDoc = document;
    if (document)
        document->setInformation2DBMaster(m_objJobInfo.get());
}

void LightDMTView::serialize(CArchiveX &archive)
{
    m_pViewAttrib->serialize(archive);

    m_objMultiList.setDocument(m_objDoc);
    m_objMultiList.setInformation(m_objJobInfo.get());
    m_objMultiList.serialize(archive);
    for (CAtom *atom : m_objMultiList)
        atom->entWineBindatom(false);

    archive.toInt();
    m_nTabView = archive.toInt();
    archive.toInt();
}

void LightDMTView::createViewHelperList()
{
    m_categoryList.removeAll();
    m_operateList.removeAll();
    m_loadFields.removeAll();
    m_properVarMap.removeAll();
    m_poaOwnerAtom.clear();
    if (m_objDoc)
        m_objDoc->forgetMergedLists();
}

void LightDMTView::addAllAtomToHelperList()
{
    for (CAtom *atom : withRelationFields(getAtomsWithEmbedded()))
        addAtomToHelperList(atom);
}

void LightDMTView::addAtomToHelperList(CAtom *atom)
{
    m_categoryList.add(atom);
    m_operateList.add(atom);
    const QString name = atom->getProperVar();
    if (!name.isEmpty() && !m_loadFields.containsKey(name) && atom->isLoadField())
        m_loadFields.setAt(name, atom);
}

void LightDMTView::forgetAtom(CAtom *atom)
{
    m_objMultiList.remove(atom);
    m_categoryList.forgetAtom(atom);
    m_operateList.forgetAtom(atom);
    m_loadFields.remove(atom);
    m_properVarMap.remove(atom);
    m_loadFieldAtomList.remove(atom);
    m_tabAtomList.remove(atom);
    for (MultiList &group : m_poaOwnerAtom)
        group.remove(atom);
}

// The form

GDIMgr *LightDMTView::getGDIManager() const
{
    return m_objDoc ? m_objDoc->getGDIManager() : nullptr;
}

FormController *LightDMTView::getUIViewController() const
{
    return m_objDoc ? m_objDoc->getUIViewController() : nullptr;
}

FrameAttrib *LightDMTView::getFrameAttrib() const
{
    return m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
}

void LightDMTView::setSelectedAtom(CAtom *atom)
{
    if (m_objDoc)
        m_objDoc->setSelectedAtom(atom);
}

// Widgets

AtomList LightDMTView::getAtomsWithEmbedded() const
{
    return withEmbedded(m_objMultiList);
}

const AtomMap *LightDMTView::getProperVarMap()
{
    if (!m_properVarMap.isEmpty())
        return &m_properVarMap;
    for (CAtom *atom : withRelationFields(getAtomsWithEmbedded())) {
        const QString name = atom->getProperVar();
        if (!name.isEmpty())
            m_properVarMap.setAt(name, atom);
    }
    return &m_properVarMap;
}

const AtomList *LightDMTView::getLoadFieldAtomList()
{
    QList<CAtom *> atoms;
    for (CAtom *atom : getAtomsWithEmbedded()) {
        CAtom *host = atom->getAtomtoPatchOccur();
        if (atom->isLoadField() && !(host && host->asRowScroll()))
            atoms.append(atom);
    }
    return renewed(m_loadFieldAtomList, atoms);
}

CAtom *LightDMTView::getScrollAtom(CAtom *atom)
{
    return atom ? atom->getPatchScrollAtom(atom) : nullptr;
}

const AtomList *LightDMTView::getAtomListInCurrentTabView()
{
    if (!m_objDoc)
        return nullptr;
    const int page = m_nTabView + 1; // in the form's page list
    for (CAtom *atom : m_objDoc->getTabViewAtomList()) {
        const auto *tabs = atom->asTabPages();
        if (tabs && tabs->tabGroupIndex() <= page && page < tabs->tabGroupIndex() + tabs->tabPageCount())
            return renewed(m_tabAtomList, tabs->atomListInTabView());
    }
    return nullptr;
}

bool LightDMTView::fillDocInfo(CDocInfo &info)
{
    const CAtom *atom = info.docNum().isEmpty() ? nullptr : getProperVarMap()->lookup(info.docNum());
    if (!atom)
        return false;
    const auto *field = atom->getAttrib<InputScndAttrib>();
    if (!field || !field->isTextInput() || field->getType() != InputScndAttrib::Char)
        return false;
    info.setDocNum(atom->getContentString(true));
    info.setTable(atom->getDBInfo(DBInfo::Table));
    info.setField(atom->getDBInfo(DBInfo::Field));
    return true;
}

// Views

void LightDMTView::setUIView(plat::View *view, int index)
{
    placeView(m_uiview, view, index);
}

void LightDMTView::setUIViewTop(plat::View *view, int index)
{
    placeView(m_uiViewTop, view, index);
}

void LightDMTView::setUIViewBottom(plat::View *view, int index)
{
    placeView(m_uiViewBottom, view, index);
}

void LightDMTView::placeView(QPointer<plat::View> &place, plat::View *view, int index)
{
    if (place == view)
        return;
    place = view;
    setAtomInUIView(view, index);
}

void LightDMTView::setAtomInUIView(plat::View *view, int index)
{
    if (!view)
        return;
    for (CAtom *atom : m_objMultiList) {
        if (getUIViewOfAtom(atom) != view)
            continue;
        atom->setViewIndex(index);
        atom->setMainView(view);
    }
}

plat::View *LightDMTView::getUIViewOfAtom(CAtom *atom) const
{
    if (atom->isOnTabView())
        return m_uiview;
    if (atom->getQuickLink())
        return m_uiViewQuickLink;
    if (atom->isContainedAtomInTopView())
        return m_uiViewTop;
    if (atom->isContainedAtomInBottomView())
        return m_uiViewBottom;
    return m_uiview;
}

// Touches. Repeating scrolls take their own.

bool LightDMTView::hitTestBegan(const plat::Fingers &touches)
{
    const QList<CAtom *> atoms = m_objMultiList.atoms();
    for (CAtom *atom : atoms) {
        if (!atom->getScrollAtom() && atom->hitTestBegan(touches))
            return true;
    }
    raiseTouchEvent(touches, 0);
    return false;
}

bool LightDMTView::hitTestEnded(const plat::Fingers &touches)
{
    bool taken = false;
    const QList<CAtom *> atoms = m_objMultiList.atoms();
    for (CAtom *atom : atoms) {
        if (!atom->getScrollAtom() && atom->hitTestEnded(touches))
            taken = true;
    }
    if (!taken)
        raiseTouchEvent(touches, 1);
    return taken;
}

void LightDMTView::raiseTouchEvent(const plat::Fingers &touches, int state)
{
    if (!touches.isEmpty())
        doProcessManagerTouchEvent(touches.first().at, state);
}

void LightDMTView::doProcessManagerTouchEvent(QPointF point, int state)
{
    if (m_objDoc)
        m_objDoc->onCallMsgHandler(FormEvent::PageTouched, CVarArrayX::arguments({state, point.x(), point.y()}));
}
