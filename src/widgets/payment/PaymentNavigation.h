#pragma once

#include <QString>

// What the card payment screen does with an address that one of its pages asks for.
struct PaymentNavigation
{
    enum Kind {
        Allow,
        Return,  // the page `text` is loaded instead
        Store,   // the device opens the address too
        Result,  // `text` names the form that shows the outcome
        CardApp, // `text` is the app's page in the store; "": no such page
    };
    static PaymentNavigation of(const QString &address);

    Kind kind = Allow;
    QString text = {};
};
