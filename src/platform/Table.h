#pragma once

#include "platform/Cell.h"
#include "platform/ScrollView.h"
#include "platform/TableOwner.h"

namespace plat {

class Table : public ScrollView
{
public:
    explicit Table(const QRectF &frame = {});
    ~Table() override;
    void setOwner(TableOwner *owner);
    bool lines = false;              // between the rows
    Cell *used(const QString &kind); // a cell that left the screen, or nullptr
    void reload();                   // the owner is asked again in the next layout
    void reloadRow(int row);
    void rowAdded(int row, bool animated); // the owner's data have changed before
    void rowRemoved(int row, bool animated);
    int rowCount() const;        // asks the owner
    Cell *cellAt(int row) const; // nullptr when off the screen
    QList<int> visibleRows() const;
    int rowAt(QPointF point) const; // -1: none
    enum Place { Top, Middle, Bottom };
    void showRow(int row, Place place, bool animated);

    void layout() override;
    void touchBegan(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;

private:
    struct Rows;
    std::unique_ptr<Rows> m_pRows;
};

} // namespace plat
