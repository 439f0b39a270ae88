#pragma once

#include <QString>

// What is kept of a member's login from one start to the next: a small file, and the password in the keychain.
struct MarketLogin
{
    static QString memberId(const QString &typedId);
    QString typedId() const; // as a login field shows it

    static MarketLogin loadProperty();
    void saveProperty() const;

    QString ID{};
    QString password{}; // scrambled
    bool autoLogin = false;
    bool saveID = false;
};
