/*
 * Writes the seven texts of a messenger after its base values, in a fixed order, and makes a list
 * with one messenger.
 */
#include "samples/widgets/Chats.h"

namespace sample {

void LumoMessengerAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.text(projectId).text(projectNumber).text(webApiKey).text(packageName).text(productCode);
    archive.text(senderId).text(receiverId);
}

WidgetList chatWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<LumoMessenger>());
    return all;
}

} // namespace sample
