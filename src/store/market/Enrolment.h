#pragma once

#include "store/market/MarketReply.h"

#include <QStringList>

class MarketManager;

// What a new member has entered. It checks the entries, and sends them.
struct Enrolment
{
    static QStringList prefixes(); // of mobile numbers
    static QStringList carriers();
    static QStringList interests(); // their codes begin with 1
    static constexpr int OtherInterest = 5;

    MarketReply idCheck(const MarketManager &market); // whether the address is free; sets isIdChecked
    QString firstFault() const;                       // of the required entries, for the member; "": none
    MarketReply enroll(const MarketManager &market) const;

    QString email{};
    bool isIdChecked = false; // whoever edits the address clears it
    QString password{}, rePassword{}, name{};
    QString tel1 = "010", tel2{}, tel3{};
    QString carrier = "SKT";

    QString company{}, department{}, address{};
    int businessType = 0, job = 0, interest = 0; // codes; 0: none was chosen
    QString otherInterest{};
};
