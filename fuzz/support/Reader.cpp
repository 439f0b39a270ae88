#include "support/Reader.h"

#include "support/Fuzzer.h"

#include <QMap>

namespace {

struct Row
{
    QByteArrayList (*seeds)();
    void (*take)(const QByteArray &bytes);
};

// The rows by name, so that the order of linking does not change what an input means.
QMap<QByteArray, Row> &rows()
{
    static QMap<QByteArray, Row> all;
    return all;
}

} // namespace

Reader::Reader(const char *name, QByteArrayList (*seeds)(), void (*take)(const QByteArray &bytes))
{
    if (rows().contains(name))
        qFatal("Two readers are named %s", name);
    rows().insert(name, {seeds, take});
}

QByteArrayList Fuzzer::seeds()
{
    QByteArrayList all;
    int number = 0;
    for (const Row &row : rows()) {
        for (const QByteArray &seed : row.seeds())
            all << char(number) + seed;
        ++number;
    }
    return all;
}

void Fuzzer::take(const QByteArray &input)
{
    std::next(rows().cbegin(), uchar(input[0]) % rows().size())->take(input.sliced(1));
}
