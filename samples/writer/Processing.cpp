/*
 * Writes what happens before and after events, in the layout that the archive's versions ask for.
 * Processing::table() makes two maps, first "before" and then "after", from the event to its list
 * of entries. An entry writes its conditions and then its steps; Step::write() writes the head
 * that the steps share and leaves the rest to fields(), or for old forms to an OldRecord.
 */
#include "samples/writer/Processing.h"

namespace sample {

namespace {

// The array that described a step in old forms; readers take its elements by position.
struct OldRecord : Object
{
    int classId() const override { return 1; }
    void write(Archive &archive) const override
    {
        // The first number counts the elements that follow: three here, and two more from "own",
        // which therefore has to write exactly two.
        archive.int32(own ? 5 : 3).object(conditions).objectValue(output).objectValue(goesOn);
        if (own)
            own(archive);
    }

    ObjectPtr conditions;
    QString output;
    bool goesOn = true;
    std::function<void(Archive &)> own;
};

} // namespace

void Step::write(Archive &archive) const
{
    const auto conditionTexts = std::make_shared<TextList>(conditions);
    archive.text(event);
    if (archive.version("__PMInfo") >= 100) {
        archive.object(conditionTexts).text(output).boolean(goesOn);
        fields(archive);
        return;
    }
    auto record = std::make_shared<OldRecord>();
    record->conditions = conditionTexts;
    record->output = output;
    record->goesOn = goesOn;
    record->own = oldFields();
    archive.text("").object(record);
}

ObjectPtr Step::arguments(const QStringList &texts)
{
    // Readers take the arguments from the second of exactly two elements.
    auto list = std::make_shared<ObjectList>();
    // No arguments give a list without elements, not two empty ones.
    if (!texts.isEmpty())
        list->elements = {std::make_shared<TextList>(), std::make_shared<TextList>(texts)};
    return list;
}

void WidgetStep::fields(Archive &archive) const
{
    archive.text(widget).int32(member).object(arguments(args)).boolean(isProperty);
    archive.object(std::make_shared<TextList>(QStringList{"", input}));
}

void BuiltInStep::fields(Archive &archive) const
{
    archive.int32(id).object(arguments(args));
}

void ScriptStep::fields(Archive &archive) const
{
    archive.text(name).object(arguments(args));
}

std::function<void(Archive &)> ScriptStep::oldFields() const
{
    // The function holds a plain pointer to the step, so the step must live until the record is
    // written.
    return [this](Archive &archive) { archive.objectValue(name).object(arguments(args)); };
}

void Entry::write(Archive &archive) const
{
    archive.text(name).int32(int(conditions.size()));
    // The count above tells a reader how many conditions follow; each has four texts, with an
    // empty one behind either side, and two numbers.
    for (const Condition &condition : conditions) {
        archive.text(condition.left).text("").text(condition.right).text("");
        archive.int32(condition.comparison).int32(condition.join);
    }
    archive.objects(steps).boolean(goesOn);
    if (archive.version("__PEInfo") > 100)
        archive.text(displayName);
}

Entry &Processing::add(Entries &entries, int event)
{
    // Entries are held by pointer, so the returned reference stays valid when the list grows with
    // later entries.
    entries[event].push_back(std::make_shared<Entry>());
    return *entries[event].back();
}

ObjectPtr Processing::table(const Archive &archive) const
{
    // Forms before version 109 hold the steps themselves, without entries around them.
    const bool old = archive.version("__LJDoc") < 109;
    auto table = std::make_shared<ObjectList>();
    for (const Entries *phase : {&m_before, &m_after}) {
        auto map = std::make_shared<ObjectMap>();
        for (auto event = phase->begin(); event != phase->end(); ++event) {
            auto list = std::make_shared<ObjectList>();
            for (const auto &entry : event.value()) {
                // Steps of several entries run together into one list here, and the entries' own
                // names and conditions are not written.
                if (old)
                    list->elements.insert(list->elements.end(), entry->steps.begin(), entry->steps.end());
                else
                    list->elements.push_back(entry);
            }
            map->elements[event.key()] = list;
        }
        table->elements.push_back(map);
    }
    return table;
}

} // namespace sample
