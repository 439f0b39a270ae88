#pragma once

#include "samples/writer/Widgets.h"

// Describes the script's table and the schedule record.
namespace sample {

struct StructureGridAttrib : LandAttrib
{
    StructureGridAttrib() { id = 297; }

    int mode = 2; // the items are 1: rows, 2: columns
    QStringList items;

protected:
    void fields(Archive &archive) const override;
};

struct ScheduleAttrib : Attrib
{
    ScheduleAttrib() { id = 102; }

protected:
    void fields(Archive &archive) const override;
};

using StructureGrid = PlainWidget<StructureGridAttrib, 296>;
using Schedule = PlainWidget<ScheduleAttrib, 61>;

} // namespace sample
