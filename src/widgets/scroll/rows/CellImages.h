#pragma once

#include <QByteArray>
#include <QString>

#include <functional>
#include <map>
#include <memory>

class CAtom;

// The running downloads of a scroll's pictures, one for each cell. The form shows that it is busy meanwhile.
class CellImages
{
public:
    using Cell = std::pair<qint64, int>; // the id of the row, and the column
    using Done = std::function<void(const QByteArray &bytes)>;

    explicit CellImages(CAtom &scroll);
    ~CellImages();
    Q_DISABLE_COPY(CellImages)

    void fetch(const Cell &cell, const QString &url, Done done); // `done` is not called after a failure
    void post(const Cell &cell, const QString &url, const QString &request, Done done);
    void cancel(Cell cell);
    void cancelAll();

private:
    class Download;
    Download &begin(const Cell &cell, Done done);

    CAtom &m_scroll;
    std::map<Cell, std::unique_ptr<Download>> m_downloads;
};
