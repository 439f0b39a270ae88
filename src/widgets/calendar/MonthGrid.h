#pragma once

#include <QDate>

// The six weeks in which a month is shown. Cells count from 0, row by row.
class MonthGrid
{
public:
    static constexpr int Columns = 7, Rows = 6, Cells = Columns * Rows;

    MonthGrid() = default;
    MonthGrid(int year, int month, int firstWeekday); // 0 Sunday, 1 Monday; with any other no cell has a date

    QDate firstDay() const { return m_first; }
    QDate lastDay() const { return m_first.addDays(m_first.daysInMonth() - 1); }
    QDate dateAt(int cell) const { return m_corner.addDays(cell); }
    int cellOf(QDate date) const; // -1: no day of the month itself

    static QDate today();
    // Reads the digits of a text as "yyyyMMdd", "yyMMdd", "MMdd" or "dd". What is missing or 0 is today's, and so is
    // all of it with another number of digits. Invalid: there is no such day.
    static QDate getDateParse(const QString &text);
    static QString dateText(int year, int month, int day);
    static QString dateText(QDate date) { return dateText(date.year(), date.month(), date.day()); }

private:
    QDate m_first;
    QDate m_corner; // the date of cell 0
};
