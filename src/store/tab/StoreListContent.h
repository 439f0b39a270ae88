#pragma once

#include <QString>

// What the opener of an app list wants it to show.
struct StoreListContent
{
    QString title{}; // empty: the search box and the category stand in its place
    int category = 0;
    QString conditionEx{};
    bool useCursor = true;           // further pages come while scrolling
    bool useConditionExOnly = false; // the category plays no part
    QString searchKeyword{};         // takes the place of conditionEx
};
