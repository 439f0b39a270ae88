// How a form finds its pages and widgets, and the lists that it makes of them.

#include "engine/animation/AnimationManager.h"
#include "engine/animation/EmphasisAnimationManager.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FormKeyboard.h"
#include "engine/document/FormRun.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/GridCells.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/TabPages.h"
#include "engine/script/ScriptServer.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/bases/Touch.h"

namespace {

// The focus goes through the cells of drawn tables too.
OrderAtom focusOrder(const OrderAtom &atoms)
{
    // The list is put together anew on each call, so m_pOrderAtom stays as it is, and a change to
    // it counts from the next move of the focus on.
    OrderAtom order;
    order.addRange(withEmbedded(atoms));
    return order;
}

} // namespace

// Pages and their views

LightDMTView *VudirERer::createView()
{
    // The form owns the page. The answered pointer stays good while the list grows, since only the
    // unique_ptr moves and not the page.
    m_pViewList.push_back(std::make_unique<LightDMTView>(this));
    return m_pViewList.back().get();
}

LightDMTView *VudirERer::getView(int index) const
{
    // An index below 0 or past the last page gives nullptr; getUIView() and the setters below rely
    // on that and then do nothing.
    return index >= 0 && index < int(m_pViewList.size()) ? m_pViewList[index].get() : nullptr;
}

plat::View *VudirERer::getUIView(int index) const
{
    const LightDMTView *page = getView(index);
    return page ? page->getUIView() : nullptr;
}

void VudirERer::setUIView(plat::View *view, int index)
{
    if (LightDMTView *page = getView(index))
        page->setUIView(view, index);
}

void VudirERer::setUIViewTop(plat::View *view, int index)
{
    if (LightDMTView *page = getView(index))
        page->setUIViewTop(view, index);
}

void VudirERer::setUIViewBottom(plat::View *view, int index)
{
    if (LightDMTView *page = getView(index))
        page->setUIViewBottom(view, index);
}

void VudirERer::setUIViewQuickLink(plat::View *view, int index)
{
    if (LightDMTView *page = getView(index))
        page->setUIViewQuickLink(view);
}

bool VudirERer::hitTestBegan(const QList<plat::Finger> &touches)
{
    // The first page that answers true ends the search, so the pages behind it do not hear of
    // these touches.
    for (const auto &page : m_pViewList) {
        if (page->hitTestBegan(touches))
            return true;
    }
    return false;
}

bool VudirERer::hitTestEnded(const QList<plat::Finger> &touches)
{
    for (const auto &page : m_pViewList) {
        if (page->hitTestEnded(touches))
            return true;
    }
    return false;
}

// Single widgets

void VudirERer::putAtomToMap(CAtom *atom)
{
    const QString name = atom->getProperVar();
    if (!name.isEmpty())
        m_hmAtomsToName.setAt(name, atom);
    // This is done for a widget without a name too; the merged lists are built from the pages
    // again when they are next asked for.
    forgetMergedLists();
}

void VudirERer::forgetAtom(CAtom *atom)
{
    m_pOrderAtom.remove(atom);
    m_hmAtomsToName.remove(atom);
    // The slot is emptied and not taken out: its position is the script index, and the widgets
    // behind it must keep theirs.
    for (CAtom *&indexed : m_poaAtomsToScrId) {
        if (indexed == atom)
            indexed = nullptr;
    }
    m_properVarMap.removeAll(); // another page may have a widget of that name
    m_categoryList.forgetAtom(atom);
    m_operateList.forgetAtom(atom);
    m_pRun->forgetAtom(atom);
    m_pKeyboard->forgetAtom(atom);
    m_pAnimationManager->forgetAtom(atom);
    m_pEmphasisManager->forgetAtom(atom);
    for (const auto &page : m_pViewList)
        page->forgetAtom(atom);
}

void VudirERer::forgetMergedLists()
{
    // Being empty is the sign by which getProperVarMap() and getCategoryList() know that they must
    // build their list. m_operateList has no such sign and is left to createOperateList().
    m_properVarMap.removeAll();
    m_categoryList.removeAll();
}

CAtom *VudirERer::getAtomByVaName(const QString &name) const
{
    return m_hmAtomsToName.lookup(name);
}

CAtom *VudirERer::getAtomFromName(const QString &name)
{
    return name.isEmpty() ? nullptr : getProperVarMap()->lookup(name);
}

int VudirERer::getAtomScriptIndex(const QString &name) const
{
    // The lookup may have to fill the merged map first and so is not const; the cast lets a const
    // caller use it. An unknown or empty name gives -1.
    const CAtom *atom = const_cast<VudirERer *>(this)->getAtomFromName(name);
    return atom ? atom->getScriptIndex() : -1;
}

bool VudirERer::makeScriptIdList()
{
    m_poaAtomsToScrId.clear();
    for (CAtom *atom : withEmbedded(m_pOrderAtom)) {
        const int index = atom->getScriptIndex();
        if (index < 0)
            continue;
        // Grows the list just far enough: with an index of 4 as the first one, the size becomes 5
        // and slots 0 to 3 stay null until their widgets come. If two widgets share an index, the
        // later one keeps the slot.
        if (index >= m_poaAtomsToScrId.size())
            m_poaAtomsToScrId.resize(index + 1);
        m_poaAtomsToScrId[index] = atom;
    }
    return true;
}

CAtom *VudirERer::getAtomFromScriptId(int index) const
{
    return m_poaAtomsToScrId.value(index);
}

int VudirERer::getRealIndex(int index) const
{
    // With such a source, 3 becomes 2 and 1 becomes 0, while 0 stays 0, so 0 and 1 both lead to
    // the first place.
    return index > 0 && isEblSource() ? index - 1 : index;
}

CAtom *VudirERer::getNextOrderAtom(CAtom *atom) const
{
    return focusOrder(m_pOrderAtom).getNextAtom(atom);
}

CAtom *VudirERer::getPrevOrderAtom(CAtom *atom) const
{
    return focusOrder(m_pOrderAtom).getPrevAtom(atom);
}

bool VudirERer::isEnableDragEvent(CAtom *atom) const
{
    return atom && atom->isDropTarget();
}

// Lists of widgets

const AtomMap *VudirERer::getProperVarMap(LightDMTView *page)
{
    if (page)
        return page->getProperVarMap();
    // Built at the first request and kept until a widget is added or forgotten. When two pages use
    // the same name, the widget of the later page wins, because addRange() overwrites.
    if (m_properVarMap.isEmpty()) {
        for (const auto &view : m_pViewList)
            m_properVarMap.addRange(*view->getProperVarMap());
    }
    return &m_properVarMap;
}

CategoryList *VudirERer::getCategoryList(LightDMTView *page)
{
    if (page)
        return page->getCategoryList();
    if (m_categoryList.isEmpty()) {
        for (const auto &view : m_pViewList) {
            for (CAtom *atom : *view->getCategoryList())
                m_categoryList.add(atom);
        }
    }
    return &m_categoryList;
}

void VudirERer::createOperateList()
{
    // Without this, a second call would list each widget twice. The list is a snapshot: it must be
    // created again after pages gain widgets.
    m_operateList.removeAll();
    for (const auto &page : m_pViewList)
        m_operateList.addRange(*page->getOperateList());
}

MultiList VudirERer::getLoadFieldAtomList() const
{
    MultiList atoms;
    for (const auto &page : m_pViewList)
        atoms.addRange(*page->getLoadFieldAtomList());
    return atoms;
}

std::vector<MultiList> VudirERer::searchLoadFieldArray()
{
    // The first of these pages that has a key decides alone, even if its result is empty; the
    // pages after it are not asked.
    for (LightDMTView *page : FollowingRecords(this).pages()) {
        if (page->hasKey())
            return page->searchLoadFieldArray();
    }
    return {};
}

AtomList VudirERer::getAllChildren() const
{
    AtomList children;
    LightDMTView *page = getFirstView();
    if (!page)
        return children;
    for (CAtom *atom : *page->getAtomList()) {
        // What a container holds goes into the list before the container itself: tabs with A and B
        // give A, B, tabs. It goes one level deep, so a container inside another is listed without
        // its own content.
        QList<CAtom *> inside;
        if (const TabPages *tabs = atom->asTabPages())
            inside = tabs->atomListInTabView();
        else if (const RowScroll *scroll = atom->asRowScroll())
            inside = scroll->getScrollBindedAtom();
        for (CAtom *child : inside)
            children.addTail(child);
        children.addTail(atom);
    }
    return children;
}

QStringList VudirERer::getDocLinkedItems() const
{
    QStringList names;
    for (CAtom *atom : withEmbedded(m_pOrderAtom)) {
        // These are linked under their plain name. Other widgets give one entry for each column,
        // such as "grid.price" and "grid.count", and none at all when they have no columns.
        if (dynamic_cast<Touch *>(atom) || atom->isBindPopup()) {
            names.append(atom->getProperVar());
        } else {
            for (const QString &column : atom->getColumnVars())
                names.append(atom->getProperVar() + '.' + column);
        }
    }
    return names;
}
