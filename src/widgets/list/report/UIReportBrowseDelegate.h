#pragma once

#include "widgets/list/base/ListFrame.h"

// What the view of a report list asks of its widget, and what it tells. All rows here are data rows.
class UIReportBrowseDelegate
{
public:
    struct Design
    {
        double headerLine = 0; // the height of one line of titles; 0: no header
        double itemLine = 0;   // the height of one line of a row
        double checkWidth = 32;
        bool titlesTakeTouches = true; // to sort and to wrap
        bool hasHeaderBox = true;      // when there are check boxes
        bool boxesInFirstLine = false; // in a wrapped row, so that the other lines need no room for boxes
        QFont rowFont{};
        QFont headerFont{};
        QColor headerBack{};
        int fixedColumns = 0;
        bool wraps = false;
        bool hasStripes = false;
        bool hasRowLines = false;
        bool hasColumnLines = false;
    };

    virtual ~UIReportBrowseDelegate() = default;

    virtual Design design() const = 0;
    virtual bool showsRows() const = 0;

    virtual void onRowPress(int row, ListFrame::Press press) = 0;
    virtual void checkButtonTapped(int row) = 0;
    virtual void checkButtonHeaderTapped() = 0;
    virtual void onHeaderTap(int column) = 0;
    virtual void doLineBreak() = 0;    // the user switches word wrap on or off
    virtual void onLastRowBuilt() = 0; // comes in the middle of a layout: nothing may change yet
};
