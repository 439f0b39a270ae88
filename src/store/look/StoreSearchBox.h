#pragma once

#include "platform/view/View.h"

namespace plat {
class TextBox;
}

// A rounded box for a keyword. Its return key and a tap beside the text begin the search.
class StoreSearchBox : public plat::View
{
public:
    StoreSearchBox(const QRectF &frame, std::function<void()> onActionForSearch);

    QString text() const;
    void setText(const QString &text);

private:
    plat::TextBox *m_searchTextFeild; // belongs to this view
};
