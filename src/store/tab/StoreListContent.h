#pragma once

#include "platform/io/Bundle.h"

#include <QString>

// What the opener of an app list wants it to show.
struct StoreListContent
{
    QString title{};        // empty: the search box and the category stand in its place
    bool namesKind = false; // the title goes on with "App" or "Book", as the list is switched
    int category = 0;
    QString conditionEx{};
    bool useCursor = true;           // further pages come while scrolling
    bool useConditionExOnly = false; // the category plays no part
    QString searchKeyword{};         // takes the place of conditionEx

    QString shownTitle(bool isBook) const
    {
        return !namesKind || title.isEmpty() ? title : title + ' ' + plat::Bundle::text(isBook ? "Book" : "App");
    }
};
