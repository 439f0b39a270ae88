#include "engine/document/menu/MenuItemX.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/containers/CObArray.h"

void MenuItemX::serialize(CArchiveX &archive)
{
    const CArchiveX::Level level(archive);
    if (level.isTooDeep())
        return;
    m_strTitle = archive.toStringX();
    archive.toStringX(); // caption
    archive.toStringX(); // group
    archive.toStringX(); // access
    archive.toStringX(); // entry
    m_strExecute = archive.toStringX();
    archive.toStringX(); // help
    if (archive.getVersion("__CMenuItemX") >= 101) {
        archive.toStringX(); // picture
        archive.toStringX(); // picture under the mouse
    }
    archive.toInt();     // job level
    archive.toBoolean(); // priority
    archive.toBoolean(); // popup
    archive.toBoolean(); // separator
    archive.toStringX(); // target frame
    archive.toStringX(); // target widget
    archive.toBoolean(); // embedding

    const int count = archive.toCount();
    for (int i = 0; i < count && !archive.atEnd(); ++i) {
        m_childList.push_back(std::make_shared<MenuItemX>());
        m_childList.back()->serialize(archive);
    }
    if (count == 0)
        CObArray().serialize(archive); // an entry without others has an empty list in their place
}
