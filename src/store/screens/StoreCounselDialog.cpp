/*
 * Collects a title and a text and hands them to StoreFeedback when OK is tapped. The dialog passes
 * its own close along as the last argument, so sending does not close it by itself.
 */
#include "store/screens/StoreCounselDialog.h"

#include "engine/app/MarketAppInfo.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreFeedback.h"
#include "store/screens/ScreenLook.h"

StoreCounselDialog::StoreCounselDialog(const std::shared_ptr<MarketManager> &market, const MarketAppInfo &app)
    : StoreDialogBase({250, 304}, plat::Bundle::text("To Inquire"))
{
    const QSizeF body = m_dialogBody->bounds().size();
    const double width = body.width() - 30;
    ScreenLook::addCaption(*m_dialogBody, {15, 5, width, 30}, plat::Bundle::text("Inquiry to your developer/seller"),
                           14);
    plat::TextBox *title = addTextField({15, 35, width, 25});
    title->setHint(plat::Bundle::text("Enter a title"));
    const plat::TextBox *content = addTextView({15, 65, width, 140});
    // `=` copies the shared pointer and the record, because both constructor arguments are
    // references that may be gone by the time of the tap.
    addButtons(body.height() - 50, [=, this] {
        StoreFeedback::sendInquiry(m_load, *market, app, title->text(), content->text(), [this] { close(); });
    });
}
