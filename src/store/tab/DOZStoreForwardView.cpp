/*
 * Shows a form for a review, an inquiry or a report and hands what was entered to the asker's
 * sender. The type decides the title, the width and the first field: a combo for stars or for a
 * reason, or a text field for a subject. The text box and the buttons below are the same for the
 * three. OK passes the first field's value and the text to the sender, together with a callback
 * that closes the form once the message is accepted. The form is tied to its asker: when that is
 * destroyed, a running request is cancelled.
 */
#include "store/tab/DOZStoreForwardView.h"

#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "store/look/DOZStoreComboPopupView.h"
#include "store/look/StoreComboButton.h"
#include "store/look/StoreFeedback.h"

namespace {

// The titles are keys for the text bundle. The page with the entries shows them too, through
// title(), so an entry and its form carry the same name.
const struct
{
    const char *title, *subTitle;
    double width; // 0: the usual one
} g_types[] = {
    // by DOZStoreForwardView::Type
    {"CreateReview", "Only the buyer can write.", 300},
    {"To Inquire", "Inquiry to your developer/seller", 0},
    {"Report", "Reporting inappropriate content", 0},
};

} // namespace

DOZStoreForwardView *DOZStoreForwardView::ask(QObject &asker, Type type, Sender doForwardServer)
{
    auto *popup = new DOZStoreForwardView(asker, type, std::move(doForwardServer));
    popup->show();
    return popup;
}

QString DOZStoreForwardView::title(Type type)
{
    return plat::Bundle::text(g_types[type].title);
}

DOZStoreForwardView::DOZStoreForwardView(QObject &asker, Type type, Sender sender)
    : DOZStorePopupView({g_types[type].width, 310}), m_pAsker(&asker), m_sender(std::move(sender))
{
    // The sender may use the asker when an answer comes, so no answer may arrive after the asker's
    // end. With `this` as the context, the connection ends when the form does.
    connect(&asker, &QObject::destroyed, this, [this] { m_load.cancel(); });
    const double width = m_dialogView->frame().width();
    setTitle(title(type));
    const QString subTitle = plat::Bundle::text(g_types[type].subTitle);
    StoreLook::addLabel(*m_dialogView, QRectF(20, m_nYPos - 5, width - 40, 30), subTitle, 14, StoreLook::blue)
        ->setFont(StoreLook::fittingFont(subTitle, 14, width - 40));
    m_nYPos += 30;

    // The first field has the same place in the three forms. A review takes just its corner, since
    // its combo has a fixed size.
    const QRectF subject(20, m_nYPos, width - 40, 30);
    if (type == Review) {
        modifyReviewView(subject.topLeft());
    } else if (type == Report) {
        modifyReportView(subject);
    } else {
        // Stays unset for a review and a report; send() tells by this whether to take the text
        // field or the combo's value.
        m_subject = StoreLook::addTextField(*m_dialogView, subject);
        m_subject->setHint(plat::Bundle::text("Title"));
        m_subject->setColour(StoreLook::darkGrey);
    }
    m_nYPos += 40;

    m_content = StoreLook::addTextView(*m_dialogView, QRectF(20, m_nYPos, width - 40, 100));
    m_content->setColour(StoreLook::darkGrey);
    m_content->setBorder(1, StoreLook::line);
    m_content->onBegin = [this] { avoidKeyboard(true); };
    m_content->onEnd = [this] { avoidKeyboard(false); };
    m_nYPos += 120;

    // The buttons stand around the middle with 10 between them: at a width of 300 they cover 75 to
    // 145 and 155 to 225.
    StoreLook::addOutlinedButton(*m_dialogView, QRectF(width / 2 - 75, m_nYPos, 70, 35), plat::Bundle::text("OK"), 13,
                                 [this] { send(); });
    StoreLook::addOutlinedButton(*m_dialogView, QRectF(width / 2 + 5, m_nYPos, 70, 35), plat::Bundle::text("Cancel"),
                                 13, [this] { remove(); });
}

void DOZStoreForwardView::modifyReviewView(QPointF at)
{
    StoreComboButton *combo = createComboButton({at, QSizeF(100, 25)}, "   " + plat::Bundle::text("StarRate"));
    combo->setInsets({}, {8, 0, 0, 0});
    combo->onTap = [this, combo](plat::Button &) {
        const QList<QImage> scores = StoreFeedback::scoreImages({.side = 14});
        // The popup's choice comes later, so its callback holds a copy of the pictures, and the
        // row picks from the same list that was shown.
        DOZStoreComboPopupView::ask(*this,
                                    {.title = plat::Bundle::text("Star Rate"),
                                     .images = scores,
                                     .width = 200,
                                     .titleAlignment = Qt::AlignHCenter,
                                     .contentAlignment = Qt::AlignHCenter},
                                    [=, this](int row) {
                                        // The value to send is kept apart from what the combo
                                        // shows: the title is emptied, and the picture of the
                                        // stars takes its place.
                                        m_strComboValue = StoreFeedback::score(row);
                                        combo->setTitle("");
                                        combo->setIcon(scores[row]);
                                    });
    };
}

void DOZStoreForwardView::modifyReportView(const QRectF &frame)
{
    StoreComboButton *combo = createComboButton(frame, "  " + plat::Bundle::text("Select report details"));
    combo->onTap = [this, combo](plat::Button &) {
        const QStringList reasons = StoreFeedback::reportTypes();
        DOZStoreComboPopupView::ask(*this,
                                    {.title = plat::Bundle::text("Report details"),
                                     .texts = reasons,
                                     .width = 230,
                                     .titleAlignment = Qt::AlignHCenter},
                                    [=, this](int row) {
                                        // What is sent is the number of the row and not its text:
                                        // the third reason gives "2". So the order of the reasons
                                        // carries meaning, and a reordered list would change what
                                        // a number says.
                                        m_strComboValue = QString::number(row);
                                        combo->setTitle("  " + reasons[row]);
                                    });
    };
}

StoreComboButton *DOZStoreForwardView::createComboButton(const QRectF &frame, const QString &title)
{
    auto *combo = m_dialogView->add<StoreComboButton>(frame, "spinner_launcher_store_round_rect_pink");
    combo->label().setFont(plat::systemFont(14));
    combo->setTitle(title);
    return combo;
}

void DOZStoreForwardView::send()
{
    plat::TextBox::leaveAll(this); // takes in a letter that is still being composed
    // The sender works with the asker, so it is called only while that exists. It gets the form's
    // own m_load, the one that is cancelled at the asker's end.
    if (m_pAsker)
        m_sender(m_load, m_subject ? m_subject->text() : m_strComboValue, m_content->text(), [this] { remove(); });
}
