#pragma once

#include "foundation/values/VxDataTable.h"

// The device's address book, as scripts see it.
class ContactLib
{
public:
    static VxDataTable getContactDataTable(); // the address book's columns, without rows
    static VxDataTable searchAll();           // a row for each person
    // The phone text is one number, or "휴대폰:010…, 집:02…, 회사:02…". False when nobody was added.
    [[nodiscard]] static bool insertContact(const QString &name, const QString &phoneNumber, const QString &email,
                                            const QString &address);
};
