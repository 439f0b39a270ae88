#pragma once

#include <QString>

class QUrl;

// A screen on which the user pays in web pages. The launcher hands it the addresses with which banks and card apps come
// back to the program.
class PaymentScreen
{
public:
    virtual ~PaymentScreen() = default;
    virtual void reloadWebpageURL(const QString &address) = 0;
    virtual void didRecievedZorelResult(const QString &result) = 0; // the outcome, or the form that shows it

    // The hosts of the payment services, which are settings. No other page may steer a payment.
    static bool isPaymentHost(const QUrl &address);
};
