/*
 * Writes the records of the sound and attachment fields, each after the common input fields; the
 * attachment's directory exists from version 101 of its record on.
 */
#include "samples/widgets/FileFields.h"

namespace sample {

void AudioAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(recordQuality);
}

void LumoAttachAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    if (archive.version("__CLumoAttachAttrib") >= 101)
        archive.text(saveDirectory);
}

WidgetList fileWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<Audio>());
    all.push_back(std::make_shared<LumoAttach>());
    return all;
}

} // namespace sample
