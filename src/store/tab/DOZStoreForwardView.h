#pragma once

#include "store/look/DOZStorePopupView.h"
#include "store/market/PageLoad.h"

class StoreComboButton;

namespace plat {
class TextBox;
}

// Collects a review with its score, an inquiry with its title, or a report with its reason.
class DOZStoreForwardView : public DOZStorePopupView
{
public:
    enum Type { Review, Inquiry, Report };
    // The subject is the score, the title or the reason's number; "": none was chosen. `accepted` closes the popup.
    using Sender = std::function<void(PageLoad &load, const QString &subject, const QString &content,
                                      const std::function<void()> &accepted)>;

    // Shows a dialog. Nothing is sent when the asker has gone meanwhile, and no answer reaches it then.
    static DOZStoreForwardView *ask(QObject &asker, Type type, Sender doForwardServer);
    static QString title(Type type);

    void touchEnded(const plat::Fingers &) override {}

private:
    DOZStoreForwardView(QObject &asker, Type type, Sender sender);
    void modifyReviewView(QPointF at);
    void modifyReportView(const QRectF &frame);
    StoreComboButton *createComboButton(const QRectF &frame, const QString &title);
    void send();

    QPointer<QObject> m_pAsker;
    Sender m_sender;
    QString m_strComboValue;
    plat::TextBox *m_subject = nullptr; // of an inquiry; belongs to the box, as the next one does
    plat::TextBox *m_content;
    PageLoad m_load; // what is sent
};
