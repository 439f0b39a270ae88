#pragma once

#include <QMap>
#include <QSet>
#include <QStringList>

#include <map>
#include <optional>

// What has happened to the rows of a grid since they were loaded. What the user types stays here until it is saved;
// what a script writes goes into the grid's table at once. All rows are data rows.
class GridEdits
{
public:
    enum Mark { Unchanged, Updated, Added }; // an added row is still to be inserted
    struct Row
    {
        void markChanged() { mark = loaded ? Updated : Added; }
        QStringList withTyped(QStringList cells) const;

        Mark mark = Unchanged;
        std::optional<QStringList> loaded; // as the database has it; none: a script or an import has added the row
        QMap<int, QString> typed;          // by column
        QSet<int> toggled;                 // columns whose check box shows the opposite of its value; never saved
        std::optional<QStringList> sent;   // the cells sent by a save that may still be rolled back
    };

    std::map<int, Row> &rows() { return m_rows; }
    const Row *find(int row) const; // nullptr: the row is untouched
    bool hasChanges() const;        // there are changes that a save would write
    // To be called before a change of the row, which until now has these cells.
    Row &open(int row, const std::optional<QStringList> &cells);
    void moveRows(const QList<int> &newPlaces);

private:
    std::map<int, Row> m_rows;
};
