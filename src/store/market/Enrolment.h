#pragma once

#include "store/market/MarketManager.h"

#include <QStringList>

// What a new member has entered. It checks the entries, and sends them.
struct Enrolment
{
    static QStringList prefixes(); // of mobile numbers
    static QStringList carriers();
    static QStringList interests(); // their codes begin with 1
    static constexpr int OtherInterest = 5;

    // Whether the address is free; sets isIdChecked. The record lives as long as the load.
    void idCheck(PageLoad &load, const MarketManager &market, const MarketManager::Answer &answer);
    QString firstFault() const; // of the required entries, for the member; "": none
    void enroll(PageLoad &load, const MarketManager &market, const MarketManager::Answer &answer) const;

    QString email{};
    bool isIdChecked = false; // whoever edits the address clears it
    QString password{}, rePassword{}, name{};
    QString tel1 = "010", tel2{}, tel3{};
    QString carrier = "SKT";

    QString company{}, department{}, address{};
    int businessType = 0, job = 0, interest = 0; // codes; 0: none was chosen
    QString otherInterest{};
};
