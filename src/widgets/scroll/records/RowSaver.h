#pragma once

#include "widgets/scroll/rows/RowBuffer.h"

#include <QHash>
#include <QSet>
#include <QVariantList>

#include <functional>

class AppSetting;
class Scrollable;
struct ScrollSave;
enum class SaveOutcome;

// Hands the rows of a scroll to the data binding. It remembers what the database has taken until the form's save is over:
// only then is it known what stays written.
class RowSaver
{
public:
    explicit RowSaver(Scrollable &scroll) : m_scroll(scroll) {}

    int saveOrDelete(int operation, AppSetting *setting, int tableIndex); // -1: failed
    void finish(SaveOutcome outcome);
    void keep(); // what has been saved
    void undo(); // all that was since

private:
    // A row, its place when it was sent, and its new serial; 0: none
    void noteWritten(qint64 id, int sentAs, int serial, const QStringList &values);
    void forEachRow(const std::function<void(ScrollRow &)> &work); // also those that wait to be deleted
    static void putBack(ScrollRow &row, const StoredRow &stored);
    QList<int> realData(int tableIndex) const; // for each cell of a row its field in that table
    void copyRows(AppSetting *setting);
    void numberNewRows(AppSetting *setting);
    void takeOutsideValues();
    void dropIncompleteRows();
    void markMovedRows();
    int getLastDataRows(int mode) const;
    int builtRows() const;
    QList<int> keyColumns() const;
    QList<int> writeOrder(int tableIndex);
    StoredRow storedRow(const ScrollRow &row) const;
    QStringList &storedValues(ScrollRow &row); // the same, to be changed
    QVariantList cellsOf(const ScrollRow &row, bool hasFiles) const;
    QVariantList withStoredKeys(QVariantList cells, const ScrollRow &row) const;

    Scrollable &m_scroll;
    int m_nOperation = 0;
    QSet<int> m_tables;                 // that the running save has come to
    QHash<qint64, StoredRow> m_written; // by id: what the database had before
    QSet<qint64> m_deleted;
    QHash<qint64, RowFlag::Letter> m_copied; // by id: what the row was in the record that it comes from
    bool m_bJoinsOthers = false;             // the record has rows that do not show
};
