#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <QUrl>

namespace plat {
class WebView;
}

// A full screen with the web pages of one payment. It takes one outcome, and only from a page that may tell it.
class PaymentPage : public plat::Controller, public plat::BackKeyTaker
{
public:
    void start(const QString &address); // call it once the screen is presented
    bool isPrivate() const override { return true; }

protected:
    virtual bool mayOpen(const QString &address) = 0; // what it starts has to wait for `m_calls`
    virtual bool isResult(const QString & /*address*/) const { return false; } // comes as a message without name
    virtual void takeMessage(const QString &name, const QVariant &body) = 0;
    virtual void showNoPage(const QString &reason) = 0; // the first page does not come
    virtual void pageBegan() {}
    virtual void pageEnded(bool /*isLoaded*/) {}

    plat::WebView *addPage(double top); // down to the lower edge; nullptr: this device shows no pages
    bool load(const QUrl &address);     // false: it is no web address
    [[nodiscard]] bool finish();        // stops listening; false: there has been an outcome already

    QPointer<plat::WebView> m_pPage; // belongs to the view
    plat::Calls m_calls;

private:
    QUrl m_first; // page, with which the payment began
    bool m_bHasPage = false;
    bool m_bFinished = false;
};
