#pragma once

#include <QList>
#include <QString>
#include <QStringList>

#include <memory>
#include <vector>

class AtomList;
class CAtom;

// What a form asks of a drawn table whose cells hold other widgets.
class GridCells
{
public:
    virtual ~GridCells() = default;

    // A cell with the widget that it holds, and where its lines begin.
    struct HostCell
    {
        QString atomProperVar;
        int left = 0;
        int top = 0;
        int right = 0;
        int bottom = 0;
    };

    virtual QStringList getEmbeddedAtomProperVar() const = 0; // variable names of the widgets in its cells
    virtual QList<HostCell> getHostCells() const = 0;
    virtual QList<CAtom *> embeddedAtoms() const = 0;
    virtual void setEmbeddedAtoms(std::vector<std::shared_ptr<CAtom>> atoms) = 0;
};

// The widgets of a list, each table followed by those in its cells.
AtomList withEmbedded(const AtomList &atoms);
