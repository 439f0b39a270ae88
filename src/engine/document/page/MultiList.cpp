#include "engine/document/page/MultiList.h"

#include "engine/document/VudirERer.h"
#include "engine/document/page/OrderAtom.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/CArchiveX.h"

void MultiList::serialize(CArchiveX &archive)
{
    for (int left = archive.toCount(); left > 0; --left) {
        const std::shared_ptr<CAtom> atom = archive.readObject<CAtom>();
        if (!atom)
            continue;
        atom->setDocument(m_objDoc);
        addTail(atom);
        if (m_objDoc) {
            atom->setGDIManager(m_objDoc->getGDIManager());
            m_objDoc->putAtomToMap(atom.get());
        }
        if (m_pInformation)
            atom->setInformation(m_pInformation);
        atom->joinOrder();
    }
}

int MultiList::addToOperateMap(CAtom *atom)
{
    const int index = find(atom);
    return index >= 0 ? index : addTail(atom);
}
