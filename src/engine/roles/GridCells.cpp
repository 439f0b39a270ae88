#include "engine/roles/GridCells.h"

#include "engine/document/page/AtomList.h"
#include "engine/widget/CAtom.h"

AtomList withEmbedded(const AtomList &atoms)
{
    AtomList all;
    for (CAtom *atom : atoms) {
        all.addTail(atom);
        if (const GridCells *cells = atom->asGridCells()) {
            for (CAtom *embedded : cells->embeddedAtoms())
                all.addTail(embedded);
        }
    }
    return all;
}
