#pragma once

#include "platform/scroll/Cell.h"
#include "platform/scroll/ScrollView.h"
#include "platform/scroll/TableOwner.h"

namespace plat {

// Rows below each other. Only those that show have a cell; the owner is asked for it when the row comes into view.
class Table : public ScrollView
{
public:
    explicit Table(const QRectF &frame = {}); // white until it gets another background
    ~Table() override;
    void setOwner(TableOwner *owner);
    bool lines = false;              // between the rows
    double lineInset = 16;           // where the lines begin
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
    void touchMoved(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;

private:
    struct Rows;
    void measure();
    void placeRows();
    void scrollToRow(int row, Place place, bool animated);
    Cell *fetch(int row);
    void changeHeight(int row, double by);

    std::unique_ptr<Rows> m_pRows;
};

} // namespace plat
