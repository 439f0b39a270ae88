/*
 * Keeps its own copy of the order, because the texts are built later, when the view loads.
 */
#pragma once

#include "widgets/payment/KakaoPayResultView.h"

// The receipt of a KakaoPay payment.
class KakaoPayApprovalView : public KakaoPayResultView
{
public:
    struct Order
    {
        QString id, buyer, product, amount;
    };
    explicit KakaoPayApprovalView(const Order &order) : m_order(order) {}

private:
    void addTexts(double width, double height) override;

    Order m_order;
};
