#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/chat/.
namespace sample {

struct LumoMessengerAttrib : LookAttrib
{
    LumoMessengerAttrib() { id = 685; }

    QString projectId, projectNumber, webApiKey, packageName, productCode, senderId, receiverId;

protected:
    void fields(Archive &archive) const override;
};

class LumoMessenger : public DrawnWidget<LumoMessengerAttrib>
{
public:
    LumoMessenger() : DrawnWidget(684) {}
};

WidgetList chatWidgets(); // one of each kind

} // namespace sample
