/*
 * Shows a table whose first row is left empty for the writing area, so review n stands in row n +
 * 1. ReviewPages supplies the reviews, is told which ones were shown, and reloads the table
 * through onChange. Submitting goes through three steps, each needed for the next: a login, a
 * check of the purchase, and sending the text with the score. Once sent, the entries are cleared.
 */
#include "store/screens/StoreAppReviewViewController.h"

#include "platform/controls/Button.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Cell.h"
#include "platform/scroll/Table.h"
#include "store/look/StoreFeedback.h"
#include "store/market/MarketManager.h"
#include "store/screens/ScreenLook.h"
#include "store/screens/StoreComboDialog.h"
#include "store/screens/StoreLoginDialog.h"

namespace {

constexpr double kWritingHeight = 170;
constexpr double kMargin = 10;

// Puts writer, day and stars on one line and the text below. rowHeight() relies on this layout:
// the text starts at 30, in size 14, with kMargin on both sides.
void addReview(plat::View &row, double width, const MarketReview &review)
{
    const QString day = review.date.left(10);
    // A long name is cut so that day and stars still fit. With a width of 320 and a day of 80, the
    // name gets at most 150; the day then starts at 165 and the stars at 250, ending at 310.
    const double dayWidth = plat::textSize(day, plat::systemFont(14)).width();
    const double writerWidth =
        qMin(plat::textSize(review.userName, plat::systemFont(14)).width(), width - dayWidth - 90);
    StoreLook::addLabel(row, {kMargin, 10, writerWidth, 20}, review.userName, 14, {56, 140, 199});
    StoreLook::addLabel(row, {writerWidth + 15, 10, dayWidth, 20}, day, 14, ScreenLook::text);
    ScreenLook::addScore(row, {writerWidth + 20 + dayWidth, 10}, review.point);
    StoreLook::addParagraph(row, {kMargin, 30}, width - 2 * kMargin, review.text, 14, ScreenLook::text);
}

} // namespace

StoreAppReviewViewController::StoreAppReviewViewController(std::shared_ptr<MarketManager> market,
                                                           const MarketAppInfo &app)
    : StoreScreen(std::move(market)), m_app(app), m_reviews(m_pMarket, app)
{}

void StoreAppReviewViewController::loadView()
{
    StoreScreen::loadView();
    makeTopMenuView(LogoLeft);
    auto *table = view()->add<plat::Table>(contentArea());
    table->setBackground(Qt::transparent);
    table->lines = true;
    table->lineInset = 0;
    table->setOwner(this);
    addWritingArea(*table);
    // Set before loading starts, so that no change is missed.
    m_reviews.onChange = [table] { table->reload(); };
    m_reviews.loadReviewData();
}

// The area lies over an empty first row and in no cell, so that its entries outlast scrolling and further pages.
void StoreAppReviewViewController::addWritingArea(plat::Table &table)
{
    const double width = table.frame().width();
    plat::View &area = *table.add(QRectF(0, 0, width, kWritingHeight));
    // Keeps the area in front of the table's cells, which are added later.
    area.setDepth(1);
    ScreenLook::addCaption(area, {20, 10, 150, 30}, plat::Bundle::text("Reviews and rating"), 16, ScreenLook::green);
    m_scoreCombo =
        ScreenLook::addListButton(area, {width - 100, 10, 90, 30}, "", [this](plat::Button &) { doOpenScoreCombo(); });
    m_reviewText = StoreLook::addTextView(area, {10, 50, width - 20, 70});
    ScreenLook::addCaption(area, {10, 130, 210, 30}, plat::Bundle::text("Only buyers review"), 16, {77, 77, 77});
    ScreenLook::addButton(area, {width - 100, 130, 90, 30}, plat::Bundle::text("Submit"), ScreenLook::Orange,
                          [this] { doSubmitReview(); });
    // Comes last, as it writes to both the score button and the text box made above.
    clearEntries();
}

// Offers the ratings as pictures, so the dialog starts without texts and gets its rows afterwards.
// Row n of scoreImages() must stand for StoreFeedback::score(n), because only the row number comes
// back.
void StoreAppReviewViewController::doOpenScoreCombo()
{
    auto *dialog =
        view()->add<StoreComboDialog>(QSizeF(150, 315), plat::Bundle::text("Rating"), QStringList(), [this](int row) {
            // Kept with the two spaces, in the form that is sent; the same string selects the
            // stars on the button, which replace its title.
            m_strScore = StoreFeedback::score(row) + "  ";
            m_scoreCombo->setTitle("");
            m_scoreCombo->setIcon(StoreLook::getScoreImage(m_strScore, ScreenLook::stars(12)));
        });
    dialog->setRowHeight(30);
    for (const QImage &image : StoreFeedback::scoreImages(ScreenLook::stars()))
        dialog->addItem(image);
}

void StoreAppReviewViewController::clearEntries()
{
    m_strScore.clear();
    m_scoreCombo->setIcon({});
    ScreenLook::showChoice(*m_scoreCombo, plat::Bundle::text("Give a rating") + "  ");
    m_reviewText->setText("");
}

void StoreAppReviewViewController::doSubmitReview()
{
    m_reviewText->leave();
    // After a login nothing is sent by itself: the entries stay, and the member taps "Submit"
    // again.
    if (!m_pMarket->isLogin()) {
        view()->add<StoreLoginDialog>(m_pMarket, [](bool success) {
            if (success)
                StoreLook::showNotice(plat::Bundle::text("Logged in"));
        });
        return;
    }
    // Copied at the tap, so that what is sent doesn't change if the member edits the entries
    // during the purchase check.
    const QString score = m_strScore, review = m_reviewText->text();
    StoreFeedback::checkPurchase(m_load, *m_pMarket, m_app, [=, this] {
        // An empty text sends nothing, even with a score. The score itself isn't tested here and
        // may be "".
        if (!review.isEmpty())
            StoreFeedback::sendReview(m_load, m_reviews, score, review, [this] { clearEntries(); });
    });
}

// Measures the text as addReview() draws it; a change of font, margin or text position there must
// be made here too. The 40 is 30 above the text and 10 below: a text 34 high gives a row of 74.
double StoreAppReviewViewController::rowHeight(plat::Table &table, int row)
{
    if (row == 0)
        return kWritingHeight;
    const QSizeF room(table.frame().width() - 2 * kMargin, 0);
    return plat::textSize(m_reviews.reviews().value(row - 1).text, plat::systemFont(14), room).height() + 40;
}

plat::Cell *StoreAppReviewViewController::cell(plat::Table &table, int row)
{
    auto *cell = new plat::Cell;
    // Row 0 stays blank under the writing area. From row 1 on, the review's index is one less than
    // the row, for the data as well as for the report to m_reviews.
    if (row > 0) {
        addReview(*cell->content, table.frame().width(), m_reviews.reviews().value(row - 1));
        m_reviews.reviewShown(row - 1);
    }
    return cell;
}
