/*
 * Writes the records of the structure grid and of the schedule.
 */
#include "samples/widgets/UnseenLists.h"

namespace sample {

namespace {

// Turns one item name into an object with a class number, since the grid's items go out through
// archive.object().
struct StructureGridItem : Object
{
    explicit StructureGridItem(const QString &itemName) : name(itemName) {}
    int classId() const override { return 298; }
    void write(Archive &archive) const override { archive.text(name).text("default"); }

    QString name;
};

} // namespace

void StructureGridAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    archive.int32(mode).int32(int(items.size()));
    for (const QString &item : items)
        archive.object(std::make_shared<StructureGridItem>(item));
}

// The record has no members to set: each schedule gets the same fixed values, nine times, one
// flag, eleven texts and a list of two names.
void ScheduleAttrib::fields(Archive &archive) const
{
    Attrib::fields(archive);
    for (int i = 0; i < 9; ++i) // times, code and type
        archive.text("0930");
    archive.boolean(true);
    for (int i = 0; i < 11; ++i) // title, content, people and what is done
        archive.text("text");
    archive.texts({"NAME", "DAY"});
}

} // namespace sample
