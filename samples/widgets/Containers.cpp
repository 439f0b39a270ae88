/*
 * Writes the pages and bar settings of a tab view to an archive and lists one widget of each
 * container kind.
 */
#include "samples/widgets/Containers.h"

#include "samples/widgets/PageContainers.h"

namespace sample {

void TabViewAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    // The count goes first, so that a reader knows how many pages follow.
    archive.int32(int(pages.size()));
    for (const TabPage &page : pages)
        archive.objectValue(QVariant::fromValue(page));
    archive.int32(alignment).int32(tabWidth).int32(tabHeight);
    // autoIncrease is written between the two checks for each version, so they cannot be merged.
    // Version 110 gets tabStart but no styles.
    if (archive.version("__CAttrib") >= 102)
        archive.int32(tabStart);
    archive.boolean(autoIncrease);
    if (archive.version("__CAttrib") >= 135)
        archive.int32(pageStyle).int32(slidingStyle);
}

WidgetList containerWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<AccordionView>());
    all.push_back(std::make_shared<ExpandView>());
    all.push_back(std::make_shared<GridTableAtom>());
    all.push_back(std::make_shared<ScrollViewAtom>());
    all.push_back(std::make_shared<SlidingView>());
    all.push_back(std::make_shared<TabView>());
    all.push_back(std::make_shared<WebQuickLink>());
    return all;
}

} // namespace sample
