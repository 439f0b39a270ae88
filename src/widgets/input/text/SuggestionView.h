#pragma once

#include "platform/core/Calls.h"
#include "platform/scroll/TableOwner.h"
#include "platform/view/View.h"

#include <QStringList>

namespace plat {
class Table;
}

// A list of texts that hangs below a text box, or stands above it where the keyboard leaves no room.
class SuggestionView : public plat::View, private plat::TableOwner
{
public:
    explicit SuggestionView(const plat::View &box);
    std::function<void(const QString &text)> onChoice;
    void setTexts(const QStringList &texts);

    void layout() override;

private:
    int rowCount(plat::Table &) override { return int(m_texts.size()); }
    double rowHeight(plat::Table &, int) override;
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;
    void place();

    QPointer<const plat::View> m_pBox;
    plat::Table *m_pTable; // belongs to this view
    QStringList m_texts;
    plat::Calls m_calls;
};
