#pragma once

#include "widgets/scroll/rows/RowBuffer.h"

#include <QHash>
#include <QSet>
#include <QVariantList>

class Scrollable;
struct ScrollSave;
enum class SaveOutcome;
enum class SqlKind;

// Hands the rows of a scroll to the data binding. They change their marks when the form's save is over: only then is it
// known what stays written.
class RowSaver
{
public:
    explicit RowSaver(Scrollable &scroll) : m_scroll(scroll) {}

    int saveOrDelete(SqlKind mode, int tableIndex); // -1: failed
    void finish(SaveOutcome outcome);
    // What the database has of the row now. Long texts and files look for it while the save is still running.
    StoredRow storedRow(const ScrollRow &row) const;
    bool hasWritten(qint64 rowId) const; // by the save that is running, or perhaps by one without an answer

private:
    QList<int> realData(int tableIndex) const; // for each cell of a row its field in that table
    // False: nobody knows which numbers are free.
    [[nodiscard]] bool numberNewRows();
    void takeOutsideValues();
    void dropIncompleteRows();
    void markMovedRows();
    int getLastDataRows(SqlKind mode) const;
    int builtRows() const;
    QList<int> keyColumns() const;
    QList<int> writeOrder(int tableIndex, QList<ScrollRow> &rows) const;
    QVariantList cellsOf(const ScrollRow &row, bool hasFiles) const;
    QVariantList withStoredKeys(QVariantList cells, const QStringList &stored) const;

    Scrollable &m_scroll;
    bool m_bIsSaving = false;
    QHash<qint64, StoredRow> m_written; // by id
    QSet<qint64> m_deleted;
};
