#pragma once

#include "engine/roles/GridCells.h"
#include "engine/widget/bases/Land.h"

// A drawn table. It owns the widgets in its cells, starts them, and draws its lines over them.
class GridTableAtom : public Land, public GridCells
{
    STORED_CLASS(GridTableAtom, Land)
public:
    void setRunmode() override;
    void initControl() override;
    void refresh() override;
    GridCells *asGridCells() override { return this; }

    QStringList getEmbeddedAtomProperVar() const override;
    QList<HostCell> getHostCells() const override;
    QList<CAtom *> embeddedAtoms() const override;
    void setEmbeddedAtoms(std::vector<std::shared_ptr<CAtom>> atoms) override { m_embeddedAtoms = std::move(atoms); }

private:
    void placeEmbeddedAtoms();

    std::vector<std::shared_ptr<CAtom>> m_embeddedAtoms;
};
