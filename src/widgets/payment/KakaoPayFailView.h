#pragma once

#include "widgets/payment/KakaoPayResultView.h"

// Tells that a KakaoPay payment has failed or was cancelled, and why.
class KakaoPayFailView : public KakaoPayResultView
{
public:
    explicit KakaoPayFailView(const QString &message) : m_strMessage(message) {}

private:
    void addTexts(double width, double height) override;

    QString m_strMessage;
};
