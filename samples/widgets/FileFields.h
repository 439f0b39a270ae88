#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/file/.
namespace sample {

struct AudioAttrib : InputScndAttrib
{
    AudioAttrib() { id = 282; }

    int recordQuality = 0;

protected:
    void fields(Archive &archive) const override;
};

using Audio = PlainWidget<AudioAttrib, 281>;

struct LumoAttachAttrib : InputScndAttrib
{
    LumoAttachAttrib() { id = 288; }

    QString saveDirectory; // with "__CLumoAttachAttrib" 101

protected:
    void fields(Archive &archive) const override;
};

using LumoAttach = PlainWidget<LumoAttachAttrib, 287>;

WidgetList fileWidgets(); // one of each kind

} // namespace sample
