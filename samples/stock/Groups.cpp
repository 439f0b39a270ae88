/*
 * Builds a form with a tree of groups above a list of items and offers it to the app. The two work
 * together by name: the tree refers to the GRP column of ITEMS, so the list has to carry that
 * column although it stays hidden. The tree hides its code and parent columns as well, which it
 * needs to nest its rows.
 */
#include "samples/stock/Groups.h"

#include "samples/stock/StockLists.h"
#include "samples/widgets/TreeList.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

constexpr int ListTop = 500;

void addGroupTree(Form &form)
{
    auto &groups = form.add<Tree>("GROUPS", {0, TitleHeight, 480, ListTop - TitleHeight - 10});
    groups.listSqlIndex = form.data.addSelect("GROUPS", {"NAME", "CODE", "PARENT"});
    TreeAttrib &tree = groups.attrib;
    tree.type = TreeAttrib::ParentAndChild;
    tree.listFlags = BrowseAttrib::StartsWithForm;
    tree.headerFont.style = 1; // bold
    tree.refName = "ITEMS.GRP@연결검색";
    addColumn(tree, "Group", "GROUPS.NAME", 480);
    BrowseAtom &code = addColumn(tree, "Code", "GROUPS.CODE", 60);
    BrowseAtom &parent = addColumn(tree, "Parent", "GROUPS.PARENT", 60);
    code.flags = BrowseAtom::Child | BrowseAtom::LoadField;
    parent.flags = BrowseAtom::Parent;
    code.hidden = parent.hidden = true;
}

Form groupsForm()
{
    Form form = stockForm("Groups");
    addGroupTree(form);
    ReportBrowse &items = addReport(form, "ITEMS", {0, ListTop, 480, visibleHeight(form) - ListTop - 50});
    items.listSqlIndex = form.data.addSelect("ITEM", {"NAME", "STOCK", "PRICE", "GRP"});
    addColumn(items.attrib, "Item", "ITEM.NAME", 300);
    addColumn(items.attrib, "Stock", "ITEM.STOCK", 90, "int");
    addColumn(items.attrib, "Price", "ITEM.PRICE", 90, "float");
    addColumn(items.attrib, "Group", "ITEM.GRP", 70).hidden = true;
    // The list ends 50 above the visible end and this text starts 46 above it, so 4 stay free
    // between them.
    addText(form, "COUNT", "", {10, visibleHeight(form) - 46, 170, 44}).attrib.refName = "ITEMS";
    return form;
}

} // namespace

void offerGroups(App &app)
{
    app.offer("Groups", groupsForm(), {"press Food", "advance 600", "close"});
}

} // namespace sample
