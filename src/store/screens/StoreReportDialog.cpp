/*
 * Builds the form for reporting an app: its name, a list button for the kind of report, a text box
 * and the dialog's buttons. The choice is kept in m_nReportType, and confirming sends it with the
 * text through StoreFeedback, whose callback closes the dialog.
 */
#include "store/screens/StoreReportDialog.h"

#include "engine/app/MarketAppInfo.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreFeedback.h"
#include "store/screens/ScreenLook.h"
#include "store/screens/StoreComboDialog.h"

StoreReportDialog::StoreReportDialog(const std::shared_ptr<MarketManager> &market, const MarketAppInfo &app)
    : StoreDialogBase({280, 304}, plat::Bundle::text("Report"))
{
    plat::View &body = *m_dialogBody;
    const double width = body.bounds().width();
    ScreenLook::addCaption(body, {15, 5, width - 30, 30}, plat::Bundle::text("Report bad content"), 14);
    ScreenLook::addCaption(body, {15, 35, 70, 30}, plat::Bundle::text("Reported app"), 16);
    StoreLook::addLabel(body, {85, 35, width - 100, 30}, app.appName, 16, ScreenLook::text);
    ScreenLook::addCaption(body, {15, 70, 70, 30}, plat::Bundle::text("Report details"), 16);
    ScreenLook::addListButton(body, {85, 70, width - 100, 30}, "  " + plat::Bundle::text("Select report details"),
                              [this](plat::Button &combo) { doReportTypeCombo(combo); });
    const plat::TextBox *content = addTextView({15, 110, width - 30, 100});
    // The lambda copies the market pointer and the app, since the constructor only has references
    // to them and the tap comes later.
    addButtons(body.bounds().height() - 50, [=, this] {
        StoreFeedback::sendReport(m_load, *market, app, QString::number(m_nReportType), content->text(),
                                  [this] { close(); });
    });
}

void StoreReportDialog::doReportTypeCombo(plat::Button &combo)
{
    // The row is both the number sent to the market and the index into this list, so the order of
    // reportTypes() matters.
    const QStringList types = StoreFeedback::reportTypes();
    add<StoreComboDialog>(QSizeF(250, 200), plat::Bundle::text("Report details"), types,
                          [this, &combo, types](int row) {
                              m_nReportType = row;
                              ScreenLook::showChoice(combo, types[row]);
                          });
}
