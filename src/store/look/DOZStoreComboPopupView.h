#pragma once

#include "platform/scroll/TableOwner.h"
#include "store/look/DOZStorePopupView.h"

#include <QImage>
#include <QStringList>

// A popup with rows of text or pictures. It tells which one was chosen, and closes.
class DOZStoreComboPopupView : public DOZStorePopupView, private plat::TableOwner
{
public:
    struct Choices
    {
        QString title{};
        QStringList texts{};
        QList<QImage> images{}; // in place of texts
        double width = 0;       // 0: the usual one
        Qt::Alignment titleAlignment = Qt::AlignLeft, contentAlignment = Qt::AlignLeft;
        bool hasArrows = false;
    };
    using Answer = std::function<void(int row)>;

    // Shows a popup. The answer is dropped when the asker has gone meanwhile.
    static DOZStoreComboPopupView *ask(QObject &asker, const Choices &choices, Answer selectedComboPopupRow);

private:
    DOZStoreComboPopupView(QObject &asker, const Choices &choices, Answer answer);
    void modifyLayout(plat::Table &table);
    static double getTableRowHeight();

    int rowCount(plat::Table &) override;
    double rowHeight(plat::Table &, int) override { return getTableRowHeight(); }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;

    Choices m_choices;
    QPointer<QObject> m_pAsker;
    Answer m_answer;
};
