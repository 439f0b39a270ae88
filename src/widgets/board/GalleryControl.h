#pragma once

#include "platform/scroll/ScrollView.h"

// The rows of a board as framed pictures with captions, as many side by side as fit. It scrolls where it has no room
// for all.
class GalleryControl : public plat::ScrollView, private plat::ScrollOwner
{
public:
    struct Entry
    {
        bool operator==(const Entry &) const = default;

        QString address;
        QString caption;
    };

    explicit GalleryControl(QSize pictureSize);

    std::function<void()> onLastRow; // the last row has come in sight, perhaps in the middle of a layout

    void setEntries(const QList<Entry> &entries);
    double contentHeight() const; // an empty gallery has the height of one row
    void layout() override;

private:
    QSizeF cellSize() const { return m_pictureSize + QSizeF(10, 10); }
    int columnCount() const;
    void addItem(const Entry &entry);
    void tellEnd();
    void scrolled(plat::ScrollView &) override { tellEnd(); }

    QSizeF m_pictureSize;
    QList<Entry> m_entries;
    qsizetype m_nTold = 0; // how many entries there were at the last call of onLastRow; 0: the last row is out of sight
    plat::View *m_pItems;  // holds a view for each entry; belongs to this view
};
