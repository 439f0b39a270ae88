/*
 * Gathers the widgets whose names the archive gives into one floating area and passes script
 * writes on to them. serialize reads the names, and getGroupAtoms looks them up in the document
 * whenever members are needed. At the start setRunmode tells the members their group, has the
 * controller make the area, and then moves the group and its members into it. A script write to
 * Hidden or Disabled reaches the members first and then the group itself.
 */
#include "widgets/container/WebQuickLink.h"

#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/FormController.h"
#include "engine/widget/GroupFlag.h"
#include "engine/widget/MemberId.h"
#include "foundation/archive/CArchiveX.h"

const ScriptMember<WebQuickLink> WebQuickLink::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Hidden, &WebQuickLink::get_GdiProperty, &WebQuickLink::set_GroupProperty},
    {1, MemberId::Disabled, &WebQuickLink::get_GdiProperty, &WebQuickLink::set_GroupProperty},
};

QList<CAtom *> WebQuickLink::getGroupAtoms() const
{
    QList<CAtom *> members;
    for (const QString &name : m_groupAtomNameListForSerialize) {
        CAtom *atom = m_objDoc ? m_objDoc->getAtomByVaName(name) : nullptr;
        if (atom && !atom->isQuickLinkGroup()) // groups that name each other would pass a write on for ever
            members.append(atom);
    }
    return members;
}

void WebQuickLink::serialize(CArchiveX &archive)
{
    Look::serialize(archive);
    // The count comes from the archive, so atEnd() also ends the loop if the data stops before the
    // count is reached.
    for (int left = archive.toCount(); left > 0 && !archive.atEnd(); --left)
        m_groupAtomNameListForSerialize.append(archive.toStringX());
}

void WebQuickLink::setRunmode()
{
    FormController *controller = getUIViewController();
    if (!controller)
        return;
    const QList<CAtom *> members = getGroupAtoms();
    for (CAtom *atom : members)
        atom->setAtominQuickLink(this);
    // moveIntoArea asks the first view for the area, so the area has to be made before the moves.
    controller->makeQuickLinkAreaView(this);
    moveIntoArea(*this);
    for (CAtom *atom : members)
        moveIntoArea(*atom);
    drawItem();
}

// An atom stays where it is if it stands on a tab view, is bound to a scroll or has no area to go
// to.
void WebQuickLink::moveIntoArea(CAtom &atom)
{
    plat::View *area = atom.isOnTabView() ? nullptr : m_objDoc->getFirstView()->getUIViewOfAtom(&atom);
    if (!area || atom.isScrollBinded())
        return;
    std::vector<std::unique_ptr<plat::View>> pages; // a container builds its pages only once
    // Each turn takes the front page, so the vector keeps their order: pages A, B, C are taken out
    // and inserted into the new view as A, B, C. They must be out before setMainView replaces the
    // view that holds them.
    while (atom.asTabPages() && atom.getAtomView() && !atom.getAtomView()->views().empty())
        pages.push_back(atom.getAtomView()->views().front()->take());
    atom.setMainView(area);
    for (auto &page : pages)
        atom.getAtomView()->insert(page.release());
    const OrderAtom &order = *m_objDoc->getOrderAtom();
    // With the group at position 5, a member at 2 gets its controls again here, while one at 7
    // does not. For the group itself both positions are equal, so nothing is made.
    if (order.find(&atom) < order.find(this)) // the widget has started, and its controls went with the former view
        atom.initControl();
}

void WebQuickLink::drawItem()
{
    refresh();
    // A hidden group hides its members at each draw, but a visible one leaves them as they are, so
    // a member can be hidden on its own.
    if (!m_pAttrib || !m_pAttrib->isHidden())
        return;
    for (CAtom *atom : getGroupAtoms())
        atom->refreshControlHidden(true);
}

void WebQuickLink::refresh()
{
    if (m_atomView)
        m_atomView->setHidden(true);
}

ScriptResult WebQuickLink::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult WebQuickLink::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult WebQuickLink::set_GroupProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    // The script gets the result of the group's own write, which comes last.
    for (CAtom *atom : getGroupAtoms())
        setGroupFlag(*atom, id, args, value);
    return set_GdiProperty(id, args, value);
}
