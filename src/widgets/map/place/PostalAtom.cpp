/*
 * Keeps a web page for the postal search in the form and passes on the address chosen there.
 * initControl builds the page and ties its callback to completePostal, which writes the address to
 * the targets in the record and then tells the script. Script access to properties goes through
 * the table s_members.
 */
#include "widgets/map/place/PostalAtom.h"

#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/action/PostalWebView.h"
#include "widgets/map/place/PostalAtomAttrib.h"

const ScriptMember<PostalAtom> PostalAtom::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &PostalAtom::get_NoValue, &PostalAtom::set_NoValue},
    {1, MemberId::Hidden, &PostalAtom::get_GdiProperty, &PostalAtom::set_GdiProperty},
    {2, MemberId::Place, &PostalAtom::get_AtomProperty, &PostalAtom::set_AtomProperty},
    {3, MemberId::Width, &PostalAtom::get_AtomProperty, &PostalAtom::set_AtomProperty},
    {4, MemberId::Height, &PostalAtom::get_AtomProperty, &PostalAtom::set_AtomProperty},
};

void PostalAtom::initControl()
{
    // A rectangle with a negative size is turned round first: x 100 with width -50 becomes x 50
    // with width 50.
    const QRectF frame = getRectangle().getRect().normalized();
    if (plat::View *shown = control()) { // the search goes on in its new size
        shown->setFrame(frame);
        refresh();
        return;
    }
    if (auto *page = makeControl<PostalWebView>(frame))
        page->completePostal = [this](const PostalAddress &address) { completePostal(address); };
}

void PostalAtom::drawItem()
{
    Land::drawItem();
    const auto *attrib = getAttrib<LandAttrib>();
    // A record without a border colour gives a black border.
    if (plat::View *page = control(); page && attrib)
        page->setBorder(attrib->getBorderStyle() != 0, attrib->getColorBorder().value_or(Color(0, 0, 0)).getColor());
}

ScriptResult PostalAtom::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult PostalAtom::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

void PostalAtom::completePostal(const PostalAddress &address)
{
    // The address is written before the event, so a handler of SelectionEnded comes after it. The
    // event is raised even when there is no record.
    if (const auto *attrib = getAttrib<PostalAtomAttrib>())
        address.setResult(*this, attrib->targets());
    raiseEvent(WidgetEvent::SelectionEnded);
}
