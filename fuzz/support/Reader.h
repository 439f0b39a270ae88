#pragma once

#include <QByteArrayList>

// A row of a fuzzer that serves many small readers; the first byte of an input chooses the row.
// Rows stand as static objects in the file of their subject:
// `const Reader s_mht("MHT", [] { return QByteArrayList{sample::mht()}; }, readMht);`
struct Reader
{
    Reader(const char *name, QByteArrayList (*seeds)(), void (*take)(const QByteArray &bytes));
};
