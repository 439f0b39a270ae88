#pragma once

#include "gallery/Page.h"
#include "platform/screen/Controller.h"
#include "platform/scroll/TableOwner.h"

// The list of all pages.
class Gallery : public plat::Controller, private plat::TableOwner
{
public:
    Gallery();
    static QList<Group> groups();
    void viewLoaded() override;

private:
    int rowCount(plat::Table &) override { return int(m_rows.size()); }
    double rowHeight(plat::Table &, int row) override { return m_rows[row].fill ? 44 : 50; }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;

    QList<Page> m_rows; // those without `fill` are the titles of groups
};

// One page with a bar that leads back.
class PageScreen : public plat::Controller
{
public:
    explicit PageScreen(const Page &page) : m_page(page) {}
    void viewLoaded() override;

private:
    Page m_page;
};
