#pragma once

#include "samples/writer/Package.h"

namespace sample {

// Walks through customers and changes them.
Form customerForm();
// The orders of all customers.
Form orderForm();
// The database is an SQLite file made from shop.sql.
Package customers(const QByteArray &database);

} // namespace sample
