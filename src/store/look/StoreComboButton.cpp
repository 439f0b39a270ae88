/*
 * Sets up a button that opens a popup with its texts when tapped and passes the chosen row to
 * onChoice. It does not change its own title then: whoever handles the choice calls showChoice().
 */
#include "store/look/StoreComboButton.h"

#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "store/look/DOZStoreComboPopupView.h"
#include "store/look/StoreLook.h"

StoreComboButton::StoreComboButton(const QRectF &frame, const QString &background) : Button(frame)
{
    label().setFont(plat::systemFont(12));
    setTitleColour(StoreLook::darkGrey);
    setAlign(Qt::AlignLeft | Qt::AlignVCenter);
    setInsets({4, 0, 0, 0}, {});
    setBack({plat::Bundle::image(background), 20});
    onTap = [this](plat::Button &) {
        // texts and onChoice are read and copied at the tap, so they can be set after
        // construction, and a change while a popup is open counts from the next one on. As the
        // button is the asker, its end drops a pending answer.
        DOZStoreComboPopupView::ask(*this,
                                    {.title = plat::Bundle::text("Select"),
                                     .texts = texts,
                                     .width = 200,
                                     .titleAlignment = Qt::AlignHCenter,
                                     .contentAlignment = Qt::AlignHCenter},
                                    onChoice);
    };
}
