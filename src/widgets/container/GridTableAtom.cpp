#include "widgets/container/GridTableAtom.h"

#include "foundation/graphics/DashStyle.h"
#include "foundation/graphics/Draw.h"
#include "widgets/container/GridTableAttrib.h"

#include <QPainter>

namespace {

// The lines of the cells. `origin` is the point of the form that lies in its corner.
class GridLines : public plat::View
{
public:
    GridLines(const QList<LoadCellInfo> &cells, QPointF origin, const QColor &background)
        : m_cells(cells), m_origin(origin), m_background(background)
    {}

    void paint(QPainter &painter) override
    {
        painter.setClipRect(bounds(), Qt::IntersectClip);
        DashStyle dashes;
        Draw::Pen pen;
        for (const LoadCellInfo &cell : m_cells) {
            for (const QList<LoadRenderJobInfo> &side : cell.sides) {
                if (side.isEmpty() || side.first().thickness <= 0)
                    continue;
                const LoadRenderJobInfo &job = side.first();
                const QPointF from = job.startPoint - m_origin;
                const QPointF to = job.endPoint - m_origin;
                pen.color = m_background; // wipes out the neighbour's line, with the dashes of the stroke before
                pen.width = job.thickness;
                Draw::drawLine(&painter, pen, from, to);
                pen.color = job.brush.getColor();
                pen.dashStyle = dashes.getPattern(job.dashStyle, job.thickness);
                pen.dashCount = dashes.getCount(job.dashStyle);
                Draw::drawLine(&painter, pen, from, to);
            }
        }
    }

private:
    const QList<LoadCellInfo> m_cells;
    QPointF m_origin;
    QColor m_background;
};

} // namespace

void GridTableAtom::setRunmode()
{
    placeEmbeddedAtoms();
    for (CAtom *atom : embeddedAtoms()) {
        if (!atom->isScrollBinded())
            atom->setRunmode();
    }
    initControl();
}

void GridTableAtom::placeEmbeddedAtoms()
{
    for (CAtom *atom : embeddedAtoms()) {
        if (atom->getMainView() == m_mainView)
            continue;
        const bool hasStarted = atom->getMainView() != nullptr; // true: a quick-link group has taken the table since
        atom->setViewIndex(0);
        atom->setAtominQuickLink(getQuickLink());
        atom->setMainView(m_mainView);
        if (hasStarted)
            atom->initControl();
    }
}

void GridTableAtom::initControl()
{
    const auto *attrib = getAttrib<GridTableAttrib>();
    if (!attrib || !m_atomView || !m_mainView)
        return;
    placeEmbeddedAtoms();
    m_atomView->takesTouches = false;
    makeControl<GridLines>(attrib->loadCellList(), getOriginalRectangle().getPoint(), m_mainView->state().background);
}

// The widgets of a hidden table wait in its own view: they may show themselves at any time, and must not be seen.
void GridTableAtom::refresh()
{
    Land::refresh();
    plat::View *page = m_atomView ? m_atomView->parentView() : nullptr;
    if (!page)
        return;
    for (const CAtom *atom : embeddedAtoms()) {
        plat::View *view = atom->isScrollBinded() ? nullptr : atom->getAtomView();
        if (!view)
            continue;
        if (m_atomView->isHidden()) {
            m_atomView->insert(view);
            continue;
        }
        const auto depth = [page](plat::View *one) {
            return int(std::ranges::find(page->views(), one) - page->views().begin());
        };
        if (depth(view) > depth(m_atomView))
            page->insert(view, depth(m_atomView));
    }
}

QStringList GridTableAtom::getEmbeddedAtomProperVar() const
{
    const auto *attrib = getAttrib<GridTableAttrib>();
    return attrib ? attrib->getEmbeddedAtomProperVar() : QStringList();
}

QList<GridCells::HostCell> GridTableAtom::getHostCells() const
{
    const auto *attrib = getAttrib<GridTableAttrib>();
    if (!attrib)
        return {};
    QList<HostCell> hosts;
    for (const LoadCellInfo &cell : attrib->loadCellList()) {
        const auto start = [&cell](LoadCellInfo::Side side) { return cell.sides[side].value(0).startPoint.toPoint(); };
        if (cell.cellAtomType != 0)
            hosts.append({cell.atomProperVar, start(LoadCellInfo::Left).x(), start(LoadCellInfo::Top).y(),
                          start(LoadCellInfo::Right).x(), start(LoadCellInfo::Bottom).y()});
    }
    return hosts;
}

QList<CAtom *> GridTableAtom::embeddedAtoms() const
{
    QList<CAtom *> atoms;
    for (const auto &atom : m_embeddedAtoms)
        atoms.append(atom.get());
    return atoms;
}
