#include "store/look/StoreSearchBox.h"

#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Tap.h"
#include "store/look/StoreLook.h"

StoreSearchBox::StoreSearchBox(const QRectF &frame, std::function<void()> onActionForSearch) : View(frame)
{
    const double width = frame.width(), height = frame.height(), side = height - 10;
    setBackground(Qt::white);
    setBorder(1, StoreLook::line);
    setCorner(height / 2);
    StoreLook::addImage(*this, {width - side - 5, 5, side, side}, plat::Bundle::image("ic_store_search_blue"));

    m_searchTextFeild = add<plat::TextBox>(QRectF(10, 0, width - height - 15, height));
    m_searchTextFeild->setFont(plat::systemFont(14));
    m_searchTextFeild->setHint(plat::Bundle::text("Search"));
    m_searchTextFeild->onReturn = [this, search = std::move(onActionForSearch)] {
        m_searchTextFeild->leave();
        search();
        return true;
    };
    addGesture<plat::Tap>()->onChange = [this](plat::Gesture &) { m_searchTextFeild->onReturn(); };
}

QString StoreSearchBox::text() const
{
    return m_searchTextFeild->text();
}

void StoreSearchBox::setText(const QString &text)
{
    m_searchTextFeild->setText(text);
}
